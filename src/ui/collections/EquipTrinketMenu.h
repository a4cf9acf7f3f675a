#pragma once

#include "engine/scene/Component.h"
#include "heroes/gear/GearTypes.h"

class HeroData;
class TrinketInstance;

// Pending(screens)
class EquipTrinketMenu : public Component {
public:
    void ShowContent(TrinketInstance* worn, TrinketType slot, HeroData& hero, bool inBattle) {}
    void ShowTrinkets(const List<std::shared_ptr<TrinketInstance>>& trinkets) {}
    void SelectData(TrinketInstance& newInstance) {}
};
