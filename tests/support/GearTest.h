#pragma once

#include "battle/combat/weapons/Weapon.h"
#include "engine/input/Input.h"
#include "engine/scene/RectTransform.h"
#include "heroes/gear/TrinketsManager.h"
#include "heroes/gear/WeaponsManager.h"
#include "heroes/roster/HeroesManager.h"
#include "heroes/wallet/InventoryManager.h"
#include "support/BattleTest.h"

// The real game, with short ways to the two starting heroes, the wallet, new gear and the screens that show it.
class GearTest : public BattleTest {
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

    static GameObject& Part(const Component& screen, std::string_view name) {
        return *Ref(screen.gameObject().FindDescendant(name));
    }
    // Presses where it is, so whatever lies over it takes the tap.
    static void Tap(const GameObject& target) {
        RunFor(0.1);
        const Vec2 point = target.rectTransform().WorldBounds().center();
        InputFeed::PressPointer(point);
        RunFrame();
        InputFeed::ReleasePointer(point);
        RunFor(0.5);
    }
    static void Back() {
        InputFeed::PressBack();
        RunFor(0.5);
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
