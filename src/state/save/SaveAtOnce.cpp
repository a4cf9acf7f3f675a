#include "state/save/SaveAtOnce.h"

#include "core/events/GlobalCallbacks.h"
#include "state/save/GameStateManager.h"
#include "telemetry/ads/AdsManager.h"

void SaveAtOnce(bool gameEnds) {
    // First, since a video can raise what is owed, or make a new debt.
    if (AdsManager::exists()) AdsManager::instance()->PayIfEarned();
    GlobalCallbacks::OnDebtsDue.NotifyAction(gameEnds);
    GameStateManager::Instance()->RequestSave(true);
    GameStateManager::Instance()->ForceSaveSynchronously();
}
