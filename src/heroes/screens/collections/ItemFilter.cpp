/*
 * Turns the picks of a dropdown bar into lists of weapons or trinkets. The GearFilters functions
 * fill the dropdowns and produce the lists; ItemFilter fixes the order of work around them for an
 * equip screen. OnCreate fills the dropdowns and subscribes to the bar, Setup drops the picks and
 * lists afresh, and later changes of the bar lead straight to SortItems. Each subclass supplies
 * its options, keeps the latest list and passes it to its screen when one is set.
 */
#include "heroes/screens/collections/ItemFilter.h"

#include "battle/combat/weapons/Weapon.h"
#include "engine/base/Strings.h"
#include "heroes/gear/TrinketInstance.h"
#include "heroes/gear/TrinketsManager.h"
#include "heroes/gear/WeaponData.h"
#include "heroes/roster/HeroesManager.h"
#include "heroes/screens/collections/DropdownBar.h"
#include "heroes/screens/equip/EquipTrinketMenu.h"
#include "heroes/screens/equip/LodoutMenu.h"
#include "heroes/wallet/InventoryManager.h"

REGISTER_COMPONENT(ItemFilter)
REGISTER_COMPONENT(WeaponsFilter)
REGISTER_COMPONENT(TrinketsFilter)

ENUM(WeaponsPerk, Bleed, Blind, Confuse, Critical, Freeze, Incapacitate, Knockback, Pierce, Sleep, Slow, Stun, Taunt,
     Vulnerable, Zap);
// The names are used as text: SetTrinketPerks builds locale keys and option fields from them, so
// renaming an entry changes what is looked up.
ENUM(TrinketPerk, Ability, Buffs, Damage, DebuffZombies, Gold, Health, Shield, SkipWave, UpgradeCosts);

namespace {

// The tags are borrowed from the weapon's model, not copied. Ownership is not passed here, unlike
// for heroes.
CollectionTraits TraitsOf(const WeaponData& weapon) {
    return {weapon.weaponRarity, weapon.stars, weapon.power.Get(), &weapon.weapon->tags};
}

CollectionTraits TraitsOf(const TrinketInstance& trinket) {
    return {trinket.trinketRarity(), trinket.stars, trinket.power.Get(), &trinket.trinketModel->tags};
}

// Gear in the hands of a hero whom the player does not have is not on offer.
bool IsOnOffer(const GearItem& item) {
    // Gear that nobody uses passes at once. If its holder cannot be found, the item is left out,
    // just as with a locked holder.
    if (!item.isUsed()) return true;
    HeroData* holder = HeroesManager::FindHero(item.heroId());
    return holder && holder->IsHeroUnlocked(true);
}

// Takes the list by value, so removing and sorting do not disturb the caller's list, while the
// shared pointers still lead to the same gear. An order of -1 compares powers 50 and 80 as -50 and
// -80, which puts 80 first.
template <class Item>
List<std::shared_ptr<Item>> FilterGear(List<std::shared_ptr<Item>> items, const DropdownBar& bar) {
    items.RemoveIf([](const auto& item) { return !IsOnOffer(*item); });
    const int order = bar.sortDescending();
    items.Sort([&](const auto& a, const auto& b) { return order * a->power.Get() < order * b->power.Get(); });
    bar.Apply(items, [](const auto& item) { return TraitsOf(*item); });
    return items;
}

FilterOption WeaponTypeOption(WeaponsType type) {
    const std::string name(EnumName(type));
    // SMG is kept whole, while the other names go through AddSpaceInString.
    const std::string spaced = type == WeaponsType::SMG ? name : DropdownBar::AddSpaceInString(name);
    const std::string id = Strings::Replace(spaced, " ", "_");
    // The inner call supplies the fallback of the outer one. For SMG the keys are
    // "String_fav_SMG", then "String_SMG", and finally the plain id.
    const std::string text = DropdownBar::TextOr("String_fav_" + id, DropdownBar::TextOr("String_" + id, id));
    // Power goes by "Special" in the first field only; its text and id are still derived from
    // Power.
    return {type == WeaponsType::Power ? "Special" : spaced, text, id};
}

}  // namespace

void GearFilters::SetWeaponPerks(DropdownBar& bar) {
    List<FilterOption> options;
    for (const WeaponsPerk perk : EnumValues<WeaponsPerk>()) {
        const std::string name(EnumName(perk));
        options.push_back({name, DropdownBar::TextOr("Effect_" + name, name), name});
    }
    bar.SetDropdown(SortType::Perk, options);
}

void GearFilters::SetWeaponTypes(DropdownBar& bar) {
    List<FilterOption> options;
    for (const WeaponsType type : EnumValues<WeaponsType>()) options.push_back(WeaponTypeOption(type));
    bar.SetDropdown(SortType::Type, options);
}

void GearFilters::SetTrinketPerks(DropdownBar& bar) {
    List<FilterOption> options;
    for (const TrinketPerk perk : EnumValues<TrinketPerk>()) {
        const std::string name(EnumName(perk));
        // Only the first field takes the spaced form. The locale key and the last field keep the
        // enum name, as in "String_SkipWave".
        options.push_back({DropdownBar::AddSpaceInString(name), DropdownBar::TextOr("String_" + name, name), name});
    }
    bar.SetDropdown(SortType::Perk, options);
}

void GearFilters::SetTrinketTypes(DropdownBar& bar) {
    List<FilterOption> options;
    // The options follow the order of kTrinketSlots, the list that TrinketDetailsMenu::Siblings
    // walks too.
    for (const TrinketType type : kTrinketSlots) {
        const std::string name(EnumName(type));
        options.push_back({name, DropdownBar::TextOr("String_" + name, name), name});
    }
    bar.SetDropdown(SortType::Type, options);
}

List<std::shared_ptr<WeaponData>> GearFilters::ListWeapons(const DropdownBar& bar) {
    return FilterGear(InventoryManager::weaponsData().Values(), bar);
}

List<std::shared_ptr<TrinketInstance>> GearFilters::ListTrinkets(const DropdownBar& bar) {
    return FilterGear(TrinketsManager::trinketCollection.Values(), bar);
}

void ItemFilter::OnCreate() {
    dropdownBar->SetRarityDropdown();
    dropdownBar->SetStarsDropdown(maxStars());
    SetSquadsPerkDropdown();
    SetClassTypeDropdown();
    // Subscribed last, so that changes raised while the dropdowns are being filled do not reach
    // SortItems.
    dropdownBar->changed.Add(this, &ItemFilter::SortItems);
}

void ItemFilter::Setup() {
    dropdownBar->SetListsToDefault();
    // Called outright, so the list is rebuilt whether or not the reset makes the bar report a
    // change.
    SortItems();
}

// Message and list take turns: one of them is active, never both.
void ItemFilter::ShowNoContent(bool show) {
    noResultObject->SetActive(show);
    listContainer->SetActive(!show);
}

// For gear, the hook named after squads fills the perks, and the one named after class types fills
// the weapon types.
void WeaponsFilter::SetSquadsPerkDropdown() {
    GearFilters::SetWeaponPerks(*dropdownBar);
}

void WeaponsFilter::SetClassTypeDropdown() {
    GearFilters::SetWeaponTypes(*dropdownBar);
}

void WeaponsFilter::SortItems() {
    // Stored before the screen is told, so currentWeaponData already matches what ShowWeapons
    // receives. Without a screen the list is just kept.
    currentWeaponData_ = GearFilters::ListWeapons(*dropdownBar);
    ShowNoContent(currentWeaponData_.empty());
    if (lodoutMenu) lodoutMenu->ShowWeapons(currentWeaponData_);
}

void TrinketsFilter::SetSquadsPerkDropdown() {
    GearFilters::SetTrinketPerks(*dropdownBar);
}

void TrinketsFilter::SetClassTypeDropdown() {
    GearFilters::SetTrinketTypes(*dropdownBar);
}

void TrinketsFilter::SortItems() {
    currentTrinketData_ = GearFilters::ListTrinkets(*dropdownBar);
    ShowNoContent(currentTrinketData_.empty());
    // The screen is optional here too; currentTrinketData is up to date either way.
    if (equipTrinketMenu) equipTrinketMenu->ShowTrinkets(currentTrinketData_);
}
