#include "ui/rules/NewRulesMenu.h"

REGISTER_COMPONENT(NewRulesMenu)
