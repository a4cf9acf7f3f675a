#include "guilds/screens/boards/LeaderboardController.h"

#include "core/locale/Locale.h"
#include "core/locale/MetagameTMPExtensions.h"
#include "core/numbers/GVNumber.h"
#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "guilds/screens/GuildViews.h"
#include "guilds/screens/boards/LeaderboardList.h"

REGISTER_COMPONENT(LeaderboardController)
REGISTER_ACTIONS(LeaderboardController, TabPressed)

namespace {
constexpr int kRecentDays = 7;
}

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

void LeaderboardController::SetupLeaderboard(DonationState state) {
    if (!state) return;
    donationStateResponse = state;
    leaderboardList->SetupLeaderboard(*state, isNormalLeaderboard);
    MetagameTMPExtensions::SetGVNumber(*totalRaidPointsValueText, CalculateTotalDonationsPoints(*state), true);
    SetupUI();
}

int64_t LeaderboardController::CalculateTotalDonationsPoints(const Donations::DonationStateResponse& state) {
    if (!state.leaderboard) return 0;
    int64_t total = 0;
    for (const Donations::LeaderboardEntry& entry : *state.leaderboard) total += entry.score;
    return total;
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
