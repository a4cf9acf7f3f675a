#include "guilds/screens/boards/LeaderboardList.h"

#include "core/locale/Locale.h"
#include "core/locale/MetagameTMPExtensions.h"
#include "core/numbers/GVNumber.h"
#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "guilds/client/GuildManager.h"
#include "guilds/raids/model/RaidContentRecords.h"
#include "guilds/raids/model/RaidRecords.h"
#include "guilds/raids/screens/RaidBoardRows.h"
#include "guilds/screens/GuildViews.h"
#include "online/session/OnlineManager.h"
#include "rewards/popups/RewardRows.h"

REGISTER_COMPONENT(GuildLeaderboardDonationElement)
REGISTER_COMPONENT(GuildLeaderboardAllTimeDonationElement)
REGISTER_COMPONENT(LeaderboardList)

namespace {

using DonationBoard = List<Donations::LeaderboardEntry>;

DonationBoard ByScore(DonationBoard board) {
    board.Sort([](const auto& a, const auto& b) { return a.score > b.score; });
    return board;
}

template <class Entry>
int64_t ScoreOn(const List<Entry>& board, const std::string& playerId) {
    const auto found = std::ranges::find(board, playerId, &Entry::player_id);
    return found == board.end() ? 0 : found->score;
}

}  // namespace

void MemberBoardRow::ShowMember(std::string_view playerId, int rank, std::initializer_list<Label*> pointLabels) {
    const MemberInfo* member = OnlineManager::GuildApi()->GetMemberInfoByPlayerId(playerId);
    gameObject().SetActive(member != nullptr);
    if (!member) return;
    const bool isOwn = GuildViews::IsOwn(*member);
    playerBg->SetActive(isOwn);
    dividerBg->SetActive(!isOwn);
    const Color color = isOwn ? GuildViews::kGold : Colors::kWhite;
    rankText->SetColor(color);
    playerNameText->SetColor(color);
    for (Label* label : pointLabels) label->SetColor(color);
    MetagameTMPExtensions::SetInt(*rankText, rank);
    GuildViews::ShowAvatar(*playerAvatar, *member);
    playerNameText->SetText(GuildViews::NameOf(*member));
}

void GuildLeaderboardDonationElement::SetupElement(const Donations::LeaderboardEntry& info, int rank) {
    ShowMember(info.player_id, rank, {pointsValueText});
    pointsValueText->SetText(fmt::format("{}: {}", Locale::GetString("String_ItemsDonated"), info.score));
}

void AllTimeBoardRow::ShowScores(std::string_view playerId, int rank, int64_t allTimeScore, int64_t last7DaysScore) {
    ShowMember(playerId, rank, {allTimePointsValueText, last7DaysPointsValueText});
    MetagameTMPExtensions::SetGVNumber(*allTimePointsValueText, allTimeScore, true);
    MetagameTMPExtensions::SetGVNumber(*last7DaysPointsValueText, last7DaysScore, true);
}

void LeaderboardList::Clear() {
    leaderboardListHolder->SetActive(false);
    allTimeLeaderboardListHolder->SetActive(false);
    waitingText->SetActive(false);
}

void LeaderboardList::SetupLeaderboard(RaidBoard leaderboardInfo, int raidCash,
                                       const List<RewardCashInterval>& cashIntervals) {
    Clear();
    if (!leaderboardInfo || leaderboardInfo->empty()) return waitingText->SetActive(true);
    const auto fill = [&](LeaderboardElement& row, int i) {
        const RaidLeaderboardEntry& entry = (*leaderboardInfo)[i];
        row.gameObject().SetName(fmt::format("LeaderboardPlayer_{}", i));
        row.SetupElement(entry, RewardCashInterval::CashForRank(cashIntervals, raidCash, entry.rank));
    };
    FillRewardRows<LeaderboardElement>(*leaderboardListHolder, RowTemplate(LeaderboardType::RaidContribution),
                                       leaderboardInfo->count(), fill);
}

void LeaderboardList::SetupLeaderboard(RaidBoard allTime, RaidBoard last7Days) {
    Clear();
    if (!allTime || allTime->empty()) return waitingText->SetActive(true);
    const auto fill = [&](AllTimeLeaderboardElement& row, int i) {
        const RaidLeaderboardEntry& entry = (*allTime)[i];
        row.gameObject().SetName(fmt::format("AllTimeLeaderboardPlayer_{}", i));
        row.SetupElement(entry, last7Days ? ScoreOn(*last7Days, entry.player_id) : 0);
    };
    FillRewardRows<AllTimeLeaderboardElement>(
        *allTimeLeaderboardListHolder, RowTemplate(LeaderboardType::RaidAllTimeContribution), allTime->count(), fill);
}

void LeaderboardList::SetupLeaderboard(const Donations::DonationStateResponse& state, bool isNormalLeaderboard) {
    Clear();
    isNormalLeaderboard ? ShowRun(state) : ShowAllTime(state);
}

void LeaderboardList::ShowRun(const Donations::DonationStateResponse& state) {
    const DonationBoard board = ByScore(state.leaderboard.value_or(DonationBoard()));
    const auto fill = [&](GuildLeaderboardDonationElement& row, int i) {
        row.gameObject().SetName(fmt::format("LeaderboardDonation_{}", i));
        row.SetupElement(board[i], i + 1);
    };
    FillRewardRows<GuildLeaderboardDonationElement>(
        *leaderboardListHolder, RowTemplate(LeaderboardType::DonationsContribution), board.count(), fill);
    waitingText->SetActive(board.empty());
}

void LeaderboardList::ShowAllTime(const Donations::DonationStateResponse& state) {
    const DonationBoard board = ByScore(state.all_time_leaderboard);
    const auto fill = [&](GuildLeaderboardAllTimeDonationElement& row, int i) {
        row.gameObject().SetName(fmt::format("LeaderboardDonationAllTime_{}", i));
        row.SetupElement(board[i], ScoreOn(state.recent_leaderboard, board[i].player_id), i + 1);
    };
    FillRewardRows<GuildLeaderboardAllTimeDonationElement>(
        *allTimeLeaderboardListHolder, RowTemplate(LeaderboardType::DonationsAllTimeContribution), board.count(), fill);
    waitingText->SetActive(board.empty());
}

const GameObject& LeaderboardList::RowTemplate(LeaderboardType type) const {
    const auto isOfType = [&](const LeaderboardObject& each) { return each.leaderboardType == type; };
    return *leaderboardList[leaderboardList.FindIndex(isOfType)].leaderboardItem;
}
