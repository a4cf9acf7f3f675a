/*
 * Declares the records of the hero sheets: the roster, growth, level costs and star prices. Each
 * table turns the rows of its sheet into `list` on first use, and only the roster can leave rows
 * out. The sheets refer to one another by text such as a rarity or curve id, which nothing here
 * checks or resolves.
 */
#pragma once

#include "core/enums/HeroClass.h"
#include "core/tables/CSVScriptableObject.h"

// A hero of the roster. Tags are separated by '|'.
struct HeroEntry {
    std::string ID;
    std::string heroName;
    int No = 0;
    // A substituted sheet that omits this column keeps its heroes, because of this default.
    bool Import = true;
    std::string rarity;
    bool CanDrop = false;
    bool CanDropGen2 = false;
    std::string desc_id;
    int stars = 0;
    HeroClass heroClass{};
    float baseDamage = 0;
    float baseHealth = 0;
    std::string Utility1;
    std::string Utility2;
    std::string tags;
    std::string def_Melee;
    std::string def_Range;
    std::string def_Special;
    std::string WeaponTotal;
    std::string long_desc_id;
    std::string trinket_slot1;
    std::string trinket_slot2;
    std::string trinket_slot3;
    std::string favorite_weapon1;
    std::string favorite_weapon2;
    int unlock_required_stars = 0;
    bool is_super_hero = false;
    std::string Ribbon;

    bool SkipImport() const { return !Import; }

    // Keyed gives the column's name where the member cannot bear it: `class` is a C++ keyword.
    FIELDS(ID, heroName, No, Import, rarity, CanDrop, CanDropGen2, desc_id, stars, Keyed("class", heroClass),
           baseDamage, baseHealth, Utility1, Utility2, tags, def_Melee, def_Range, def_Special, WeaponTotal,
           long_desc_id, trinket_slot1, trinket_slot2, trinket_slot3, favorite_weapon1, favorite_weapon2,
           unlock_required_stars, is_super_hero, Ribbon)
};
struct HeroesData : RowTable<HeroesData, HeroEntry, "HeroesData"> {};

// How damage or health grows with the level, for one rarity and star count.
struct HeroGrowthEntry {
    std::string CurveID;
    std::string Rarity;
    int Star = 0;
    float BaseIncrement = 0;
    float BaseVar = 0;
    // Text here, while the Multiplier of HeroCostsEntry is a number.
    std::string Multiplier;
    std::string FirstOccurrence;
    std::string Frequency;

    FIELDS(CurveID, Rarity, Star, BaseIncrement, BaseVar, Multiplier, FirstOccurrence, Frequency)
};
struct HeroGrowthData : RowTable<HeroGrowthData, HeroGrowthEntry, "HeroGrowthData"> {};

// What a level costs, up to the level `Validuntil`.
struct HeroCostsEntry {
    std::string CurveID;
    float Multiplier = 0;
    float Base = 0;
    float SmallInc = 0;
    float PowerMul = 0;
    // The table does not sort by this: the list keeps the order in which the rows are read, and a
    // search by level has to allow for that.
    int Validuntil = 0;

    FIELDS(CurveID, Multiplier, Base, SmallInc, PowerMul, Validuntil)
};
struct HeroCostsData : RowTable<HeroCostsData, HeroCostsEntry, "HeroCostsData"> {};

// The price of a hero's next star.
struct HeroUpgradeEntry {
    std::string Hero_Rarity;
    int Upgrade_Lvl = 0;
    int Shards = 0;
    int Cost = 0;

    FIELDS(Hero_Rarity, Upgrade_Lvl, Shards, Cost)
};
// Without a SkipImport, a row stays in the list whatever its values are.
struct HeroUpgradeData : RowTable<HeroUpgradeData, HeroUpgradeEntry, "HeroUpgradeData"> {};
