#include "tutorial/OnelinerManager.h"

REGISTER_COMPONENT(OnelinerManager)
