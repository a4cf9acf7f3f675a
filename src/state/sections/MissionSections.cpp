#include "state/sections/SaveSections.h"

namespace SaveSections {

// Pending(missions)
void SaveMissionsProgress(GameStateManager&) {}
void LoadMissionsProgress(GameStateManager&) {}
void SaveMiningMissionsProgress(GameStateManager&) {}
void LoadMiningMissionsProgress(GameStateManager&) {}
void SaveDailyMissions(GameStateManager&) {}
void LoadDailyMissions(GameStateManager&) {}
void SaveZeppelinTime(GameStateManager&) {}
void LoadZeppelinTime(GameStateManager&) {}

}  // namespace SaveSections
