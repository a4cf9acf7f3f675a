#pragma once

#include "rewards/model/Reward.h"

class GameObject;

// Shows each reward on a child of the parent. Missing children are copies of the first, and spare ones are hidden.
void FillRewardIconList(GameObject& parent, const RewardList& rewards);

// Shows the reward on the object's icon, and hides the object without one.
void ShowRewardIfAny(GameObject& holder, const std::shared_ptr<Reward>& reward);
