#pragma once

#include "ui/menus/AbsentScreen.h"

// Pending(screens)
class TrinketsMenu : public AbsentScreen<TrinketsMenu> {};
