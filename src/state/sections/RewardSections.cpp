#include "state/sections/SaveSections.h"

namespace SaveSections {

// Pending(rewards)
void SaveSummonData(GameStateManager&) {}
void LoadSummonData(GameStateManager&) {}
void SaveDropHistory(GameStateManager&) {}
void LoadDropHistory(GameStateManager&) {}

}  // namespace SaveSections
