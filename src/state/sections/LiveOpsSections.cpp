#include "liveops/events/EventsManager.h"
#include "liveops/offers/pigeon/PigeonDailyShinesSave.h"
#include "liveops/offers/wheel/WheelManager.h"
#include "liveops/towers/TobSaveObject.h"
#include "liveops/towers/TowersManager.h"
#include "state/save/GameStateManager.h"
#include "state/sections/ContentSections.h"
#include "state/sections/SaveSections.h"
#include "state/startup/GameLoadingManager.h"

namespace SaveSections {

void SaveEvents(GameStateManager& state) {
    EventsManager::SaveEvents(state);
}

void LoadEventsSave(GameStateManager& state) {
    EventsManager::InitGravewildEventsOffline(state.LoadObject("EventsSave_v2"));
}

void SaveWheelsData(GameStateManager& state) {
    SaveContent<Gravewild::Wheel::WheelManager>(state, GameLoadingManager::instance()->wheelDiskSaves, "WheelSave");
}

void LoadWheelData(GameStateManager& state) {
    UnpackContentSaves(state.LoadObject("WheelSave"), GameLoadingManager::instance()->wheelDiskSaves);
}

// There is no record before the drone has made one.
void SavePigeonDailyShines(GameStateManager& state) {
    const auto& today = GameLoadingManager::instance()->pigeonDailyShinese;
    state.SaveObject(today ? ToJson(*today) : "", "pigeonDailyShines");
}

void LoadPigeonDailyShines(GameStateManager& state) {
    GameLoadingManager::instance()->pigeonDailyShinese = state.LoadType<PigeonDailyShinesSave>("pigeonDailyShines");
}

void SaveTowersInfo(GameStateManager& state) {
    const TowersManager& towers = *TowersManager::instance();
    state.SaveObject(towers.GetTowerManager(GameMode::ToB)->SerialiseSave(), "tob");
    state.SaveObject(towers.GetTowerManager(GameMode::ToD)->SerialiseSave(), "towerOfDoom");
}

void LoadTowersInfo(GameStateManager& state) {
    GameLoadingManager::instance()->tobSave = state.LoadType<TobSaveObject>("tob");
    GameLoadingManager::instance()->towerOfDoomSave = state.LoadType<TobSaveObject>("towerOfDoom");
}

}  // namespace SaveSections
