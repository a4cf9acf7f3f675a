#pragma once

#include "guilds/raids/model/RaidRewardModel.h"
#include "ui/popups/BasePopup.h"

class Label;

// What a guild raid pays: prizes for each tier, and a share of its cash for each range of ranks.
class RewardsRaidPopup : public BasePopup {
public:
    void SetupPopup(std::string_view raidName, const RaidRewardModel& raidRewardModel, int raidCash,
                    const List<RewardCashInterval>& cashIntervals);

    DERIVED_FIELDS(BasePopup, tierPrizeHolder, rankPrizeHolder, tierPrizeItem, rankBonusItem, titleText,
                   descriptionText, rankBonusesText, okButton)

private:
    void CleanUp() override {}

    Ref<GameObject> tierPrizeHolder, rankPrizeHolder;
    Ref<GameObject> tierPrizeItem, rankBonusItem;
    Ref<Label> titleText, descriptionText, rankBonusesText;
    Ref<Button> okButton;
};
