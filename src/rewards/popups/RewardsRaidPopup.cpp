#include "rewards/popups/RewardsRaidPopup.h"

#include "core/locale/Locale.h"
#include "engine/text/Label.h"
#include "engine/ui/widgets/Button.h"
#include "guilds/raids/screens/RaidBoardRows.h"
#include "guilds/screens/boards/PrizeRows.h"
#include "rewards/popups/RewardRows.h"

REGISTER_COMPONENT(RewardsRaidPopup)

void RewardsRaidPopup::SetupPopup(std::string_view raidName, const RaidRewardModel& raidRewardModel, int raidCash,
                                  const List<RewardCashInterval>& cashIntervals) {
    okButton->RemoveAllListeners();
    okButton->AddListener({this, [this] { DisableObject(); }});
    titleText->SetText(raidName);
    descriptionText->SetText(Locale::GetString("String_RewardsRaidPopupDescription"));
    rankBonusesText->SetText(Locale::GetString("String_RankBonuses"));

    const List<TierData>& tiers = raidRewardModel.tierDataList;
    FillRewardRows<TierPrizeItem>(*tierPrizeHolder, *tierPrizeItem, tiers.count(), [&](TierPrizeItem& row, int i) {
        row.gameObject().SetName(fmt::format("Tier_{}", i + 1));
        row.SetupItem(tiers[i]);
    });
    const auto fillRank = [&](RankBonusItem& row, int i) {
        const auto& [start, end, percentage] = cashIntervals[i];
        row.gameObject().SetName(fmt::format("Rank_{}", i + 1));
        row.SetupItem(start, end, cashIntervals[i].CashOf(raidCash));
    };
    FillRewardRows<RankBonusItem>(*rankPrizeHolder, *rankBonusItem, cashIntervals.count(), fillRank);
}
