#pragma once

#include <string>

#include "engine/base/List.h"

class HeroData;
class HeroesManager;
class TrinketInstance;
class WeaponData;

// Some heroes and their gear, as the parallel lists that events carry.
struct SquadReport {
    // Of the heroes on the battlefield. Throws without a manager.
    static SquadReport OfBattle(const HeroesManager* heroes);
    void Add(const HeroData& hero);

    // Most events report the heroes' levels under "hero_stars", and the service's reports rely on that.
    template <class Record>
    void FillHeroes(Record& event) const {
        event.hero_ids = heroIds;
        event.hero_stars = heroLevels;
        event.hero_types = heroTypes;
        event.hero_rarities = heroRarities;
    }
    template <class Record>
    void FillGear(Record& event) const {
        event.weapon_ids = weaponIds;
        event.weapon_levels = weaponLevels;
        event.weapon_stars = weaponStars;
        event.weapon_rarities = weaponRarities;
        event.weapon_classes = weaponClasses;
        event.weapon_types = weaponTypes;
        event.trinket_ids = trinketIds;
        event.trinket_rarities = trinketRarities;
    }

    List<std::string> heroIds, heroTypes, heroRarities;
    List<int> heroLevels, heroStars;
    List<std::string> weaponIds, weaponRarities, weaponClasses, weaponTypes;
    List<int> weaponLevels, weaponStars;
    List<std::string> trinketIds, trinketRarities;
    List<int> trinketLevels, trinketStars;
    int64_t power = 0;
    int unlockedSkills = 0;
    int assignedSkillPoints = 0;

private:
    void Add(const WeaponData& weapon);
    void Add(const TrinketInstance& trinket);
};
