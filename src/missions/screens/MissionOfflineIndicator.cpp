/*
 * Picks one of four sprites for a mission's offline state, checking cleared first, then blocked,
 * then an active speedup, and falling back to normal advance.
 */
#include "missions/screens/MissionOfflineIndicator.h"

#include "engine/ui/Image.h"
#include "missions/idle/OfflineProgressionManager.h"
#include "missions/model/Mission.h"

REGISTER_COMPONENT(MissionOfflineIndicator)

void MissionOfflineIndicator::Show(const Mission& mission, bool blocked) {
    // The level passes the last stage once everything is beaten: with 50 stages, level 51 means
    // cleared, even if blocked is set.
    if (mission.currentLevel() > mission.nbLevels()) return offlineIndicator->SetSprite(offlineClearedSprite);
    if (blocked) return SetBlocked();
    const bool speeding = OfflineProgressionManager::exists() &&
                          OfflineProgressionManager::instance()->speedupStatus == ZeppelinSpeedupStatus::SpeedupActive;
    speeding ? SetSpeedup() : SetAdvance();
}

void MissionOfflineIndicator::SetAdvance() {
    offlineIndicator->SetSprite(offlineAdvanceSprite);
}

void MissionOfflineIndicator::SetBlocked() {
    offlineIndicator->SetSprite(offlineBlockedSprite);
}

void MissionOfflineIndicator::SetSpeedup() {
    offlineIndicator->SetSprite(offlineSpeedupSprite);
}
