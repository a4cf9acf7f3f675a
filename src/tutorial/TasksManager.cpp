#include "tutorial/TasksManager.h"

REGISTER_COMPONENT(TasksManager)
