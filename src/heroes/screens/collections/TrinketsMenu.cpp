/*
 * Supplies the trinket steps of a GearCollection. The two dropdown setups and the listing work on
 * the same `dropdownBar`, so the list is drawn from the bar that they fill. Refunds and scrapping
 * go straight to TrinketsManager.
 */
#include "heroes/screens/collections/TrinketsMenu.h"

#include "heroes/gear/TrinketsManager.h"
#include "heroes/screens/cards/TrinketItem.h"
#include "heroes/screens/collections/ItemFilter.h"

REGISTER_COMPONENT(TrinketsMenu)
REGISTER_ACTIONS(TrinketsMenu, HideContent, ShowScrapHolder)

void TrinketsMenu::SetSquadsPerkDropdown() {
    GearFilters::SetTrinketPerks(*dropdownBar);
}

void TrinketsMenu::SetClassTypeDropdown() {
    GearFilters::SetTrinketTypes(*dropdownBar);
}

TrinketsMenu::Items TrinketsMenu::ListItems() const {
    return GearFilters::ListTrinkets(*dropdownBar);
}

GearItemCard& TrinketsMenu::FillCard(GameObject& cell, TrinketInstance& item) {
    // The cell has to carry a TrinketItem, since the result is dereferenced at once.
    TrinketItem& card = *cell.GetComponent<TrinketItem>();
    card.SetData(&item, false, false, false, true, false, false);
    return card;
}

ItemCounts TrinketsMenu::RefundOf(const TrinketInstance& item) const {
    return TrinketsManager::GetScrapValue(item);
}

void TrinketsMenu::Scrap(TrinketInstance& item) {
    TrinketsManager::ScrapTrinket(item);
}
