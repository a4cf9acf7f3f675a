// The rewards of a mission's stages.

#include "missions/model/Mission.h"
#include "rewards/grant/RewardsManager.h"
#include "rewards/model/Reward.h"

namespace {

using StageReward = std::pair<int, std::shared_ptr<Reward>>;

// By ascending stage.
List<StageReward> StageRewardsOf(const Mission& mission) {
    const auto* byStage = RewardsManager::instance()->GetRewardsForMission(mission.missionId());
    if (!byStage) return {};
    List<StageReward> rewards(byStage->begin(), byStage->end());
    rewards.Sort([](const StageReward& a, const StageReward& b) { return a.first < b.first; });
    return rewards;
}

}  // namespace

Mission::Rewards Mission::CollectAllBreadcrumbsLeft(bool ignoreLevel) {
    Rewards collected;
    if (rewardsClaimed()) return collected;
    for (const auto& [stage, reward] : StageRewardsOf(*this)) {
        if (!ignoreLevel && stage >= currentLevel()) break;
        if (!reward->rewardClaimed) {
            RewardsManager::instance()->CollectBreadcrumbReward(missionId(), stage, true);
            collected.push_back(reward);
        }
        if (stage >= nbLevels()) save->rewardsClaimed = true;
    }
    return collected;
}

int Mission::GetNextBreadcrumb() const {
    for (const auto& [stage, reward] : StageRewardsOf(*this)) {
        // After a retreat the first stages have paid already.
        if (stage >= currentLevel() && !reward->rewardClaimed) return stage;
    }
    return 0;
}

Mission::Rewards Mission::GetUnclaimedBreadcrumbs(bool excludeFinalReward) const {
    Rewards unclaimed;
    for (const auto& [stage, reward] : StageRewardsOf(*this)) {
        if (stage >= currentLevel() || (excludeFinalReward && stage == nbLevels())) break;
        if (!reward->rewardClaimed) unclaimed.push_back(reward);
    }
    return unclaimed;
}

Mission::Rewards Mission::WithoutGold(Rewards rewards) {
    rewards.RemoveIf([](const std::shared_ptr<Reward>& reward) { return reward->rewardType == RewardType::Gold; });
    return rewards;
}

std::shared_ptr<Reward> Mission::BreadcrumbAt(int stage) const {
    const auto* byStage = RewardsManager::instance()->GetRewardsForMission(missionId());
    return byStage ? byStage->ValueOr(stage) : nullptr;
}

void Mission::UnclaimBreadcrumbs() {
    save->rewardsClaimed = false;
    for (const auto& [stage, reward] : StageRewardsOf(*this)) reward->rewardClaimed = false;
}
