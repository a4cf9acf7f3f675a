/*
 * Swaps or removes the trinket in one slot of a hero. ShowContent stores the worn trinket and the
 * slot, and the filter then leads to a grid of trinkets that fit. SelectData keeps the pick and
 * compares the two, and ChangeWeapon or UnequipTrinket carries out the change and returns to the
 * hero.
 */
#include "heroes/screens/equip/EquipTrinketMenu.h"

#include "engine/ui/layout/GridLayout.h"
#include "engine/ui/widgets/Button.h"
#include "heroes/gear/TrinketsManager.h"
#include "heroes/roster/HeroData.h"
#include "heroes/screens/cards/SimpleTrinketItems.h"
#include "heroes/screens/collections/DetailedGearItem.h"
#include "heroes/screens/collections/GearScreens.h"
#include "heroes/screens/collections/ItemFilter.h"
#include "heroes/screens/collections/TrinketDetailsMenu.h"
#include "heroes/screens/equip/CellFiller.h"
#include "ui/menus/MenuController.h"

REGISTER_COMPONENT(EquipTrinketMenu)
REGISTER_ACTIONS(EquipTrinketMenu, ChangeWeapon, UnequipTrinket, HideContent)

void EquipTrinketMenu::ShowContent(TrinketInstance* worn, TrinketType slot, HeroData& hero, bool inBattle) {
    OpenFor(hero, inBattle);
    // Stays null for an empty slot, which the methods below have to allow for.
    trinket = worn ? worn->shared_from_this() : nullptr;
    newTrinketInstance = nullptr;
    trinketType = slot;
    MenuController::instance()->GetTrinketDetailsMenu(inGame)->SetCurrentHeroTab(inGame);

    currentTrinket->SetData(worn);
    newTrinket->SetEmpty();
    // Comes last, because the refill reads `trinket` and `trinketType`, which would still be those
    // of the previous slot.
    itemFilter->Setup();
}

void EquipTrinketMenu::ShowTrinkets(const List<std::shared_ptr<TrinketInstance>>& collection) {
    CellFiller cells(*trinketListContent, *cell);
    for (const std::shared_ptr<TrinketInstance>& each : collection) {
        // Leaves out the worn trinket, which is already shown beside the grid, and those for other
        // slots.
        if (each == trinket || each->GetTrinketType() != trinketType) continue;
        cells.Next().GetComponent<SimpleTrinketItems>()->SetData(*each, inGame, each->bestWith() == heroData->id());
    }
    // Counts before padding, so that empty cards do not hide the fact that nothing fits.
    FinishGrid(cells.count());
    cells.Pad<SimpleTrinketItems>(gridLayout->columns());
}

void EquipTrinketMenu::SelectData(TrinketInstance& newInstance) {
    newTrinketInstance = newInstance.shared_from_this();
    newTrinket->SetData(&newInstance);
    // The two cards are compared both ways, so each is measured against the other.
    newTrinket->ComparewWith(trinket.get());
    currentTrinket->ComparewWith(&newInstance);
    changeWeaponButton->SetInteractable(true);
}

void EquipTrinketMenu::ChangeWeapon() {
    if (!newTrinketInstance || GearScreens::RefuseIfLocked(newTrinketInstance.get(), "String_Equip_Item_Locked"))
        return;
    // An empty slot counts as a default GVNumber. Going from 300 health to 450 is recorded as a
    // gain of 150.
    RecordChange(newTrinketInstance->trinketType(), trinket ? trinket->GetTrinketHealth() : GVNumber(),
                 newTrinketInstance->GetTrinketHealth());
    if (trinket) TrinketsManager::UnequipTrinket(*trinket);
    TrinketsManager::EquipTrinketOnHero(heroData->id(), *newTrinketInstance);
    HideAndRefresh();
}

void EquipTrinketMenu::UnequipTrinket() {
    if (GearScreens::RefuseIfLocked(trinket.get(), "String_Unequip_Item_Locked")) return;
    // With an empty slot there is nothing to record, and the screen just closes.
    if (trinket) {
        RecordChange(trinket->trinketType(), trinket->GetTrinketHealth(), {});
        TrinketsManager::UnequipTrinket(*trinket);
    }
    HideAndRefresh();
}

void EquipTrinketMenu::HideAndRefresh() {
    ReturnToHero(*MenuController::instance()->GetTrinketDetailsMenu(inGame), false);
}
