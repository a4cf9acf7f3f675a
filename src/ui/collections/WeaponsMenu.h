#pragma once

#include "ui/menus/AbsentScreen.h"

class WeaponData;

// Pending(screens)
class WeaponsMenu : public AbsentScreen<WeaponsMenu> {
public:
    bool IsContentActive() const { return false; }
    void UpdateItems() {}
    List<std::shared_ptr<WeaponData>> currentWeaponData() const { return {}; }
};
