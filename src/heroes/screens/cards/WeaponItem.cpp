/*
 * Draws a weapon on its large card: picture, caption, hero classes and, when unlocked, upgrade
 * progress. Equip and unequip events are registered from OnEnable to OnDisable, and both refresh
 * just the holder. The details tap and the effect tooltips go back to the weapon through data().
 */
#include "heroes/screens/cards/WeaponItem.h"

#include "battle/combat/weapons/Weapon.h"
#include "core/events/GlobalCallbacks.h"
#include "core/locale/Locale.h"
#include "engine/ui/Image.h"
#include "heroes/gear/WeaponsManager.h"
#include "heroes/screens/cards/WeaponPicture.h"
#include "heroes/screens/collections/GearScreens.h"
#include "heroes/screens/collections/WeaponDetailsMenu.h"
#include "ui/menus/MenuController.h"
#include "ui/tooltips/TooltipManager.h"

REGISTER_COMPONENT(WeaponItem)

void WeaponItem::OnEnable() {
    GlobalCallbacks::OnWeaponEquipped.Register(this, &WeaponItem::WeaponDataEquipped);
    GlobalCallbacks::OnWeaponUnequipped.Register(this, &WeaponItem::WeaponDataEquipped);
}

void WeaponItem::OnDisable() {
    GlobalCallbacks::OnWeaponEquipped.Unregister(this, &WeaponItem::WeaponDataEquipped);
    GlobalCallbacks::OnWeaponUnequipped.Unregister(this, &WeaponItem::WeaponDataEquipped);
}

WeaponData* WeaponItem::data() const {
    return static_cast<WeaponData*>(item.get());
}

void WeaponItem::SetData(WeaponData* weapon, bool desableButton, bool weaponIsLocked, bool weaponIsBestWithHero,
                         bool showNavigationArrows, bool inGame, bool showFromHeroMenu) {
    if (!weapon) return SetEmpty();
    Fill(*weapon);
    picture->Show(*weapon, weaponIsLocked);
    ShowCaption(weapon->weaponId, weaponIsLocked, weaponIsBestWithHero);
    // A locked weapon passes an empty list, so the row gets no hero types. An unlocked one must
    // have its Weapon set, since it is read here without a check.
    GearScreens::ShowHeroClasses(heroClassImages,
                                 weaponIsLocked ? List<std::string>() : weapon->weapon->GetEligibleHeroTypes());
    if (!weaponIsLocked) {
        const WeaponsManager& weapons = *WeaponsManager::instance();
        // Level 1 counts as no progress and the last level as full: with 9 levels, level 5 gives 4
        // / 8 = 0.5. The floor of 1 keeps a row with a single level from dividing by zero.
        const float steps = std::max(1, weapon->currentRow().noLevels - 1);
        ShowProgress((weapon->level - 1) / steps, weapons.CanUpgradeWeapon(weapon), weapons.CanEvolveeWeapon(weapon));
    }
    if (desableButton) return;
    SetTapAction({this, [=, this] {
                      MenuController::instance()->GetWeaponDetailsMenu(inGame)->ShowContent(
                          *data(), inGame, showFromHeroMenu, showNavigationArrows);
                  }});
}

void WeaponItem::OnEffectTap(int effectIndex) {
    // data() is tested first, so a tap on an empty card ends before any effects are read.
    if (!data() || effectIndex >= data()->weapon->GetWeaponEffects().count()) return;
    const WeaponEffect& effect = data()->weapon->GetWeaponEffects()[effectIndex];
    TooltipManager::gameplayInstance()->ShowTooltip(
        effect.GetEffectDescription(item->stars, false),
        Locale::GetString(fmt::format("Effect_{}", EnumName(effect.type))),
        TooltipManager::Above(*effectImages[effectIndex]->GetComponent<RectTransform>()));
}
