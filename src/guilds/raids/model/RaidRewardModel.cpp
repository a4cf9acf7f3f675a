#include "guilds/raids/model/RaidRewardModel.h"

#include "rewards/model/Reward.h"

RaidRewardModel::RaidRewardModel(const RaidRewards& record) {
    Id = record.id;
    List<RaidReward> prizes = record.rewards;
    prizes.Sort(
        [](const RaidReward& a, const RaidReward& b) { return std::tie(a.tier, a.index) < std::tie(b.tier, b.index); });
    for (const RaidReward& prize : prizes) {
        if (tierDataList.empty() || tierDataList.back().tier != prize.tier) tierDataList.push_back({prize.tier});
        tierDataList.back().rewardDataList.push_back(
            {prize.index, prize.completion,
             Reward::CreateRewardFromServerInfo(prize.reward_type, prize.reward_tag1, "", prize.value)});
    }
}

const TierData* RaidRewardModel::TierAt(float completion) const {
    const TierData* reached = nullptr;
    for (const TierData& tier : tierDataList) {
        if (tier.Completion() <= completion && (!reached || tier.Completion() >= reached->Completion()))
            reached = &tier;
    }
    return reached;
}
