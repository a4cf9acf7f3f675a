/*
 * Makes the two sides of every equipment link agree: the weapon that names its holder and the hero
 * slot that names the weapon. The first pass goes over the owned weapons and drops those that may
 * not be kept; the second goes over the hero slots. The slots come second because they are judged
 * by the weapons that are left.
 */
#include "heroes/wallet/EquipmentCheck.h"

#include "battle/combat/weapons/Weapon.h"
#include "heroes/gear/WeaponsManager.h"
#include "heroes/roster/HeroesManager.h"
#include "heroes/wallet/InventoryManager.h"
#include "telemetry/crash/CrashlyticsManager.h"

namespace {

// Its id may be given out again, so no slot of any mode may keep it.
void DiscardWeapon(int id, WeaponData& weapon) {
    for (const HeroGameModeEnum mode : EnumValues<HeroGameModeEnum>()) {
        const HeroGameModeHelper::Scope scope(mode);
        if (weapon.isUsed()) weapon.UnequipFromHero();
        for (const auto& [heroId, hero] : HeroesManager::heroRoster()) {
            for (const WeaponType slot : kWeaponSlots) {
                if (hero->GetEquippedWeaponId(slot) == id) hero->RemoveWeapon(slot);
            }
        }
    }
    // The entry goes last, after the slots that refer to the id have been emptied.
    InventoryManager::weaponsData().Remove(id);
}

// Returns whether the weapon may be kept.
bool CheckOwnedWeapon(const std::shared_ptr<WeaponData>& weapon, bool isOldSave) {
    const Ref<Weapon> design = WeaponsManager::instance()->GetWeapon(weapon->weaponId);
    if (!design) {
        CrashlyticsManager::LogCustom("Dropped a saved weapon of the unknown design " + weapon->weaponId);
        return false;
    }
    weapon->LinkTemplate(*design);
    // When several owned weapons share a design, the last one checked stays linked to it.
    design->wpData = weapon;

    const HeroData* holder = HeroesManager::FindHero(weapon->heroId());
    // A locked holder costs the weapon itself, even in an old save. A holder that cannot be found
    // only costs the link.
    if (holder && !holder->IsHeroUnlocked()) return false;
    if (!holder || isOldSave) weapon->UnequipFromHero();
    return true;
}

void CheckWeaponSlot(HeroData& hero, WeaponType slot) {
    if (hero.GetEquippedWeaponId(slot) == HeroGameModeSave::kNoWeapon) return;
    WeaponData* weapon = hero.GetEquippedWeapon(slot);
    if (weapon && weapon->slot() == slot) return;
    // The weapon is released only if it names this hero. Otherwise it may rightly belong to
    // someone else, whose link must survive.
    if (weapon && weapon->heroId() == hero.id()) weapon->UnequipFromHero();
    hero.RemoveWeapon(slot);
}

}  // namespace

void EquipmentCheck::Run(bool isOldSave) {
    // Loops over the keys because DiscardWeapon removes entries from the table on the way. The
    // shared pointer keeps the weapon alive while it is being discarded.
    for (const int id : InventoryManager::weaponsData().Keys()) {
        const std::shared_ptr<WeaponData> weapon = InventoryManager::weaponsData().At(id);
        if (!CheckOwnedWeapon(weapon, isOldSave)) DiscardWeapon(id, *weapon);
    }
    for (const auto& [id, hero] : HeroesManager::heroRoster()) {
        for (const WeaponType slot : kWeaponSlots) {
            // The first pass has already released the kept weapons of an old save, so each slot is
            // emptied to match.
            if (isOldSave) {
                hero->RemoveWeapon(slot);
            } else {
                CheckWeaponSlot(*hero, slot);
            }
        }
    }
}
