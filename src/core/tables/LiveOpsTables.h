#pragma once

#include "core/enums/NodeType.h"
#include "core/enums/RewardType.h"
#include "core/tables/CSVScriptableObject.h"

// A league of the weekly tournament.
struct CruxEntry {
    std::string Mission_ID;
    int Tier = 0;
    int OffsetStage = 0;
    int OffsetGen = 0;

    FIELDS(Mission_ID, Tier, OffsetStage, OffsetGen)
};
struct CruxData : RowTable<CruxData, CruxEntry, "CruxData"> {};

// The text and icon of a tournament rule's tag.
struct CruxStringEntry {
    std::string Tags;
    std::string String_ID;
    std::string Icon_ID;

    FIELDS(Tags, String_ID, Icon_ID)
};
struct CruxStringsData : RowTable<CruxStringsData, CruxStringEntry, "CruxStringsData"> {};

// What each tournament upgrade costs in one currency at one tier.
struct CruxUpgradeEntry {
    std::string Currency;
    int Tier = 0;
    int Hero_score = 0;
    int Weapon_score = 0;
    int Kill_type_score = 0;
    int Game_time = 0;
    int Game_speed = 0;
    int Hero_initial_level = 0;

    FIELDS(Currency, Tier, Hero_score, Weapon_score, Kill_type_score, Game_time, Game_speed, Hero_initial_level)
};
struct CruxUpgradesData : RowTable<CruxUpgradesData, CruxUpgradeEntry, "CruxUpgradesData"> {};

// A node of a tower.
struct ToBNodeEntry {
    std::string ID;
    int Node_Def = 0;
    TowerEvent::NodeType Node_Type{};
    std::string Mission_ID;
    std::string Barrier_ID;
    RewardType Reward_Type{};
    std::string Reward_Tag1;
    std::string Reward_Tag2;
    std::string Reward_Tag3;
    std::string Reward_Tag4;
    int Value = 0;
    int First_Node = 0;

    FIELDS(ID, Node_Def, Node_Type, Mission_ID, Barrier_ID, Reward_Type, Reward_Tag1, Reward_Tag2, Reward_Tag3,
           Reward_Tag4, Value, First_Node)
};
struct ToBNodesData : RowTable<ToBNodesData, ToBNodeEntry, "ToBNodesData"> {};

// A path between two nodes of a tower.
struct ToBConnectionEntry {
    std::string ID;
    int Con_Source = 0;
    int Con_Dest = 0;

    FIELDS(ID, Con_Source, Con_Dest)
};
struct ToBConnectionsData : RowTable<ToBConnectionsData, ToBConnectionEntry, "ToBConnectionsData"> {};
