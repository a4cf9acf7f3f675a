/*
 * Flattens heroes and their equipped gear into parallel lists and sums for analytics events.
 * OfBattle starts an empty report and adds the heroes in the mission one by one; each hero then
 * adds its own weapons and trinkets through the private overloads.
 */
#include "telemetry/analytics/SquadReport.h"

#include "battle/combat/heroes/Hero.h"
#include "heroes/gear/TrinketInstance.h"
#include "heroes/gear/WeaponData.h"
#include "heroes/roster/HeroesManager.h"
#include "heroes/skills/SkillTree.h"

SquadReport SquadReport::OfBattle(const HeroesManager* heroes) {
    if (!heroes) throw GameError("there is no squad");
    SquadReport report;
    for (const Ref<Hero>& hero : heroes->heroesInMission) report.Add(*hero->data);
    return report;
}

// Each hero adds one entry to every hero list, so an index means the same hero throughout. A new
// list must be filled here too, or the indexes drift apart.
void SquadReport::Add(const HeroData& hero) {
    heroIds.push_back(hero.id());
    heroTypes.emplace_back(EnumName(hero.heroClass()));
    heroRarities.push_back(hero.rarity());
    heroLevels.push_back(hero.heroLevel());
    heroStars.push_back(hero.stars());
    power += hero.GetHeroPower();
    assignedSkillPoints += hero.GetAssignedSkillPoints();
    for (const SkillTreeNode& node : hero.skillTree().skills) unlockedSkills += node.IsUnlocked(hero);
    for (const WeaponType slot : {WeaponType::eMelee, WeaponType::eRanged, WeaponType::eSpecial}) {
        // Empty slots leave no gap, so a weapon's index does not tell its hero: two weapons on the
        // first hero and one on the second simply give three entries. Trinkets behave alike.
        if (const WeaponData* weapon = hero.GetEquippedWeapon(slot)) Add(*weapon);
    }
    for (const TrinketType slot :
         {TrinketType::TrinketType_1, TrinketType::TrinketType_2, TrinketType::TrinketType_3}) {
        if (const TrinketInstance* trinket = hero.GetEquippedTrinketOnSlot(slot)) Add(*trinket);
    }
}

void SquadReport::Add(const WeaponData& weapon) {
    weaponIds.push_back(weapon.weaponId);
    weaponRarities.push_back(weapon.weaponRarity);
    weaponClasses.push_back(weapon.weaponClass);
    weaponTypes.push_back(weapon.weaponType);
    weaponLevels.push_back(weapon.level);
    weaponStars.push_back(weapon.stars);
}

void SquadReport::Add(const TrinketInstance& trinket) {
    trinketIds.push_back(trinket.trinketId);
    trinketRarities.push_back(trinket.trinketRarity());
    trinketLevels.push_back(trinket.level);
    trinketStars.push_back(trinket.stars);
}
