#pragma once

#include <string>

#include "core/numbers/GVNumber.h"
#include "engine/base/List.h"
#include "engine/base/OrderedMap.h"

class TrinketInstance;
class Weapon;
struct WeaponsUpgradeEntry;

// Wallet item ids and their counts.
using ItemCounts = OrderedMap<std::string, int>;

// One star of a weapon or trinket: its levels, what each costs and gives, and what evolving into it takes.
class GearUpgradeData {
public:
    explicit GearUpgradeData(const WeaponsUpgradeEntry& row);

    // The scrap that one level costs now, discounts included.
    int GetUpgradeScrapsNumberForWeapon(Weapon* weapon) const;
    int GetUpgradeScrapsNumberForTrinket(const TrinketInstance& i_trinket) const;
    // No discount counts for more than 90 percent.
    int GetDiscountedScraps(float percent) const;

    std::string rarity;
    int stars = 0;
    std::string scrapType;
    int noLevels = 0;
    // Each level multiplies a weapon's damage, or a trinket's health, by this.
    float damageMul = 1;
    int baseScrapValue = 0;
    ItemCounts materials;

private:
    int scrapsNo = 0;
};

using WeaponUpgradeData = GearUpgradeData;
using TrinketUpgradeData = GearUpgradeData;

// Row i describes star i + 1.
using GearUpgradeRows = List<GearUpgradeData>;
