#include "heroes/screens/page/HeroGearSlot.h"

#include "battle/combat/weapons/Weapon.h"
#include "core/numbers/NumberFormatter.h"
#include "core/util/CommonUtils.h"
#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "heroes/gear/TrinketInstance.h"
#include "heroes/gear/TrinketsManager.h"
#include "heroes/gear/WeaponData.h"
#include "heroes/gear/WeaponsManager.h"
#include "heroes/roster/HeroData.h"
#include "heroes/screens/cards/WeaponPicture.h"
#include "ui/sprites/SpriteManager.h"

REGISTER_COMPONENT(HeroGearSlot)

GearItem* HeroGearSlot::ItemOf(const HeroData& hero) const {
    if (holdsTrinkets()) return hero.GetEquippedTrinketOnSlot(trinketType);
    return hero.GetEquippedWeapon(WeaponSlotOf(category));
}

GVNumber HeroGearSlot::ValueOf(const HeroData& hero) const {
    if (!ItemOf(hero)) return {};
    if (holdsTrinkets()) return hero.GetEquippedTrinketOnSlot(trinketType)->GetTrinketHealth();
    const WeaponType slot = WeaponSlotOf(category);
    if (slot == WeaponType::eMelee) return hero.GetMeleeDamage();
    return slot == WeaponType::eRanged ? hero.GetRangedDamage() : hero.GetSpecialDamage();
}

bool HeroGearSlot::HasStrongerSpare(const HeroData& hero) const {
    if (!hero.IsHeroUnlocked()) return false;
    if (holdsTrinkets()) {
        const TrinketInstance* trinket = hero.GetEquippedTrinketOnSlot(trinketType);
        return trinket ? TrinketsManager::IsBetterTrinketAvailable(*trinket)
                       : TrinketsManager::AnyUnequipedTrinket(trinketType);
    }
    const WeaponsManager& weapons = *WeaponsManager::instance();
    const WeaponData* weapon = hero.GetEquippedWeapon(WeaponSlotOf(category));
    return weapon ? weapons.IsBetterWeaponAvailable(weapon, hero) : weapons.AnyUnequipedWeapon(hero, category);
}

bool HeroGearSlot::HasUpgradeOrSpare(const HeroData& hero) const {
    if (!hero.IsHeroUnlocked()) return false;
    const bool canUpgrade =
        holdsTrinkets() ? TrinketsManager::CanUpgradeTrinket(hero.GetEquippedTrinketOnSlot(trinketType))
                        : WeaponsManager::instance()->CanUpgradeWeapon(hero.GetEquippedWeapon(WeaponSlotOf(category)));
    return canUpgrade || HasStrongerSpare(hero);
}

bool HeroGearSlot::CanImprove(const HeroData& hero) const {
    const GearItem* item = ItemOf(hero);
    return HasUpgradeOrSpare(hero) || (item && item->CanEvolve());
}

bool HeroGearSlot::EquipBest(HeroData& hero) const {
    if (const GearItem* held = ItemOf(hero); held && held->isLocked) return false;
    if (holdsTrinkets()) {
        TrinketInstance* trinket = TrinketsManager::GetMostPowerfullTrinket(hero, trinketType);
        if (trinket) TrinketsManager::EquipTrinketOnHero(hero.id(), *trinket);
        return trinket != nullptr;
    }
    WeaponData* weapon = WeaponsManager::instance()->GetMostPowerfullWeapon(hero, category);
    if (weapon) WeaponsManager::instance()->EquipWeapon(hero, weapon);
    return weapon != nullptr;
}

bool HeroGearSlot::CanUnequip(const HeroData& hero) const {
    const GearItem* held = ItemOf(hero);
    return held && !held->isLocked;
}

bool HeroGearSlot::Unequip(HeroData& hero) const {
    if (!CanUnequip(hero)) return false;
    if (holdsTrinkets()) {
        TrinketsManager::UnequipTrinket(*hero.GetEquippedTrinketOnSlot(trinketType));
    } else {
        WeaponsManager::instance()->UnequipWeapon(hero, WeaponSlotOf(category));
    }
    return true;
}

void HeroGearSlot::Draw(const HeroData& hero) {
    const GearItem* item = ItemOf(hero);
    arrow->SetActive(HasUpgradeOrSpare(hero));
    card->gameObject().SetActive(item != nullptr);
    DrawLock(hero);
    if (!item) return;

    power->SetText(NumberFormatter::FormatLong(item->power.Get()));
    bestWith->SetActive(item->GetBestWithHeroId() == hero.id());
    star->SetActive(!arrow->activeSelf() && item->CanEvolve());
    for (int index = 0; index < stars.count(); ++index) stars[index]->SetActive(index < item->stars);
    holdsTrinkets() ? DrawTrinket(hero) : DrawWeapon(hero);
}

void HeroGearSlot::DrawLock(const HeroData& hero) {
    const GearItem* item = ItemOf(hero);
    lockImage->SetSprite(item && item->isLocked ? lockedSprite : unlockedSprite);
}

void HeroGearSlot::DrawWeapon(const HeroData& hero) {
    const SpriteManager& sprites = *SpriteManager::instance();
    const WeaponData& weapon = *hero.GetEquippedWeapon(WeaponSlotOf(category));
    List<const Sprite*> icons;
    for (const WeaponEffect& effect : weapon.weapon->weaponEffects) {
        if (effect.type != WeaponEffectType::None) icons.push_back(sprites.GetWeaponEffectSprite(effect.type));
    }
    weaponPicture->Show(weapon);
    DrawCard(weapon.weaponRarity, icons);
}

void HeroGearSlot::DrawTrinket(const HeroData& hero) {
    const SpriteManager& sprites = *SpriteManager::instance();
    const TrinketInstance& trinket = *hero.GetEquippedTrinketOnSlot(trinketType);
    List<const Sprite*> icons;
    for (const TrinketAbility& ability : trinket.abilities())
        icons.push_back(sprites.GetTrinketEffectSprite(ability.iconName));
    trinketImage->SetSprite(sprites.GetTrinketSprite(trinket.trinketId));
    DrawCard(trinket.trinketRarity(), icons);
}

void HeroGearSlot::DrawCard(std::string_view rarity, const List<const Sprite*>& effectIcons) {
    const int background = cards.FindIndex([&](const Sprite* each) { return each->name().ends_with(rarity); });
    if (background >= 0) card->SetSprite(cards[background]);
    weaponPicture->gameObject().SetActive(!holdsTrinkets());
    trinketImage->gameObject().SetActive(holdsTrinkets());
    CommonUtils::SetStars(emptyStars, rarity);
    for (int index = 0; index < effects.count(); ++index) {
        const Sprite* icon = index < effectIcons.count() ? effectIcons[index] : nullptr;
        effects[index]->gameObject().SetActive(icon != nullptr);
        effects[index]->SetSprite(icon);
    }
}
