/*
 * Lets the player pick a hero for one weapon or trinket. ShowContent stores the item, and
 * OpenForItem resets the screen and lists the heroes who qualify. A tapped card reports back
 * through the Selected methods, which meet in Pick, and EquipWeapon then hands the item over.
 * Whether `weaponInstance` is set decides between weapon and trinket all the way through, so it
 * has to be settled before the screen opens.
 */
#include "heroes/screens/equip/EquipOnHero.h"

#include "battle/combat/heroes/Hero.h"
#include "core/locale/Locale.h"
#include "engine/text/Label.h"
#include "engine/ui/widgets/Button.h"
#include "heroes/gear/TrinketsManager.h"
#include "heroes/gear/WeaponsManager.h"
#include "heroes/party/Party.h"
#include "heroes/roster/HeroData.h"
#include "heroes/roster/HeroesManager.h"
#include "heroes/screens/cards/TrinketItem.h"
#include "heroes/screens/cards/WeaponItem.h"
#include "heroes/screens/collections/GearScreens.h"
#include "heroes/screens/collections/HeroItem.h"
#include "heroes/screens/collections/TrinketDetailsMenu.h"
#include "heroes/screens/collections/WeaponDetailsMenu.h"
#include "heroes/screens/equip/CellFiller.h"
#include "heroes/screens/page/HeroMenu.h"
#include "heroes/screens/picker/HeroChooseItem.h"
#include "ui/menus/MenuController.h"
#include "ui/sprites/SpriteManager.h"

REGISTER_COMPONENT(EquipOnHero)
REGISTER_ACTIONS(EquipOnHero, Sort, EquipWeapon, ShowPickedHero, HideContent)

namespace {

// The list is padded to full rows of this width: 18 heroes make 20 cells, and 5 heroes make 16,
// the least size of a grid.
constexpr int kHeroColumns = 4;

// Gives the number to sort by, where a higher one comes first. Any key but Power and Rarity ranks
// by stars.
int64_t RankOf(const HeroData& hero, EquipOnHero::SortKey key) {
    if (key == EquipOnHero::SortKey::Power) return hero.GetHeroPower();
    return key == EquipOnHero::SortKey::Rarity ? HeroData::GetRarityInteger(hero.rarity()) : hero.stars();
}

}  // namespace

void EquipOnHero::ShowContent(WeaponData& weapon, bool inBattle) {
    weaponInstance = weapon.shared_from_this();
    // Clearing the other item keeps exactly one set. OpenForItem() tells the kind by it, so both
    // pointers are settled before that call.
    trinketInstance = nullptr;
    OpenForItem(inBattle);
    weaponItem->SetData(&weapon, true, false, false, true, inGame, false);
    newWeaponItem->SetEmpty();
}

void EquipOnHero::ShowContent(TrinketInstance& trinket, bool inBattle) {
    weaponInstance = nullptr;
    trinketInstance = trinket.shared_from_this();
    OpenForItem(inBattle);
    trinketItem->SetData(&trinket, true, false, false, true, inGame, false);
    newTrinketItem->SetEmpty();
}

void EquipOnHero::OpenForItem(bool inBattle) {
    // Comes first, since it sets `inGame`, which the cards are filled with.
    Open(inBattle);
    const bool forWeapon = weaponInstance != nullptr;
    weaponItem->gameObject().SetActive(forWeapon);
    newWeaponItem->gameObject().SetActive(forWeapon);
    trinketItem->gameObject().SetActive(!forWeapon);
    newTrinketItem->gameObject().SetActive(!forWeapon);
    equipHeroItem->gameObject().SetActive(false);
    // Stays off until Pick() has a hero, because a pick from an earlier opening is dropped here.
    equipButton->SetInteractable(false);
    selectedHeroData = nullptr;
    sortingBy = SortKey::Power;
    // Comes last, as it reads the sort key and the item set above.
    ShowHeroes();
}

void EquipOnHero::Sort() {
    // Goes round from Power to Rarity to Stars and back to Power.
    sortingBy = sortingBy == SortKey::Power    ? SortKey::Rarity
                : sortingBy == SortKey::Rarity ? SortKey::Stars
                                               : SortKey::Power;
    ShowHeroes();
}

void EquipOnHero::ShowHeroes() {
    // "String_Stars" is the unit that follows a number.
    const std::string_view prefix = sortingBy == SortKey::Stars ? "String_filter_" : "String_";
    sortText->SetText(Locale::GetString(fmt::format("{}{}", prefix, EnumName(sortingBy))));
    CellFiller cells(*heroListContent, *cell);
    for (HeroData* hero : SortedCandidates()) FillCard(*cells.Next().GetComponent<HeroChooseItem>(), *hero);
    cells.Pad<HeroChooseItem>(kHeroColumns);
}

List<HeroData*> EquipOnHero::SortedCandidates() const {
    List<HeroData*> heroes;
    for (const auto& hero : HeroesManager::heroRoster().Values()) {
        // Only a weapon is tested against the hero. For a trinket `weaponInstance` is null, so
        // being unlocked is enough to pass this line.
        if (!hero->IsHeroUnlocked(true) || (weaponInstance && !CanCarry(*hero, *weaponInstance))) continue;
        // A hero without a sprite for his card is left out of the list.
        if (SpriteManager::instance()->GetHeroItemSprite(hero->id())) heroes.push_back(hero.get());
    }
    heroes.Sort([&](const HeroData* a, const HeroData* b) { return RankOf(*a, sortingBy) > RankOf(*b, sortingBy); });
    return heroes;
}

void EquipOnHero::FillCard(HeroChooseItem& card, HeroData& hero) const {
    card.SetData(hero, false, inGame);
    if (weaponInstance) {
        card.SetButtonForWeapon(*weaponInstance);
        // An empty slot gets the hero's own button instead, set after the weapon's so that it is
        // the one that stays.
        if (!hero.GetEquippedWeapon(weaponInstance->slot())) card.SetButton(hero, true);
    } else {
        card.SetButtonForTrinket(*trinketInstance);
        if (!hero.GetEquippedTrinketOnSlot(trinketInstance->GetTrinketType())) card.SetButton(hero, true);
    }
    card.button->SetInteractable(true);
    card.Unlock();
    card.SelectHero(false);
    // The page would open behind this screen.
    card.DisableShowInventory();
}

void EquipOnHero::SelectedWeapon(HeroData& data, WeaponData* wp) {
    // Refuses before anything changes, so a hero picked earlier stays picked.
    if (GearScreens::RefuseIfLocked(wp, "String_Unequip_Item_Locked")) return;
    newWeaponItem->SetData(wp, false, false, false, true, inGame, false);
    // ShowHeldItem() dereferences what this card holds, so the button is set only when there is a
    // weapon. `wp` is null for an empty slot.
    if (wp) newWeaponItem->SetCustomButtonAction({this, &EquipOnHero::ShowHeldItem});
    Pick(data, !wp);
}

void EquipOnHero::SelectedTrinket(HeroData& data, TrinketInstance* ti) {
    if (GearScreens::RefuseIfLocked(ti, "String_Unequip_Item_Locked")) return;
    newTrinketItem->SetData(ti, false, false, false, true, inGame, false);
    if (ti) newTrinketItem->SetCustomButtonAction({this, &EquipOnHero::ShowHeldItem});
    Pick(data, !ti);
}

void EquipOnHero::SelectedHero(HeroData& data) {
    // Filled before Pick() makes it visible.
    equipHeroItem->SetData(data);
    Pick(data, true);
}

void EquipOnHero::Pick(HeroData& hero, bool slotIsEmpty) {
    selectedHeroData = &hero;
    // Takes the place of the replaced item, so it shows only when the hero has nothing in that
    // slot.
    equipHeroItem->gameObject().SetActive(slotIsEmpty);
    // Goes over the whole list, so that the card picked before loses its mark.
    for (const Ref<HeroChooseItem>& card : heroListContent->GetComponentsInChildren<HeroChooseItem>())
        card->SelectHero(card->data == selectedHeroData);
    equipButton->SetInteractable(true);
}

void EquipOnHero::EquipWeapon() {
    if (!selectedHeroData) return;
    if (weaponInstance) {
        WeaponsManager::instance()->EquipWeapon(*selectedHeroData, weaponInstance.get());
    } else {
        TrinketsManager::EquipTrinketOnHero(selectedHeroData->id(), *trinketInstance);
    }
    HideContent();
}

void EquipOnHero::ShowHeldItem() {
    // `inGame` and the held item are still read after closing, so hiding the screen must not clear
    // them.
    HideContent();
    const MenuController& menus = *MenuController::instance();
    if (weaponInstance) {
        menus.GetWeaponDetailsMenu(inGame)->ShowContent(*newWeaponItem->data(), inGame, false, true);
    } else {
        menus.GetTrinketDetailsMenu(inGame)->ShowContent(*newTrinketItem->data(), inGame, false, true);
    }
}

void EquipOnHero::ShowPickedHero() {
    // Both copies are needed whichever one opens, because both are closed first.
    const Ref<HeroMenu> inBattle = HeroMenu::gameplayInstance(), onMap = HeroMenu::mapInstance();
    // These also close this screen and the item's.
    inBattle->HideContent();
    onMap->HideContent();
    // The battle's copy rearms the hero, and can show only those who fight.
    const bool fights =
        std::ranges::any_of(Party(), [&](const Ref<Hero>& hero) { return hero->data.get() == selectedHeroData.get(); });
    (fights ? inBattle : onMap)->ShowHeroMenu(*selectedHeroData, 0, false);
}
