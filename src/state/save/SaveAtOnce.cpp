#include "state/save/SaveAtOnce.h"

#include "core/events/GlobalCallbacks.h"
#include "state/save/GameStateManager.h"

void SaveAtOnce(bool gameEnds) {
    GlobalCallbacks::OnDebtsDue.NotifyAction(gameEnds);
    GameStateManager::Instance()->RequestSave(true);
    GameStateManager::Instance()->ForceSaveSynchronously();
}
