#include "liveops/events/EventsManager.h"
#include "liveops/offers/pigeon/PigeonDailyShinesSave.h"
#include "liveops/offers/wheel/WheelManager.h"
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

// Pending(towers)
void SaveTowersInfo(GameStateManager&) {}
void LoadTowersInfo(GameStateManager&) {}

}  // namespace SaveSections
