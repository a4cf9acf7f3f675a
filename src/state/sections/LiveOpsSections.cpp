#include "state/sections/SaveSections.h"

namespace SaveSections {

// Pending(events)
void SaveEvents(GameStateManager&) {}
void LoadEventsSave(GameStateManager&) {}
void SaveWheelsData(GameStateManager&) {}
void LoadWheelData(GameStateManager&) {}
void SavePigeonDailyShines(GameStateManager&) {}
void LoadPigeonDailyShines(GameStateManager&) {}
void SaveCrux(GameStateManager&) {}
void LoadCrux(GameStateManager&) {}
void SaveTowersInfo(GameStateManager&) {}
void LoadTowersInfo(GameStateManager&) {}

}  // namespace SaveSections
