#pragma once

#include "engine/base/List.h"

// Pending(raids)
struct TierData {
    int tier = 0;
};

// Pending(raids)
struct RaidRewardModel {
    List<TierData> tierDataList;
};

// A range of ranks, and the percent of the raid's cash that each of them gets.
struct RewardCashInterval {
    int start = 0;
    int end = 0;
    float percentage = 0;
};
