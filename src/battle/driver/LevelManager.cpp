#include "battle/driver/LevelManager.h"

#include "missions/model/MissionManager.h"
#include "online/session/OnlineManager.h"
#include "state/save/GameStateManager.h"

REGISTER_COMPONENT(LevelManager)

void LevelManager::OnPause(bool paused) {
    pauseStatus = paused;
    if (paused) {
        GameStateManager::Instance()->RequestSave(true);
        GameStateManager::Instance()->ForceSaveSynchronously();
    }
    OnlineManager::instance()->ApplicationPaused(paused);
}

int LevelManager::GetCurrentLevel() const {
    const Mission* mission = MissionManager::CurrentMission();
    return mission ? mission->currentLevel() : 1;
}

int LevelManager::GetCurrentWave() const {
    const Mission* mission = MissionManager::CurrentMission();
    return mission ? mission->currentWave() : 1;
}
