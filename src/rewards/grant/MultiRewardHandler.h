#pragma once

#include <string>

#include "engine/scene/Component.h"
#include "rewards/model/Reward.h"

// One reward as the messaging service gives it. Its type is the name of a RewardType, or the id of a thing.
struct PartialReward {
    std::string reward_type;
    float reward_value = 0;
    std::string reward_id;
};

// The action by which the publisher's messaging service makes the player a gift of up to ten rewards.
namespace MultiRewardHandler {

// Defines the action, once.
void Setup();
// Waits for the game scene.
Routine HandleRewards(List<PartialReward> partialRewards);
// Leaves out those that name nothing.
RewardList ConstructRewardsFromPartialRewards(const List<PartialReward>& partialRewards);

}  // namespace MultiRewardHandler
