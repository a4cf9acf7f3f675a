/*
 * Declares the records of the weapon, trinket and upgrade sheets, and a table for each. A table's
 * Get reads its sheet on first use, fills one record per row through FIELDS and appends it to
 * `list`, unless the record has a SkipImport that returns true. The records only hold values: ids
 * that point from one sheet to another are plain text here, and matching them is left to the code
 * that uses the tables.
 */
#pragma once

#include "core/enums/BuffDurationType.h"
#include "core/enums/BuffEventType.h"
#include "core/enums/EnemyType.h"
#include "core/enums/WeaponEnums.h"
#include "core/enums/ZombieDebuff.h"
#include "core/tables/CSVScriptableObject.h"

// A weapon design.
struct WeaponDataEntry {
    std::string weaponId;
    int no = 0;
    // True by default, so that a substituted sheet without this column keeps its rows.
    bool import = true;
    std::string rarity;
    std::string weaponClass;
    std::string type;
    ::WeaponDamageType WeaponDamageType{};
    std::string Grip_Animation;
    RagdollHint RagdollAnimation{};
    std::string tags;
    // Each of the three effects has its own _C and _Param columns, tied to it by name alone.
    WeaponEffectType Effect_1{};
    float Effect_1_C = 0;
    float Effect_1_Param = 0;
    WeaponEffectType Effect_2{};
    float Effect_2_C = 0;
    float Effect_2_Param = 0;
    WeaponEffectType Effect_3{};
    float Effect_3_C = 0;
    float Effect_3_Param = 0;
    // A double, unlike the float figures around it: whole numbers stay exact up to 2^53 instead of
    // 2^24.
    double baseDamage = 0;
    float hitsPerSeconds = 0;
    int ammo = 0;
    float reloadTime = 0;
    float range = 0;
    bool CanDrop = false;
    std::string Ribbon;
    std::string BestWith;
    // A template in Weapons/Visuals.
    std::string Visuals;

    // RowTable looks for a method of exactly this name at compile time. Under another name it
    // would go unnoticed, and rows with import off would enter the list.
    bool SkipImport() const { return !import; }

    // A member takes part in reading only if it is named here, so a new column needs both the
    // member and its entry.
    FIELDS(weaponId, no, import, rarity, weaponClass, type, WeaponDamageType, Grip_Animation, RagdollAnimation, tags,
           Effect_1, Effect_1_C, Effect_1_Param, Effect_2, Effect_2_C, Effect_2_Param, Effect_3, Effect_3_C,
           Effect_3_Param, baseDamage, hitsPerSeconds, ammo, reloadTime, range, CanDrop, Ribbon, BestWith, Visuals)
};
// The table passes itself as the first argument, which gives it a loaded instance of its own,
// apart from the other tables. The last argument is the sheet's name, here
// assets/tables/WeaponsData.csv.
struct WeaponsData : RowTable<WeaponsData, WeaponDataEntry, "WeaponsData"> {};

// The levels, prices and scrap value of one star of a kind of gear.
struct WeaponsUpgradeEntry {
    std::string Eq_Type;
    std::string Weapon_Class;
    std::string Weapon_Rarity;
    int Star_Lvl = 0;
    std::string Base_Scrap_Type;
    int Base_Scrap_Value = 0;
    int L_No_Up = 0;
    float BD_Inc_pL = 0;
    int Scrap_No_pL = 0;
    std::string Mat_Type1;
    int Mat_Type1_No = 0;
    std::string Mat_Type2;
    int Mat_Type2_No = 0;
    std::string Mat_Type3;
    int Mat_Type3_No = 0;

    FIELDS(Eq_Type, Weapon_Class, Weapon_Rarity, Star_Lvl, Base_Scrap_Type, Base_Scrap_Value, L_No_Up, BD_Inc_pL,
           Scrap_No_pL, Mat_Type1, Mat_Type1_No, Mat_Type2, Mat_Type2_No, Mat_Type3, Mat_Type3_No)
};
// The entry has no SkipImport, so each row that is read becomes a record.
struct WeaponsUpgradeData : RowTable<WeaponsUpgradeData, WeaponsUpgradeEntry, "WeaponsUpgradeData"> {};

// A trinket design.
struct TrinketDataEntry {
    std::string trinketID;
    int NR = 0;
    bool import = true;
    std::string rarity;
    std::string type;
    float BaseValue = 0;
    // Text, not the WeaponEffectType that WeaponDataEntry uses for its similarly named Effect_1.
    std::string Effect_1_ID;
    std::string Effect_2_ID;
    bool CanDrop = false;
    std::string eventExclusive;
    std::string Trinket_Filtering;
    std::string Ribbon;
    std::string BestWith;

    bool SkipImport() const { return !import; }

    FIELDS(trinketID, NR, import, rarity, type, BaseValue, Effect_1_ID, Effect_2_ID, CanDrop, eventExclusive,
           Trinket_Filtering, Ribbon, BestWith)
};
struct TrinketsData : RowTable<TrinketsData, TrinketDataEntry, "TrinketsData"> {};

// An effect that a trinket grants.
struct TrinketAbilityEntry {
    // Rows that share an id are all kept as separate records; nothing here merges them or rejects
    // repeats.
    std::string trinket_id;
    std::string skill_id;
    std::string title_id;
    std::string icon;
    std::string ability_id;
    std::string secondary_ability_id;
    // The empty braces start each enum at its zero value rather than at an indeterminate one.
    BuffDurationType skill_duration_type{};
    BuffEventType event_trigger{};
    EnemyType enemy_type{};
    ZombieDebuff zombie_debuff{};
    WeaponEffectType weapon_effect_to_apply{};
    // The _initial and _increment columns come in pairs, but the record does not combine them.
    float value_initial = 0;
    float value_increment = 0;
    float secondary_value_initial = 0;
    float secondary_value_increment = 0;
    float timer_initial = 0;
    float timer_increment = 0;
    float chance_initial = 0;
    float chance_increment = 0;
    int cap_stack = 0;
    float cap_value = 0;
    std::string hero_tag;
    std::string weapon_tag;

    FIELDS(trinket_id, skill_id, title_id, icon, ability_id, secondary_ability_id, skill_duration_type, event_trigger,
           enemy_type, zombie_debuff, weapon_effect_to_apply, value_initial, value_increment, secondary_value_initial,
           secondary_value_increment, timer_initial, timer_increment, chance_initial, chance_increment, cap_stack,
           cap_value, hero_tag, weapon_tag)
};
struct TrinketAbilitiesData : RowTable<TrinketAbilitiesData, TrinketAbilityEntry, "TrinketAbilitiesData"> {};
