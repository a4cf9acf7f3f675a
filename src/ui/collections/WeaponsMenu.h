#pragma once

#include "ui/menus/AbsentScreen.h"

// Pending(screens)
class WeaponsMenu : public AbsentScreen<WeaponsMenu> {};
