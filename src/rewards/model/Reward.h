#pragma once

#include <string>

#include "engine/base/List.h"
#include "rewards/model/RewardType.h"

// Pending(rewards)
class Reward {
public:
    void InitTag() {}
    std::string GetPrimaryTag() const { return tags.empty() ? "" : tags.front(); }

    RewardType rewardType = RewardType::Invalid;
    List<std::string> tags;
    float value = 0;
    float originalValue = 0;
    float weight = 0;
    std::string missionId;
    int stage = 0;
    bool rewardClaimed = false;
};
