#pragma once

#include <memory>

#include "heroes/gear/GearTypes.h"
#include "heroes/screens/equip/GearSlotScreen.h"

class DetailedTrinketItem;
class TrinketInstance;

// Changes the trinket in one slot of a hero.
class EquipTrinketMenu : public GearSlotScreen {
public:
    // `worn` is null for an empty slot.
    void ShowContent(TrinketInstance* worn, TrinketType slot, HeroData& hero, bool inBattle);
    // Lists those that fit the slot, in their order.
    void ShowTrinkets(const List<std::shared_ptr<TrinketInstance>>& collection);
    void SelectData(TrinketInstance& newInstance);
    void ChangeWeapon();
    void UnequipTrinket();
    // Also closes the trinket's details, and redraws the hero's tab.
    void HideAndRefresh();

    DERIVED_FIELDS(GearSlotScreen, trinketListContent, currentTrinket, newTrinket)

private:
    Ref<GameObject> trinketListContent;
    Ref<DetailedTrinketItem> currentTrinket, newTrinket;

    TrinketType trinketType = TrinketType::Invalid;
    std::shared_ptr<TrinketInstance> trinket, newTrinketInstance;
};
