#include "battle/driver/LevelManager.h"

#include "state/save/GameStateManager.h"

REGISTER_COMPONENT(LevelManager)

void LevelManager::OnPause(bool paused) {
    pauseStatus = paused;
    if (!paused) return;
    GameStateManager::Instance()->RequestSave(true);
    GameStateManager::Instance()->ForceSaveSynchronously();
}
