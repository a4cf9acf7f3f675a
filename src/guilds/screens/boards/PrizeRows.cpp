#include "guilds/screens/boards/PrizeRows.h"

#include "core/locale/Locale.h"
#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/ScrollView.h"
#include "guilds/raids/model/RaidRewardModel.h"
#include "rewards/model/Reward.h"
#include "rewards/popups/RewardRows.h"
#include "ui/sprites/SpriteManager.h"
#include "ui/tooltips/TooltipManager.h"

REGISTER_COMPONENT(RaidRewardItem)
REGISTER_COMPONENT(TierPrizeItem)

namespace {

template <class Prize>
RewardList RewardsIn(const List<Prize>& prizes) {
    RewardList rewards;
    for (const Prize& prize : prizes) rewards.push_back(prize.reward);
    return rewards;
}

}  // namespace

void RaidRewardItem::SetupElement(std::shared_ptr<Reward> reward) {
    prizeImage->SetSprite(SpriteManager::instance()->GetRewardSprite(*reward));
    if (prizeValueText) prizeValueText->SetText(ToText(reward->value));
    rewardButton->RemoveAllListeners();
    rewardButton->AddListener(this, [this, reward] {
        TooltipManager::gameplayInstance()->ShowTooltip(*reward, Locale::GetString("String_Reward") + ":",
                                                        TooltipManager::Above(rewardButton->rectTransform()));
    });
}

void TierPrizeItem::SetupItem(const TierData& data) {
    gameObject().SetActive(!data.rewardDataList.empty());
    if (data.rewardDataList.empty()) return;
    tierNameText->SetText(Locale::GetString("String_tier_number", data.tier));
    tierPercentText->SetText(Format("{0:0.##}%", data.Completion() * 100));
    PopulateWithPrize(RewardsIn(data.rewardDataList));
}

void TierPrizeItem::SetupItem(const List<GuildContestModel::ContestReward>& contestReward) {
    gameObject().SetActive(!contestReward.empty());
    if (contestReward.empty()) return;
    const int first = contestReward.front().tier_start, last = contestReward.front().tier_end;
    tierNameText->SetText(Locale::GetString("String_GuildRank"));
    tierPercentText->SetText(first == last ? std::to_string(first) : fmt::format("{} - {}", first, last));
    PopulateWithPrize(RewardsIn(contestReward));
}

void TierPrizeItem::PopulateWithPrize(const List<std::shared_ptr<Reward>>& prizes) {
    FillRewardRows<RaidRewardItem>(*prizeHolder, *prizeItem, prizes.count(), [&](RaidRewardItem& item, int i) {
        item.gameObject().SetName(fmt::format("Reward_{}", i));
        item.SetupElement(prizes[i]);
    });
    scrollRect->SetHorizontalPosition(0);
}
