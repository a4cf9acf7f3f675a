#include "shop/purchases/PaidRewards.h"

#include "rewards/grant/RewardsManager.h"

RewardList PayCopiesOf(const RewardList& rewards) {
    RewardList paid;
    for (const auto& reward : rewards) {
        paid.push_back(std::make_shared<Reward>(*reward));
        RewardsManager::instance()->CollectReward(*paid.back(), true, SummonType::Feature_Hero);
    }
    return paid;
}
