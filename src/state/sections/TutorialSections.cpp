#include "state/sections/SaveSections.h"
#include "state/startup/GameLoadingManager.h"

namespace SaveSections {

// Pending(tutorial)
void SaveGoals(GameStateManager&) {}
void LoadGoals(GameStateManager&) {}
void SaveTutorial(GameStateManager&) {}
void LoadTutorial(GameStateManager&) {}

}  // namespace SaveSections
