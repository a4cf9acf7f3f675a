#include "ui/menus/MenuController.h"

REGISTER_COMPONENT(MenuController)
