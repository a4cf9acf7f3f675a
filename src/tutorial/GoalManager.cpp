#include "tutorial/GoalManager.h"

REGISTER_COMPONENT(GoalManager)
