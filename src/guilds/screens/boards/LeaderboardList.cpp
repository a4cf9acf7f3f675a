#include "guilds/screens/boards/LeaderboardList.h"

#include "core/locale/Locale.h"
#include "core/locale/MetagameTMPExtensions.h"
#include "core/numbers/GVNumber.h"
#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "guilds/client/GuildManager.h"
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

int64_t ScoreOn(const DonationBoard& board, const std::string& playerId) {
    const auto found = std::ranges::find(board, playerId, &Donations::LeaderboardEntry::player_id);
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

void GuildLeaderboardAllTimeDonationElement::SetupElement(const Donations::LeaderboardEntry& info,
                                                          int64_t last7DaysScore, int rank) {
    ShowMember(info.player_id, rank, {allTimePointsValueText, last7DaysPointsValueText});
    MetagameTMPExtensions::SetGVNumber(*allTimePointsValueText, info.score, true);
    MetagameTMPExtensions::SetGVNumber(*last7DaysPointsValueText, last7DaysScore, true);
}

void LeaderboardList::SetupLeaderboard(const Donations::DonationStateResponse& state, bool isNormalLeaderboard) {
    leaderboardListHolder->SetActive(false);
    allTimeLeaderboardListHolder->SetActive(false);
    waitingText->SetActive(false);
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
}

const GameObject& LeaderboardList::RowTemplate(LeaderboardType type) const {
    const auto isOfType = [&](const LeaderboardObject& each) { return each.leaderboardType == type; };
    return *leaderboardList[leaderboardList.FindIndex(isOfType)].leaderboardItem;
}
