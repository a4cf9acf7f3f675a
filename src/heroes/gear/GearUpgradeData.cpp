/*
 * Turns a table row into the data of one star and works out what a level costs in scrap. The
 * weapon and trinket methods differ only in how they look up the discount, which comes from the
 * same ability for both, and then share one calculation.
 */
#include "heroes/gear/GearUpgradeData.h"

#include "core/tables/GearTables.h"
#include "heroes/stats/SkillsManager.h"

namespace {

constexpr float kMaxDiscountPercent = 90;

}  // namespace

GearUpgradeData::GearUpgradeData(const WeaponsUpgradeEntry& row)
    : rarity(row.Weapon_Rarity),
      stars(row.Star_Lvl),
      scrapType(row.Base_Scrap_Type),
      noLevels(row.L_No_Up),
      damageMul(row.BD_Inc_pL),
      baseScrapValue(row.Base_Scrap_Value),
      scrapsNo(row.Scrap_No_pL) {
    // Materials with no count are left out, so a star's price lists only what is really needed.
    if (row.Mat_Type1_No > 0) materials[row.Mat_Type1] = row.Mat_Type1_No;
    if (row.Mat_Type2_No > 0) materials[row.Mat_Type2] = row.Mat_Type2_No;
    if (row.Mat_Type3_No > 0) materials[row.Mat_Type3] = row.Mat_Type3_No;
}

int GearUpgradeData::GetUpgradeScrapsNumberForWeapon(Weapon* weapon) const {
    return GetDiscountedScraps(
        SkillsManager::GetTotalSkillValue(weapon, AbilityId::DecreaseScrapCostUpgradeWeapon).ToFloat_Unsafe());
}

int GearUpgradeData::GetUpgradeScrapsNumberForTrinket(const TrinketInstance& i_trinket) const {
    return GetDiscountedScraps(
        SkillsManager::GetMultiplierForTrinket(i_trinket, AbilityId::DecreaseScrapCostUpgradeWeapon).ToFloat_Unsafe());
}

int GearUpgradeData::GetDiscountedScraps(float percent) const {
    // The cap keeps at least a tenth of the price before rounding down. 15 scrap at 25 percent
    // costs 11, at 95 percent it counts as 90 and costs 1, and 5 scrap at 90 percent costs 0.
    const float factor = 1 - std::min(percent, kMaxDiscountPercent) / 100;
    return Math::TruncateToInt(scrapsNo * factor);
}
