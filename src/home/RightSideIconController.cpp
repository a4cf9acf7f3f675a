/*
 * Shows the guild leaderboard icon while a contest is active and the player may use it. Enabling
 * the component starts a routine that hides the icon, waits for a valid time and a first contest,
 * then refreshes every second, so the icon also goes when the contest ends.
 */
#include "home/RightSideIconController.h"

#include "guilds/GuildsRaidsManager.h"
#include "guilds/contests/GuildContenstContentManager.h"
#include "guilds/screens/boards/ContestEntrances.h"
#include "liveops/events/NewEventsPopupManager.h"
#include "online/session/OnlineManager.h"

REGISTER_COMPONENT(RightSideIconController)

void RightSideIconController::OnEnable() {
    StartRoutine(CanSeeGuildLeaderboard());
}

Routine RightSideIconController::CanSeeGuildLeaderboard() {
    guildsLeaderboardIcon->gameObject().SetActive(false);
    co_await Until([] {
        return OnlineManager::exists() && OnlineManager::instance()->IsCurrentTimeValid() &&
               GuildContenstContentManager::FirstActiveContest();
    });
    while (true) {
        RefreshLeaderboardIcon();
        co_await Seconds(1);
    }
}

void RightSideIconController::RefreshLeaderboardIcon() {
    const GuildsRaidsManager& hub = *GuildsRaidsManager::instance();
    const auto leaderboardModel = GuildContenstContentManager::FirstActiveContest();
    // The contest comes first, since there may be none any more. isNew builds on this result, so
    // the model is not read when null.
    const bool visible = leaderboardModel && !hub.IsMissionLocked() && hub.CanAccessDonationsMenu();
    const bool isNew = visible && !leaderboardModel->IsDiscovered();
    guildsLeaderboardIcon->gameObject().SetActive(visible);
    guildsLeaderboardIcon->ShowNewLabel(isNew);
    // Repeats on each pass for as long as the visible contest remains undiscovered.
    if (isNew && NewEventsPopupManager::exists())
        NewEventsPopupManager::instance()->EventStarted(NewEventStartedType::RaidLeaderboard);
}
