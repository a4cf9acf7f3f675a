#pragma once

#include "engine/scene/Component.h"

class HeroData;
class WeaponData;

// Pending(screens)
class LodoutMenu : public Component {
public:
    void ShowContent(WeaponData& weapon, HeroData& hero, bool inBattle) {}
    void ShowWeapons(const List<std::shared_ptr<WeaponData>>& weapons) {}
    void SelectData(WeaponData& newData) {}
};
