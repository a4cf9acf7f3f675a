#include "state/sections/SaveSections.h"

namespace SaveSections {

// Pending(heroes)
void SaveHeroRoster(GameStateManager&) {}
void LoadHeroRoster(GameStateManager&) {}
void SaveInventory(GameStateManager&) {}
void LoadInventory(GameStateManager&) {}
void SaveWeapons(GameStateManager&) {}
void LoadWeapons(GameStateManager&) {}
void SaveTrinkets(GameStateManager&) {}
void LoadTrinkets(GameStateManager&) {}
void SaveRules(GameStateManager&) {}
void LoadRules(GameStateManager&) {}

}  // namespace SaveSections
