#include "guilds/raids/model/RaidContentManager.h"

REGISTER_COMPONENT(RaidContentManager)
REGISTER_COMPONENT(RaidRewardsContentManager)

std::shared_ptr<RaidRewardModel> RaidRewardsContentManager::RewardsOf(const RaidModel& raid) {
    const auto rewards = instance()->GetAllModels().ValueOr(raid.rewardTemplateId);
    return rewards ? rewards : std::make_shared<RaidRewardModel>();
}
