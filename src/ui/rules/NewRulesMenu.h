#pragma once

#include "ui/menus/AbsentScreen.h"

// Pending(screens)
class NewRulesMenu : public AbsentScreen<NewRulesMenu> {};
