/*
 * Turns a weapon or trinket into ready texts and sprites, then draws them as a card. The two
 * GearLook constructors read their own kind of item but fill the same fields, so Draw needs to
 * know little about the kind. Draw keeps the perks it was given, and OnEffectTap answers from
 * them, so a tap refers to the look drawn last. A perk's position in the list links its effect,
 * its icon slot and its tooltip.
 */
#include "heroes/screens/collections/GearPortrait.h"

#include "battle/combat/weapons/SpecialWeapon.h"
#include "core/locale/Locale.h"
#include "core/util/CommonUtils.h"
#include "engine/render/Screen.h"
#include "engine/ui/Image.h"
#include "heroes/gear/TrinketInstance.h"
#include "heroes/gear/WeaponData.h"
#include "heroes/screens/collections/GearScreens.h"
#include "ui/sprites/SpriteManager.h"
#include "ui/tooltips/TooltipManager.h"

REGISTER_COMPONENT(GearPortrait)
REGISTER_ACTIONS(GearPortrait, OnEffectTap)

GearLook::GearLook(const WeaponData& weapon)
    : item(weapon),
      name(Locale::GetString(weapon.weaponId)),
      rarity(weapon.weaponRarity),
      weaponType(weapon.weaponType),
      picture(SpriteManager::instance()->GetWeaponSprite(weapon.weaponId)),
      nextPower(weapon.GetNextWeaponPower()) {
    const int stars = weapon.stars;
    const bool hasNextStar = stars < weapon.upgradeRows().count();
    for (const WeaponEffect& effect : weapon.weapon->GetWeaponEffects()) {
        const int i = perks.count();
        // An empty perk holds the place of an absent effect. Without it, later effects would move
        // up, and the index used for their chances and icon slots would point at the wrong one.
        if (effect.type == WeaponEffectType::None) {
            perks.push_back({});
            continue;
        }
        perks.push_back({SpriteManager::instance()->GetWeaponEffectSprite(effect.type),
                         Locale::GetString(fmt::format("Effect_{}", EnumName(effect.type))),
                         effect.GetEffectDescription(stars, hasNextStar), effect.GetEffectDescription(stars, false),
                         Format("{0:0.##}%", weapon.weapon->GetWeaponEffectChance(i, stars)),
                         Format("{0:0.##}%", weapon.weapon->GetNextWeaponEffectChance(i, stars))});
        perksGrow = hasNextStar;
    }
    // Added after the loop, so it cannot shift the indices of the real effects. The lure has one
    // text for description and tooltip, and does not count as a perk that grows.
    if (const Ref<DecoyWeapon> decoy = weapon.weapon->GetComponent<DecoyWeapon>()) {
        const std::string lure = Locale::GetString("String_gear_lure_desc", decoy->LureSeconds());
        perks.push_back({Sprite::Get("Taunt"), Locale::GetString("String_gear_lure"), lure, lure});
    }
}

GearLook::GearLook(const TrinketInstance& trinket)
    : item(trinket),
      name(Locale::GetString(trinket.trinketId)),
      rarity(trinket.trinketRarity()),
      picture(SpriteManager::instance()->GetTrinketSprite(trinket.trinketId)),
      nextPower(trinket.powerNext.Get()) {
    const bool hasNextStar = trinket.stars < trinket.upgradeRows().count();
    for (const TrinketAbility& ability : trinket.abilities()) {
        const int i = perks.count();
        perks.push_back(
            {SpriteManager::instance()->GetTrinketEffectSprite(ability.iconName), trinket.GetAbilityTitle(i),
             trinket.GetAbilityDescription(i, hasNextStar), trinket.GetAbilityDescription(i, trinket.CanEvolve()),
             ability.GetValueStringForStars(trinket.stars), ability.GetValueStringForStars(trinket.stars + 1)});
        // One growing number is enough: an ability with a fixed value but a rising chance still
        // counts. Without an icon it does not, because its row is hidden on the page.
        const bool grows = ability.valueIncrement != 0 || ability.secondaryValueIncrement != 0 ||
                           ability.timerIncrement != 0 || ability.chanceIncrement != 0;
        if (grows && perks.back().icon && hasNextStar) perksGrow = true;
    }
}

void GearPortrait::Draw(const GearLook& look) {
    const auto tile =
        std::ranges::find_if(backgrounds, [&](const Sprite* each) { return each->name().ends_with(look.rarity); });
    // Tiles are matched by the end of their sprite name. If none fits, the card keeps the
    // background it had.
    if (tile != backgrounds.end()) background->SetSprite(*tile);

    // Trinkets leave the weapon type unset and so use the plain weapon pose, as do other weapon
    // types.
    const Ref<GameObject> pose = look.weaponType == "Dual Handgun" ? dualWeapons
                                 : look.weaponType == "Bow"        ? bowImage
                                                                   : weaponImage;
    for (const Ref<GameObject>& each : {weaponImage, bowImage, dualWeapons}) each->SetActive(each == pose);
    for (const Ref<Image>& image : pose->GetComponentsInChildren<Image>()) image->SetSprite(look.picture);

    for (int i = 0; i < stars.count(); ++i) stars[i]->SetActive(i < look.item.stars);
    CommonUtils::SetStars(emptyStars, look.rarity);

    // Copied because the look may be a local of the caller and gone by the time an icon is tapped.
    perks = look.perks;
    for (int i = 0; i < weaponFXImages.count(); ++i) {
        GearScreens::ShowSpriteOrHide(*weaponFXImages[i], i < perks.count() ? perks[i].icon : nullptr);
    }
}

void GearPortrait::OnEffectTap(int effectIndex) {
    // Taps on a slot beyond the perks are ignored: with two perks, index 2 returns here.
    if (effectIndex >= perks.count()) return;
    Vec3 position = TooltipManager::Above(weaponFXImages[effectIndex]->gameObject().rectTransform());
    // Shifts the tooltip towards the middle of the screen. On a width of 1080 with a shift of 100,
    // an icon at 800 moves it to 700 and one at 200 to 300.
    position.x += position.x > Screen::size().x / 2 ? -tooltipShift : tooltipShift;
    TooltipManager::instance()->ShowTooltip(perks[effectIndex].tooltip, perks[effectIndex].title, position);
}
