#include "guilds/screens/boards/LeaderboardController.h"

#include "core/locale/Locale.h"
#include "core/locale/MetagameTMPExtensions.h"
#include "core/numbers/GVNumber.h"
#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "guilds/raids/model/RaidRecords.h"
#include "guilds/screens/GuildViews.h"
#include "guilds/screens/boards/LeaderboardList.h"

REGISTER_COMPONENT(LeaderboardController)
REGISTER_ACTIONS(LeaderboardController, TabPressed)

namespace {

constexpr int kRecentDays = 7;

int64_t TotalScore(const auto& board) {
    int64_t total = 0;
    for (const auto& entry : board) total += entry.score;
    return total;
}

}  // namespace

void LeaderboardController::InitializeController(Callback populate, Callback populateAllTime) {
    populateLeaderboard = std::move(populate);
    populateAllTimeLeaderboard = std::move(populateAllTime);
    GuildViews::SetCaption(*totalRaidPointsText, "String_TotalPoints");
    allTimeText->SetText(Locale::GetString("String_AllTime"));
    last7DaysText->SetText(Locale::GetString("String_LastDays", kRecentDays));
    isNormalLeaderboard = false;
    TabPressed(true);
}

void LeaderboardController::InitializeController(DonationState state) {
    donationStateResponse = std::move(state);
    const Callback redraw{this, [this] { SetupLeaderboard(donationStateResponse); }};
    InitializeController(redraw, redraw);
}

void LeaderboardController::TabPressed(bool normalLeaderboard) {
    if (std::exchange(isNormalLeaderboard, normalLeaderboard) == normalLeaderboard) return;
    ShowCaptions(false, false);
    normalLeaderboard ? populateLeaderboard() : populateAllTimeLeaderboard();
}

void LeaderboardController::SetupLeaderboard(RaidBoard leaderboardInfo, int raidCash,
                                             const List<RewardCashInterval>& cashIntervals) {
    leaderboardList->SetupLeaderboard(leaderboardInfo, raidCash, cashIntervals);
    MetagameTMPExtensions::SetGVNumber(*totalRaidPointsValueText, CalculateTotalRaidPoints(leaderboardInfo), true);
    SetupUI();
}

void LeaderboardController::SetupLeaderboard(RaidBoard leaderboardAllTimeInfo, RaidBoard leaderboardLast7DaysInfo) {
    leaderboardList->SetupLeaderboard(leaderboardAllTimeInfo, leaderboardLast7DaysInfo);
    SetupUI();
}

void LeaderboardController::SetupLeaderboard(DonationState state) {
    if (!state) return;
    donationStateResponse = state;
    leaderboardList->SetupLeaderboard(*state, isNormalLeaderboard);
    MetagameTMPExtensions::SetGVNumber(*totalRaidPointsValueText, CalculateTotalDonationsPoints(*state), true);
    SetupUI();
}

int64_t LeaderboardController::CalculateTotalDonationsPoints(const Donations::DonationStateResponse& state) {
    return state.leaderboard ? TotalScore(*state.leaderboard) : 0;
}

int64_t LeaderboardController::CalculateTotalRaidPoints(RaidBoard entries) {
    return entries ? TotalScore(*entries) : 0;
}

void LeaderboardController::ShowCaptions(bool total, bool columns) {
    totalRaidPointsText->gameObject().parent()->SetActive(total);
    allTimeText->gameObject().SetActive(columns);
    last7DaysText->gameObject().SetActive(columns);
}

void LeaderboardController::SetupUI() {
    ShowCaptions(isNormalLeaderboard, !isNormalLeaderboard);
    leaderboardButton->SetSprite(isNormalLeaderboard ? pressedTabSprite : normalTabSprite);
    allTimeLeaderboardButton->SetSprite(isNormalLeaderboard ? normalTabSprite : pressedTabSprite);
}
