#include "guilds/donations/DonationModel.h"

#include "rewards/model/Reward.h"

DonationRewardModel::DonationRewardModel(const Donations::DonationReward& record)
    : index(record.index),
      requiredXp(record.points_needed),
      reward(Reward::CreateRewardFromServerInfo(record.reward_type, record.tag1, record.tag2, record.value)),
      record(record) {}

std::shared_ptr<Reward> DonationTaskModel::AsReward(int64_t amount) const {
    return Reward::CreateRewardFromServerInfo(itemType, currencyId, "", amount);
}

DonationModel::DonationModel(const Donations::DonationsServerModel& serverModel) {
    Id = serverModel.id;
    for (const Donations::DonationReward& reward : serverModel.rewards) rewards.emplace_back(reward);
    for (const Donations::DonationTask& task : serverModel.tasks)
        tasks.push_back({task.index, task.xp_points, task.tag1, task.max_donations, task.item_type});
}
