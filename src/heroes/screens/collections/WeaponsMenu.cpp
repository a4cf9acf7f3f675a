/*
 * Supplies the weapon steps of a GearCollection. The dropdown setups and the listing share
 * `dropdownBar`, so the list is drawn from the bar that they fill. Refunds and scrapping go
 * through the WeaponsManager instance.
 */
#include "heroes/screens/collections/WeaponsMenu.h"

#include "heroes/gear/WeaponsManager.h"
#include "heroes/screens/cards/WeaponItem.h"
#include "heroes/screens/collections/ItemFilter.h"

REGISTER_COMPONENT(WeaponsMenu)
REGISTER_ACTIONS(WeaponsMenu, HideContent, ShowScrapHolder)

void WeaponsMenu::SetSquadsPerkDropdown() {
    GearFilters::SetWeaponPerks(*dropdownBar);
}

void WeaponsMenu::SetClassTypeDropdown() {
    GearFilters::SetWeaponTypes(*dropdownBar);
}

WeaponsMenu::Items WeaponsMenu::ListItems() const {
    return GearFilters::ListWeapons(*dropdownBar);
}

GearItemCard& WeaponsMenu::FillCard(GameObject& cell, WeaponData& item) {
    // The cell has to carry a WeaponItem, since the result is dereferenced at once.
    WeaponItem& card = *cell.GetComponent<WeaponItem>();
    card.SetData(&item, false, false, false, true, false, false);
    return card;
}

ItemCounts WeaponsMenu::RefundOf(const WeaponData& item) const {
    return WeaponsManager::instance()->GetScrapValue(item);
}

void WeaponsMenu::Scrap(WeaponData& item) {
    WeaponsManager::instance()->ScrapWeapon(item);
}
