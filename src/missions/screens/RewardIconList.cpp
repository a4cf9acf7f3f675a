#include "missions/screens/RewardIconList.h"

#include "core/util/CommonUtils.h"
#include "ui/widgets/RewardIcon.h"

void FillRewardIconList(GameObject& parent, const RewardList& rewards) {
    CommonUtils::EnsureEnoughChildren(parent, parent.child(0), rewards.count());
    for (int i = 0; i < parent.childCount(); ++i) {
        ShowRewardIfAny(parent.child(i), i < rewards.count() ? rewards[i] : nullptr);
    }
}

void ShowRewardIfAny(GameObject& holder, const std::shared_ptr<Reward>& reward) {
    holder.SetActive(reward != nullptr);
    if (reward) holder.GetComponentInChildren<RewardIcon>()->SetupRewardGraphics(reward);
}
