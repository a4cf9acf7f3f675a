/*
 * Holds one sheet as a set of separate lists, one per column, instead of a list of records.
 * Reading goes through ColumnTable, which hands the lists named in FIELDS to the reader. Since
 * columns may end at different rows, the lists may differ in length, and only an index valid in
 * each list of a group makes a full entry.
 */
#pragma once

#include "core/enums/RewardType.h"
#include "core/enums/WeaponEnums.h"
#include "core/tables/CSVScriptableObject.h"

// Many small tables side by side in one sheet. Each column runs down to its own "NULL". Those that stand together here
// are parallel lists, to be read no further than the shortest of them.
struct GuideData : ColumnTable<GuideData, "GuideData"> {
    // Entries pair up by index: with 5 rarities but 4 multipliers, only indices 0 to 3 can be
    // used.
    List<std::string> HeroRarity;
    List<float> Prestige_HR_Mul;

    List<int> HeroStarLevel;
    List<float> Prestige_HS_Mul;

    List<WeaponEffectType> StatusEffect;
    List<float> ChanceStepIncrease;

    List<std::string> Mission_ID;
    List<int> Rule_Slot_Open;

    List<int> Rule_Slot;
    List<int> Sugarloaf_Cost;

    List<int> Rule_No;
    // 64 bits, so that amounts above 2,147,483,647 fit; Sugarloaf_Cost has no such room.
    List<int64_t> Cost;

    List<int> Rule_Up_No;
    List<int64_t> Upgrade_Cost;
    List<int64_t> Upgrade_Cost_Silver;
    List<int64_t> Upgrade_Cost_Gold;

    List<int> Rule_Owned;
    List<int64_t> Shuffle_Cost;

    List<int> Weapon_Rarity_Star;
    List<float> W_1Common;
    List<float> W_2Rare;
    List<float> W_3Epic;

    List<std::string> HeroPower_Rarity_Base;
    List<float> Base_Power_Rarity;

    // The underscore is there because a C++ name cannot begin with a digit.
    List<int> _7DayDay;
    List<std::string> _7DayRewardID;
    List<RewardType> _7DayRewardType;
    List<int> _7DayRewardValue;

    List<int> _7DayDay_V2;
    List<std::string> _7DayRewardID_V2;
    List<RewardType> _7DayRewardType_V2;
    List<int> _7DayRewardValue_V2;

    List<int> Trinket_Rarity_Star;
    // Whole numbers, where the matching weapon lists, such as W_1Common, take fractions.
    List<int> T_1Common;
    List<int> T_2Rare;
    List<int> T_3Epic;

    List<int> Cinema_Order;
    List<RewardType> Cinema_RewardType;
    List<std::string> Cinema_RewardTag;
    List<float> Cinema_ItemValue;

    List<RewardType> BattlePass_RType;
    List<std::string> BattlePass_RTag;
    List<float> BattlePass_ItemValue;
    List<std::string> BattlePass_SKU;

    // A list left out here would stay empty.
    FIELDS(HeroRarity, Prestige_HR_Mul, HeroStarLevel, Prestige_HS_Mul, StatusEffect, ChanceStepIncrease, Mission_ID,
           Rule_Slot_Open, Rule_Slot, Sugarloaf_Cost, Rule_No, Cost, Rule_Up_No, Upgrade_Cost, Upgrade_Cost_Silver,
           Upgrade_Cost_Gold, Rule_Owned, Shuffle_Cost, Weapon_Rarity_Star, W_1Common, W_2Rare, W_3Epic,
           HeroPower_Rarity_Base, Base_Power_Rarity, _7DayDay, _7DayRewardID, _7DayRewardType, _7DayRewardValue,
           _7DayDay_V2, _7DayRewardID_V2, _7DayRewardType_V2, _7DayRewardValue_V2, Trinket_Rarity_Star, T_1Common,
           T_2Rare, T_3Epic, Cinema_Order, Cinema_RewardType, Cinema_RewardTag, Cinema_ItemValue, BattlePass_RType,
           BattlePass_RTag, BattlePass_ItemValue, BattlePass_SKU)
};
