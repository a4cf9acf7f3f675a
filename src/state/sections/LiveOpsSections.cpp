#include "liveops/events/EventsManager.h"
#include "state/save/GameStateManager.h"
#include "state/sections/SaveSections.h"

namespace SaveSections {

void SaveEvents(GameStateManager& state) {
    EventsManager::SaveEvents(state);
}

void LoadEventsSave(GameStateManager& state) {
    EventsManager::InitGravewildEventsOffline(state.LoadObject("EventsSave_v2"));
}

// Pending(events)
void SaveWheelsData(GameStateManager&) {}
void LoadWheelData(GameStateManager&) {}
void SavePigeonDailyShines(GameStateManager&) {}
void LoadPigeonDailyShines(GameStateManager&) {}
void SaveCrux(GameStateManager&) {}
void LoadCrux(GameStateManager&) {}
void SaveTowersInfo(GameStateManager&) {}
void LoadTowersInfo(GameStateManager&) {}

}  // namespace SaveSections
