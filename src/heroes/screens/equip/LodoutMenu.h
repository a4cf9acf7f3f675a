#pragma once

#include <memory>

#include "heroes/screens/equip/GearSlotScreen.h"

class DetailedWeaponItem;
class SimpleWeaponItem;
class WeaponData;

// Changes the weapon in one slot of a hero.
class LodoutMenu : public GearSlotScreen {
public:
    // Opens for the slot of that weapon's class. A placeholder stands for an empty slot.
    void ShowContent(WeaponData& weapon, HeroData& hero, bool inBattle);
    void ShowEmptySlot(const std::string& slotClass, HeroData& hero, bool inBattle);
    // Lists those that fit the slot, in their order.
    void ShowWeapons(const List<std::shared_ptr<WeaponData>>& weaponDataList);
    void SelectData(WeaponData& newData);
    void ChangeWeapon();
    void UnequipWeapon();
    // Also closes the weapon's details, and redraws the hero's tab.
    void CloseMenu();
    void OnBackPressed() override;

    DERIVED_FIELDS(GearSlotScreen, weaponListContent, currentWeapon, exchangeWeapon, unequipWeaponButton)

private:
    void FillCard(SimpleWeaponItem& card, WeaponData& weapon) const;

    Ref<GameObject> weaponListContent;
    Ref<DetailedWeaponItem> currentWeapon, exchangeWeapon;
    Ref<Button> unequipWeaponButton;

    std::string weaponClass;
    std::shared_ptr<WeaponData> wpData, newWeaponData;
};
