#pragma once

#include "core/numbers/GVNumber.h"
#include "heroes/screens/equip/EquipScreen.h"

class Button;
class GearDetailsMenu;
class GridLayout;
class HeroData;
class HeroTabMenu;
class ItemFilter;
class ScrollView;

// Changes what one slot of one hero holds: its item and the pick side by side, over a filtered grid of owned gear.
class GearSlotScreen : public EquipScreen {
public:
    DERIVED_FIELDS(EquipScreen, itemFilter, scroll, gridLayout, changeWeaponButton)

protected:
    // Leaves the grid to `itemFilter->Setup()`.
    void OpenFor(HeroData& hero, bool inBattle);
    // Ends a refill of the grid with that many items.
    void FinishGrid(int itemCount);
    // Closes this screen and that page, and has the hero tab show what changed.
    void ReturnToHero(GearDetailsMenu& page, bool redrawPreview);
    // Has the hero tab show the difference beside that slot.
    void RecordChange(const std::string& category, const GVNumber& before, const GVNumber& after);

    Ref<ItemFilter> itemFilter;
    Ref<GridLayout> gridLayout;
    Ref<Button> changeWeaponButton;

    Ref<HeroData> heroData;
    Ref<HeroTabMenu> currentHeroTab;

private:
    void OnRectChanged() override;
    void CalculateGrid();
    Routine ResetPosition();

    Ref<ScrollView> scroll;
};
