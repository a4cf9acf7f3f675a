#pragma once

#include <string>

#include "engine/base/List.h"
#include "rewards/model/RewardType.h"

// Pending(rewards)
class Reward {
public:
    std::string GetPrimaryTag() const { return tags.empty() ? "" : tags.front(); }

    RewardType rewardType = RewardType::Invalid;
    List<std::string> tags;
};
