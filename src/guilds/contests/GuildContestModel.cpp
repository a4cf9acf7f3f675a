#include "guilds/contests/GuildContestModel.h"

#include "rewards/model/Reward.h"

GuildContestModel::GuildContestModel(const GuildContestServerModel& serverModel)
    : contestType(serverModel.type()), title_(serverModel.name), description_(serverModel.description) {
    Id = serverModel.id;
    for (const GuildContestReward& prize : serverModel.rewards) {
        contestRewardsByTier[prize.tier].push_back(
            {prize.index, prize.tier, prize.tier_start, prize.tier_end,
             Reward::CreateRewardFromServerInfo(prize.reward_type, prize.reward_tag1, prize.reward_tag2, prize.value)});
    }
}
