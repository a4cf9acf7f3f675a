/*
 * Runs the details page of one weapon on top of GearDetailsMenu. ShowContent stores the weapon in
 * `data` and opens the page, and the overrides then read `data` to draw it, price it and find its
 * neighbours. While the page is open, equip and unequip callbacks redraw it, until OnClosed takes
 * them off. The actions check that they are allowed, record the change in damage, and only then
 * alter the weapon through WeaponsManager or the weapon itself.
 */
#include "heroes/screens/collections/WeaponDetailsMenu.h"

#include "battle/combat/weapons/Weapon.h"
#include "core/events/GlobalCallbacks.h"
#include "core/events/NotificationCenter.h"
#include "core/locale/Locale.h"
#include "engine/base/Strings.h"
#include "engine/text/Utf8.h"
#include "heroes/gear/WeaponsManager.h"
#include "heroes/roster/HeroData.h"
#include "heroes/roster/HeroesManager.h"
#include "heroes/screens/collections/EvolveScreen.h"
#include "heroes/screens/collections/GearScreens.h"
#include "heroes/screens/collections/WeaponsMenu.h"
#include "heroes/screens/equip/EquipOnHero.h"
#include "heroes/screens/equip/LodoutMenu.h"
#include "tutorial/FTUEManager.h"
#include "ui/menus/MenuController.h"

REGISTER_COMPONENT(WeaponDetailsMenu)
REGISTER_ACTIONS(WeaponDetailsMenu, UpgradeWeaponLevel, EvolveWeapon, ShowEquipMenu, UnequipWeapon, LockWeapon,
                 ChangeWeapon)

namespace {

// A hero named in `onlyForHero` replaces the list of types altogether. "Any" among the users gives
// the general text, and otherwise the translated names are joined, so two types read as "A, B"
// inside the "only" text.
std::string DescribeRestriction(const Weapon& weapon) {
    List<std::string> users = weapon.GetEligibleHeroTypes();
    if (!weapon.onlyForHero.empty()) users = {weapon.onlyForHero};
    if (users.Contains("Any")) return Locale::GetString("String_For_Any_Class");
    for (std::string& user : users) user = Locale::GetString(user);
    return Locale::GetString("String_For_Hero_Only", Strings::Join(users, ", "));
}

}  // namespace

std::pair<std::string, std::string> DescribeTotalHits(Weapon& weapon) {
    if (weapon.weaponClass != "Melee")
        return {Locale::GetString("String_Ammo"), std::to_string(weapon.GetAmmoCapacity())};
    // Only a melee weapon gets this far. Cone and circle damage count as hitting an area, and any
    // other type as a single target.
    const bool hitsArea = weapon.damageType == WeaponDamageType::Cone || weapon.damageType == WeaponDamageType::Circle;
    return {Locale::GetString("String_Target"), Locale::GetString(hitsArea ? "String_Area" : "String_Single")};
}

void WeaponDetailsMenu::ShowContent(WeaponData& weapon, bool inBattle, bool fromHeroMenu, bool showNavigationArrows) {
    // Set before opening, because item(), look() and the other overrides read it.
    data = weapon.shared_from_this();
    Open(inBattle, fromHeroMenu, showNavigationArrows);
    FTUEManager::instance()->ShowWeaponsDetailsMenu();
    GlobalCallbacks::OnWeaponEquipped.RegisterOnce(this, &WeaponDetailsMenu::WeaponDataEquipped);
    GlobalCallbacks::OnWeaponUnequipped.RegisterOnce(this, &WeaponDetailsMenu::WeaponDataEquipped);
}

void WeaponDetailsMenu::OnClosed() {
    // The list may be showing under the page, and is redrawn only if it is.
    if (WeaponsMenu::instance()->IsContentActive()) WeaponsMenu::instance()->UpdateItems();
    GlobalCallbacks::OnWeaponEquipped.Unregister(this, &WeaponDetailsMenu::WeaponDataEquipped);
    GlobalCallbacks::OnWeaponUnequipped.Unregister(this, &WeaponDetailsMenu::WeaponDataEquipped);
    GlobalCallbacks::OnWeaponDetailsMenuClose.NotifyAction();
}

bool WeaponDetailsMenu::IsHeldOpenByTutorial() const {
    // A missing progress entry counts as endFTUE, so it does not hold the page open.
    return FTUEManager::instance()->ftueProgess().ValueOr(FtueType::FtueMission, FTUE_Step::endFTUE) ==
           FTUE_Step::upgradeWeapon;
}

GearItem* WeaponDetailsMenu::item() const {
    return data.get();
}

ItemCounts WeaponDetailsMenu::GetRefund() const {
    return WeaponsManager::instance()->GetScrapValue(*data);
}

bool WeaponDetailsMenu::IsBetterAvailable() const {
    return WeaponsManager::instance()->IsBetterWeaponAvailable(data.get(), *heroData);
}

Weapon& WeaponDetailsMenu::LiveWeapon() const {
    // The owner is looked up only in battle. Without an owner, or when he does not carry this
    // weapon, the result falls back to the design in `data`, so there is always a weapon to
    // return.
    const HeroData* owner = inGame ? FindOwner() : nullptr;
    Weapon* carried = owner ? HeroesManager::instance()->GetWeaponOnHero(owner, data.get()) : nullptr;
    return carried ? *carried : *data->weapon;
}

GVNumber WeaponDetailsMenu::DamageGain() const {
    const GVNumber base(LiveWeapon().baseDamage);
    // The gain of the next level over the present one. With a base damage of 100 and multipliers
    // of 1.2 now and 1.5 next, it is 150 - 120 = 30.
    return base * data->GetNextUpgradeMultiplier() - base * data->GetUpgradeMultiplier();
}

void WeaponDetailsMenu::DrawDetails() {
    // Hits per second, reload time and the last row come from this weapon, so in battle they can
    // differ from the design. The restriction is read from the design, and the damage figures from
    // `data`.
    Weapon& wp = LiveWeapon();
    Write(*slotDetail, "Txt", Utf8::ToUpper(Locale::GetString("String_Rename_" + data->weaponClass)));
    Write(*typeDetail, "Txt", Utf8::ToUpper(Locale::GetString(data->weaponType)));
    Write(*classDetail, "Txt", Utf8::ToUpper(DescribeRestriction(*data->weapon)));
    Write(*dpsDetail, "Txt", data->GetDPS().ToStringDecimal() + "x");
    Write(*hitSecDetail, "Txt", Format("{0:0.##}", wp.GetHpsForUI()));
    Write(*reloadDetail, "Txt", Format("{0}", wp.reloadTime));
    const auto [caption, hits] = DescribeTotalHits(wp);
    Write(*totalHitsDetail, "Desc", caption);
    Write(*totalHitsDetail, "Txt", hits);
    DrawStrength(data->GetDamage_OnlyWeapon(),
                 fmt::format("<color=#35FD9E> + {}x </color>", DamageGain().ToStringDecimal()));
    GearScreens::ShowHeroClasses(heroClassImages, data->weapon->GetEligibleHeroTypes());
}

List<GearItem*> WeaponDetailsMenu::Siblings() const {
    List<GearItem*> weapons;
    // Outside battle, and not from the hero menu, the neighbours are the weapons in the list as it
    // is filtered now. Otherwise they are what the owner has equipped, in slot order with empty
    // slots left out, and there are none without an owner.
    if (!inGame && !showFromHeroMenu) {
        for (const auto& listed : WeaponsMenu::instance()->currentWeaponData()) weapons.push_back(listed.get());
    } else if (const HeroData* owner = FindOwner()) {
        for (const WeaponType slot : {WeaponType::eRanged, WeaponType::eSpecial, WeaponType::eMelee}) {
            if (WeaponData* held = owner->GetEquippedWeapon(slot)) weapons.push_back(held);
        }
    }
    return weapons;
}

void WeaponDetailsMenu::TurnTo(GearItem& piece) {
    // The cast holds because Siblings() puts nothing but WeaponData in its list.
    data = static_cast<WeaponData&>(piece).shared_from_this();
}

void WeaponDetailsMenu::UpgradeWeaponLevel() {
    if (!WeaponsManager::instance()->CanUpgradeWeapon(data.get())) return;
    // Recorded before the upgrade, because DamageGain() compares the present level with the next.
    // Afterwards it would give the gain of the level after that.
    RecordChange(data->weaponClass, DamageGain(), true);
    data->Upgrade();
    ShowNewLevel();
    NotificationCenter::PostNotification("WeaponUpgrade");
}

void WeaponDetailsMenu::EvolveWeapon() {
    if (!WeaponsManager::instance()->CanEvolveeWeapon(data.get())) return;
    RecordChange(data->weaponClass, DamageGain(), true);
    // The look is taken before Evolve() changes the weapon, so the screen is given the old state.
    evolveScreen->ShowContent(look());
    data->Evolve();
    Refresh();
    NotificationCenter::PostNotification("WeaponEvolve");
}

void WeaponDetailsMenu::Scrap() {
    // The page lets go of the weapon first, so item() returns null from here on. The local pointer
    // keeps the weapon alive until the method ends.
    const std::shared_ptr<WeaponData> scrapped = std::exchange(data, nullptr);
    WeaponsManager::instance()->ScrapWeapon(*scrapped);
    HideContent();
    NotificationCenter::PostNotification("WeaponScrapped");
}

void WeaponDetailsMenu::ShowEquipMenu() {
    MenuController::instance()->GetEquipOnHeroMenu(inGame)->ShowContent(*data, inGame);
}

void WeaponDetailsMenu::UnequipWeapon() {
    if (IsHeldOpenByTutorial() || RefuseIfLocked("String_Unequip_Item_Locked")) return;
    // Null when nobody holds the weapon, and then there is nothing to take off.
    HeroData* holder = HeroesManager::FindHero(data->heroId());
    if (!holder) return;
    const WeaponType slot = data->slot();
    // The slot and its damage are read while the weapon is still on the hero. The last argument
    // marks the change as a loss.
    RecordChange(data->weaponClass, GearScreens::HeroDamageIn(slot, *holder), false);
    WeaponsManager::instance()->UnequipWeapon(*holder, slot);
    HideContent();
    Refresh();
}

void WeaponDetailsMenu::ChangeWeapon() {
    if (RefuseIfLocked("String_Swap_Item_Locked")) return;
    // Hands over the hero as well as the weapon, whereas ShowEquipMenu() passes the weapon alone
    // and leaves the hero to be picked.
    MenuController::instance()->GetEquipWeaponMenu(inGame)->ShowContent(*data, *heroData, inGame);
}
