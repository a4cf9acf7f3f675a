#pragma once

#include "ui/menus/AbsentScreen.h"

class TrinketInstance;

// Pending(screens)
class TrinketsMenu : public AbsentScreen<TrinketsMenu> {
public:
    bool IsContentActive() const { return false; }
    void UpdateItems() {}
    List<std::shared_ptr<TrinketInstance>> currentTrinketData() const { return {}; }
};
