#pragma once

#include "engine/base/Enum.h"

namespace Gravewild::Events {

// The kinds of task in live events, by the names that the server and analytics know them by.
ENUM(ETasks, ETask_Select_X_Zombies, ETask_Kill_X_Zombies, ETask_Upgrade_X_Times_Y_Hero, ETask_Collect_X_Coins,
     ETask_Tap_X_Untill_Full, ETask_Grit_Up_X_Hero, ETask_Use_X_Ability_Y_Times, ETask_Upgrade_Skill_X_Times,
     ETask_Use_Abilities_X_Times, ETask_Beat_X_Waves, ETask_Upgrade_Weapon_X_Times, ETask_Kill_X_Zombies_With_Y_Item,
     ETask_Defeat_X_Hordes, ETask_Grit_Up_Any_Hero_X_Times, ETask_Upgrade_Trinket_Or_Weapon_X_Times,
     ETask_Collect_X_Gold_Offline, ETask_Start_X_Daily_Missions, ETask_Summon_Heroes_X_Times,
     ETask_Summon_Trinkets_Or_Weapons_X_Times, ETask_Cashin_Or_Complete_X_Missions, ETask_Evolve_Heroes_X_Times,
     ETask_Evolve_Trinkets_Or_Weapons_X_Times, ETask_Purchase_Any_From_Store_X_Times,
     ETask_Find_Or_Upgrade_Rules_X_Times, ETask_Scrap_Trinketrs_Or_Weapons_X_Times, ETask_Complete_X_Mission,
     ETask_Complete_Daily_Quests_X_Times, ETask_Upgrade_Rules_X_Times, ETask_Reach_Stage_X_Any_Daily_Mission,
     ETask_Use_Fast_Forward_Power_Up_X_Times, ETask_Equip_A_Trinket_Of_X_Rarity, ETask_Level_Any_Rule_To_Level_X,
     ETask_Shoot_Down_X_Pidgeons, ETask_Get_X_Items_From_Market, ETask_Summon_X_Times_With_Currency_Y,
     ETask_Gain_X_DailyWeekly_XP, ETask_Get_X_Summons_With_Sugarloafs, ETask_Start_X_Mines, ETask_Start_X_Crux,
     ETask_Spend_X_Currency_Of_Y_Type, ETask_Earn_X_Currency_Of_Y_Type, ETask_Grit_Up_X_Times_Y_Hero,
     ETask_Kill_X_Zombies_By_Heroes_With_Tag_Y, ETask_Kill_X_Special_Zombies_Of_Type_Y,
     ETask_Evolve_X_Times_Heroes_With_Tag_Y, ETask_Use_Abilities_X_Times_By_Heroes_With_Tag_Y,
     ETask_Start_X_Mines_Containing_Heroes_With_Tag_Y, ETask_Grit_Up_X_Times_Heroes_With_Tag_Y, ETask_Own_Weapon_Name_X,
     ETask_Evolve_Weapon_To_X_Stars_With_Weapon_Name_Y, ETask_Upgrade_Weapon_X_Times_With_Weapon_Name_Y,
     ETask_Evolve_Weapon_To_X_Stars_With_Weapon_Class_Y, ETask_Upgrade_Weapon_X_Times_With_Weapon_Class_Y,
     ETask_Evolve_Weapon_To_X_Stars_With_Weapon_Rarity_Y, ETask_Upgrade_Weapon_X_Times_With_Weapon_Rarity_Y,
     ETask_Evolve_Weapon_To_X_Stars_With_Weapon_Type_Y, ETask_Upgrade_Weapon_X_Times_With_Weapon_Type_Y,
     ETask_Own_Trinket_Name_X, ETask_Evolve_Trinket_To_X_Stars_With_Trinket_Name_Y,
     ETask_Upgrade_Trinket_X_Times_With_Trinket_Name_Y, ETask_Evolve_Trinket_To_X_Stars_With_Trinket_Rarity_Y,
     ETask_Upgrade_Trinket_X_Times_With_Trinket_Rarity_Y, ETask_Evolve_Trinket_To_X_Stars_With_Trinket_Type_Y,
     ETask_Upgrade_Trinket_X_Times_With_Trinket_Type_Y, ETask_Reach_X_Floor_ToB, ETask_Own_X_Shards_Of_Hero_Y,
     ETask_Evolve_Weapon_X_Times_With_Weapon_Class_Y, ETask_Evolve_Weapon_X_Times_With_Weapon_Rarity_Y,
     ETask_Evolve_Weapon_X_Times_With_Weapon_Type_Y, ETask_Evolve_Trinket_X_Times_With_Trinket_Rarity_Y,
     ETask_Evolve_Trinket_X_Times_With_Trinket_Type_Y, ETask_Collect_X_Shards_Of_Hero_Y,
     ETask_Complete_X_Daily_Missions, ETask_Kill_X_Zombies_With_Weapon_Class_Y, ETask_Kill_X_Zombies_With_Weapon_Type_Y,
     ETask_Kill_X_Zombies_With_Weapon_Rarity_Y, ETask_Kill_X_Zombies_With_Weapon_Name_Y, ETask_Complete_X_Missions,
     ETask_Login_X_Times, ETask_Charge_Zeppelin_X_Times, ETask_Pull_Zombie_Spinner_X_Times,
     ETask_Complete_X_Nodes_In_Raids, ETask_Participate_In_X_Raids, ETask_Finish_Any_Node_On_Floor_X_Or_Above_In_Raids,
     ETask_Upgrade_X_Times_A_Raid_Rule, ETask_Watch_X_Ads_To_Reduce_Hero_Cooldown_In_Raids,
     ETask_Refresh_Hero_Cooldown_Faster_Than_Regular_X_Times, ETask_Donate_X_Times);

}  // namespace Gravewild::Events
