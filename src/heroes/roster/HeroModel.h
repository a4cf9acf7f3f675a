#pragma once

#include <memory>
#include <string>

#include "core/enums/HeroClass.h"
#include "core/numbers/GVNumber.h"

class SkillTree;
struct HeroEntry;

// What never changes about a hero: a row of the heroes table.
struct HeroModel {
    static HeroModel Load(const HeroEntry& row);

    std::string id;
    std::string heroName;
    GVNumber baseHealth;
    GVNumber baseDamage;
    std::string rarity;
    std::string descID;
    std::string descLongID;
    std::string utility;
    bool canDrop = false;
    // The same for squad summons.
    bool canDrop2 = false;
    int originalStars = 0;
    HeroClass heroClass = HeroClass::DPS;
    // The id, the class, the rarity, and then the table's tags, each also without its spaces.
    OrderedSet<std::string> tags;
    std::string defaultMelee, defaultRange, defaultSpecial;
    List<std::string> favWeapons;
    // One tree serves all modes: it shows the points of the mode that was replayed into it last.
    std::shared_ptr<SkillTree> skillTree;
    int unlockRequiredStars = 0;
    bool isSuperHero = false;
    std::string ribbon;
};
