#pragma once

#include "engine/scene/Component.h"

class DropdownBar;
class EquipTrinketMenu;
class LodoutMenu;
class TrinketInstance;
class WeaponData;

// The dropdowns of gear and what their picks leave, the same in the collections and the equip screens.
namespace GearFilters {

void SetWeaponPerks(DropdownBar& bar);
void SetWeaponTypes(DropdownBar& bar);
void SetTrinketPerks(DropdownBar& bar);
void SetTrinketTypes(DropdownBar& bar);
List<std::shared_ptr<WeaponData>> ListWeapons(const DropdownBar& bar);
List<std::shared_ptr<TrinketInstance>> ListTrinkets(const DropdownBar& bar);

}  // namespace GearFilters

// Works out which owned gear an equip screen offers, by the picks of its bar, and hands the list to that screen.
class ItemFilter : public Component {
public:
    // The screen calls this each time it opens. It drops the picks.
    void Setup();
    void ShowNoContent(bool show);

    FIELDS(dropdownBar, listContainer, noResultObject)

protected:
    virtual int maxStars() const = 0;
    virtual void SetSquadsPerkDropdown() = 0;
    virtual void SetClassTypeDropdown() = 0;
    virtual void SortItems() = 0;

    Ref<DropdownBar> dropdownBar;

private:
    void OnCreate() override;

    Ref<GameObject> listContainer;
    Ref<GameObject> noResultObject;
};

// The filter of the weapon loadout.
class WeaponsFilter : public ItemFilter {
public:
    const List<std::shared_ptr<WeaponData>>& currentWeaponData() const { return currentWeaponData_; }

    DERIVED_FIELDS(ItemFilter, lodoutMenu)

private:
    int maxStars() const override { return 7; }
    void SetSquadsPerkDropdown() override;
    void SetClassTypeDropdown() override;
    void SortItems() override;

    Ref<LodoutMenu> lodoutMenu;
    List<std::shared_ptr<WeaponData>> currentWeaponData_;
};

// The filter of the screen that equips trinkets.
class TrinketsFilter : public ItemFilter {
public:
    const List<std::shared_ptr<TrinketInstance>>& currentTrinketData() const { return currentTrinketData_; }

    DERIVED_FIELDS(ItemFilter, equipTrinketMenu)

private:
    int maxStars() const override { return 5; }
    void SetSquadsPerkDropdown() override;
    void SetClassTypeDropdown() override;
    void SortItems() override;

    Ref<EquipTrinketMenu> equipTrinketMenu;
    List<std::shared_ptr<TrinketInstance>> currentTrinketData_;
};
