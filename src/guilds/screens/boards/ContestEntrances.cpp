#include "guilds/screens/boards/ContestEntrances.h"

#include "engine/text/Label.h"
#include "guilds/GuildsRaidsManager.h"
#include "guilds/contests/GuildContenstContentManager.h"
#include "guilds/screens/GuildCountdown.h"
#include "missions/map/plates/MapIconEffect.h"
#include "ui/widgets/decor/Badges.h"

REGISTER_COMPONENT(GuildsLeaderboardsSideIcon)
REGISTER_ACTIONS(GuildsLeaderboardsSideIcon, OpenGuildsLeaderboards)
REGISTER_COMPONENT(LeaderboardEvent)
REGISTER_ACTIONS(LeaderboardEvent, OpenGuildsLeaderboard)

void ShowNewContest() {
    GuildsRaidsManager::instance()->ShowContentInterface(GuildsRaidsInterface::GuildsLeaderboard);
    if (const auto contest = GuildContenstContentManager::FirstActiveContest()) contest->SetIsDiscovered(true);
}

void GuildsLeaderboardsSideIcon::OpenGuildsLeaderboards() {
    ShowNewContest();
}

void GuildsLeaderboardsSideIcon::ShowNewLabel(bool show) {
    newLabel->ShowNewLabel(show);
}

void LeaderboardEvent::SetupElement() {
    const auto contest = GuildContenstContentManager::FirstActiveContest();
    endDate = contest && contest->contestType == contestType ? contest->EndDate() : DateTime::Min();
    gameObject().SetActive(IsOn());
    if (!IsOn()) return;
    titleText->SetText(contest->title());
    mapIconEffect->SetColor(effectColor);
    mapIconEffect->SetAnimationInReverse();
}

bool LeaderboardEvent::IsOn() const {
    return WholeSecondsUntil(endDate) >= 0;
}

void LeaderboardEvent::OpenGuildsLeaderboard() {
    GuildsRaidsManager& hub = *GuildsRaidsManager::instance();
    if (IsOn()) return hub.ShowContentInterface(GuildsRaidsInterface::GuildsLeaderboard);
    hub.ShowContestEnd();
}
