#include "tutorial/GoalUiManager.h"

REGISTER_COMPONENT(GoalUiManager)
