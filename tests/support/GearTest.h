#pragma once

#include "battle/combat/weapons/Weapon.h"
#include "heroes/gear/TrinketsManager.h"
#include "heroes/gear/WeaponsManager.h"
#include "heroes/roster/HeroesManager.h"
#include "heroes/wallet/InventoryManager.h"
#include "support/GameTest.h"

// The real game, with short ways to the two starting heroes, the wallet and new gear.
class GearTest : public GameTest {
protected:
    // Launches, and takes away the weapons that the heroes start with.
    void LaunchUnarmed() {
        Launch();
        RunFor(0.1);
        for (const auto& weapon : profile().wpData.Values()) {
            weapon->UnequipFromHero();
            profile().wpData.Remove(weapon->id);
        }
    }

    static WeaponsManager& weapons() { return *WeaponsManager::instance(); }
    static InventoryWrapper wallet() { return InventoryManager::instance()->generalInventory(); }
    static HeroData& walt() { return *HeroesManager::FindHero("H_018_Billings"); }
    static HeroData& dottie() { return *HeroesManager::FindHero("H_014_Houston"); }

    static WeaponData& NewWeapon(const std::string& id, int stars = 1, int level = 1) {
        return At(*InventoryManager::GetWeaponData(InventoryManager::instance()->CreateNewWeapon(id)), stars, level);
    }
    static TrinketInstance& NewTrinket(const std::string& id, int stars = 1, int level = 1) {
        return At(*TrinketsManager::CreateNewTrinket(id), stars, level);
    }

private:
    template <class Item>
    static Item& At(Item& item, int stars, int level) {
        item.stars = stars;
        item.level = level;
        item.power.Invalidate();
        return item;
    }
};
