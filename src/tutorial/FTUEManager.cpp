#include "tutorial/FTUEManager.h"

#include "battle/driver/LevelManager.h"
#include "missions/map/MapManager.h"
#include "state/startup/GameLoadingManager.h"

REGISTER_COMPONENT(FTUEManager)

FtueProgress& FTUEManager::ftueProgess() const {
    return GameLoadingManager::instance()->ftueProgess;
}

void FTUEManager::StartFtueMission() {
    LevelManager::instance()->StartMission(MissionId::FTUE);
}

void FTUEManager::IntroAnimationComplete() {
    ftueProgess()[FtueType::ShowMap] = FTUE_Step::endShowMapTutorial;
    MapManager::instance()->DisableBlockEnableControls();
    MapManager::instance()->EnableControls();
}
