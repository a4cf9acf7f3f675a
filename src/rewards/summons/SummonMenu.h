#pragma once

#include "core/singletons/LoomSingleton.h"

// Pending(screens)
class SummonMenu : public LoomSingleton<SummonMenu> {
public:
    bool IsContentActive() const { return false; }
};
