#include "state/sections/SaveSections.h"

namespace SaveSections {

// Pending(guilds)
void SaveContestData(GameStateManager&) {}
void LoadContestData(GameStateManager&) {}
void SaveDonationsData(GameStateManager&) {}
void LoadDonationsData(GameStateManager&) {}
void SaveRaidData(GameStateManager&) {}
void LoadRaidData(GameStateManager&) {}

}  // namespace SaveSections
