#include "guilds/raids/screens/RaidBoardRows.h"

#include "core/locale/Locale.h"
#include "core/locale/MetagameTMPExtensions.h"
#include "core/numbers/GVNumber.h"
#include "engine/text/Label.h"
#include "guilds/raids/model/RaidRecords.h"
#include "guilds/screens/boards/PrizeRows.h"
#include "heroes/wallet/ItemIds.h"
#include "rewards/model/Reward.h"

REGISTER_COMPONENT(LeaderboardElement)
REGISTER_COMPONENT(AllTimeLeaderboardElement)
REGISTER_COMPONENT(RankBonusItem)

namespace {

std::shared_ptr<Reward> RaidCash(int amount) {
    return std::make_shared<Reward>(RewardType::Currency, ItemIds::kRaidCash, amount);
}

}  // namespace

void LeaderboardElement::SetupElement(const RaidLeaderboardEntry& info, int cash) {
    ShowMember(info.player_id, info.rank, {pointsValueText});
    raidRewardItem->SetupElement(RaidCash(cash));
    MetagameTMPExtensions::SetGVNumber(*pointsValueText, info.score, true);
}

void AllTimeLeaderboardElement::SetupElement(const RaidLeaderboardEntry& info, int64_t last7DaysScore) {
    ShowScores(info.player_id, info.rank, info.score, last7DaysScore);
}

void RankBonusItem::SetupItem(int lowLimit, int highLimit, int rewardValue) {
    const std::string upTo = lowLimit == highLimit ? "" : fmt::format("-{}", highLimit);
    rankText->SetText(fmt::format("{} {}{}", Locale::GetString("String_GuildRank"), lowLimit, upTo));
    raidRewardItem->SetupElement(RaidCash(rewardValue));
}
