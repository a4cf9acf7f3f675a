#pragma once

#include "engine/scene/Component.h"

class HeroData;
class TrinketInstance;
class WeaponData;

// Pending(screens)
class EquipOnHero : public Component {
public:
    void ShowContent(WeaponData& weapon, bool inBattle) {}
    void ShowContent(TrinketInstance& trinket, bool inBattle) {}
    bool IsContentActive() const { return false; }
    void SelectedHero(HeroData& data) {}
    void SelectedWeapon(HeroData& data, WeaponData* wp) {}
    void SelectedTrinket(HeroData& data, TrinketInstance* ti) {}
};
