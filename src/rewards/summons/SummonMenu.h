#pragma once

#include "ui/menus/AbsentScreen.h"

// Pending(screens)
class SummonMenu : public AbsentScreen<SummonMenu> {
public:
    bool IsContentActive() const { return false; }
};
