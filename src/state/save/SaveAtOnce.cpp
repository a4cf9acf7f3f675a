#include "state/save/SaveAtOnce.h"

#include "core/events/GlobalCallbacks.h"
#include "state/save/GameStateManager.h"
#include "telemetry/ads/AdsManager.h"

bool SaveAtOnce(bool gameEnds) {
    // First, since a video can raise what is owed, or make a new debt.
    if (AdsManager::exists()) AdsManager::instance()->PayIfEarned();
    GlobalCallbacks::OnDebtsDue.NotifyAction(gameEnds);
    GameStateManager::Instance()->RequestSave(true);
    return GameStateManager::Instance()->ForceSaveSynchronously();
}

bool SaveBeforehand() {
    // The first failure is told by itself, and so is another device that took over.
    const bool isKnownToFail = GameStateManager::Instance()->isSaveFailing();
    if (SaveAtOnce()) return true;
    if (isKnownToFail) GameStateManager::Instance()->ExplainFailingSaves();
    return false;
}
