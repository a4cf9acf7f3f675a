/*
 * Moves start dates that lie after the current time back to now, across the save state, the
 * profile, missions and mines. BringBack handles one date and, where a second date depends on it,
 * shifts that one by the same amount. The current time has to be right before this runs, since the
 * dates are overwritten.
 */
#include "state/startup/FutureDates.h"

#include "battle/powerups/Powerup.h"
#include "core/time/TimerUtility.h"
#include "missions/mines/MiningManager.h"
#include "missions/mines/MiningMission.h"
#include "missions/model/Mission.h"
#include "missions/model/MissionManager.h"
#include "state/save/GameStateManager.h"
#include "state/startup/GameLoadingManager.h"

namespace {

// What follows from the start moves with it.
void BringBack(DateTime& start, DateTime* following = nullptr) {
    const TimeSpan ahead = start - TimerUtility::CurrentTime();
    if (ahead <= TimeSpan::Zero()) return;
    // A start 5 hours ahead with an end 7 hours ahead become now and 2 hours ahead, so the
    // duration is kept.
    start -= ahead;
    if (following) *following -= ahead;
}

}  // namespace

void BringBackFutureDates() {
    GameLoadingManager& profile = *GameLoadingManager::instance();
    GameStateManager& state = *GameStateManager::Instance();
    state.lastSeenInChatTs = std::min(state.lastSeenInChatTs, TimerUtility::CurrentTs());
    BringBack(state.lastNuggetCollectionTime);
    BringBack(profile.lastJourneyRewardCollected);
    // The latest date holds promotions back for good.
    if (profile.lastInterstitialShowTime != DateTime::Max()) BringBack(profile.lastInterstitialShowTime);
    BringBack(profile.zeppelinTime.start, &profile.zeppelinTime.end);
    for (auto& [id, bundle] : profile.activeBundleData) BringBack(bundle.activationDate);
    for (const auto& [type, byMission] : profile.activePowerups) {
        for (const auto& [missionId, powerup] : byMission) BringBack(powerup->startTime);
    }
    for (const auto& [id, mission] : MissionManager::instance()->missions) {
        BringBack(mission->save->startTime);
        // The second date moves only by the amount that closedAt was ahead.
        BringBack(mission->save->closedAt, &mission->save->offlineTimeStarted);
    }
    for (const auto& [id, mine] : MiningManager::instance()->miningMissions) {
        BringBack(mine->startTime, &mine->refreshAt);
        BringBack(mine->lastSkipTime);
    }
}
