#pragma once

#include "ui/menus/AbsentScreen.h"

// Pending(screens)
class HeroesMenu : public AbsentScreen<HeroesMenu> {};
