/*
 * Describes reward sheets, two with flat rows and one whose rows are gathered by mission. In the
 * grouped sheet a row holds the mission's id next to the columns of one stage, so two record types
 * share a single header.
 */
#pragma once

#include "core/enums/IAPProductType.h"
#include "core/enums/RewardType.h"
#include "core/tables/CSVScriptableObject.h"

// The reward for reaching a stage.
struct BreadcrumbsEntry {
    int Stage = 0;
    RewardType Reward_Type{};
    std::string Reward_Tag1;
    float Value = 0;

    FIELDS(Stage, Reward_Type, Reward_Tag1, Value)
};
struct MissionBreadcrumbsEntry {
    std::string Mission_ID;
    // This is left out of FIELDS because it is no column: it holds the rows that belong to
    // Mission_ID.
    List<BreadcrumbsEntry> list;

    FIELDS(Mission_ID)
};
struct BreadcrumbsData : GroupedTable<BreadcrumbsData, MissionBreadcrumbsEntry, "BreadcrumbsData"> {};

// What the pigeon may offer from a mission on.
struct PigeonAdEntry {
    std::string MissionID;
    int Mission_No = 0;
    RewardType Reward_Type{};
    std::string Tag;
    float Value = 0;
    float Weight = 0;

    FIELDS(MissionID, Mission_No, Reward_Type, Tag, Value, Weight)
};
struct PigeonAdRewardsData : RowTable<PigeonAdRewardsData, PigeonAdEntry, "PigeonAdRewardsData"> {};

// A pack in the store.
struct IAPEntry {
    std::string HC_ID;
    std::string Title;
    IAPProductType Type{};
    int Amount = 0;

    FIELDS(HC_ID, Title, Type, Amount)
};
struct IAPData : RowTable<IAPData, IAPEntry, "IAPData"> {};
