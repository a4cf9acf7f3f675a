#include "guilds/client/GuildLedger.h"
#include "guilds/contests/GuildContenstContentManager.h"
#include "guilds/donations/DonationsContent.h"
#include "guilds/raids/client/RaidManager.h"
#include "state/sections/ContentSections.h"
#include "state/sections/SaveSections.h"
#include "state/startup/GameLoadingManager.h"

namespace SaveSections {

void SaveContestData(GameStateManager& state) {
    SaveContent<GuildContenstContentManager>(state, GameLoadingManager::instance()->contestDiskSaves, "ContestSave");
}

void LoadContestData(GameStateManager& state) {
    UnpackContentSaves(state.LoadObject("ContestSave"), GameLoadingManager::instance()->contestDiskSaves);
}

void SaveDonationsData(GameStateManager& state) {
    SaveContent<DonationsContent>(state, GameLoadingManager::instance()->donationDiskSaves, "DonationsSave");
    state.SaveType(GuildLedger::Instance(), "guildLedger");
}

void LoadDonationsData(GameStateManager& state) {
    UnpackContentSaves(state.LoadObject("DonationsSave"), GameLoadingManager::instance()->donationDiskSaves);
    const auto ledger = state.LoadType<GuildLedger>("guildLedger");
    GuildLedger::Instance() = ledger ? *ledger : GuildLedger();
}

void SaveRaidData(GameStateManager& state) {
    if (RaidManager::exists()) RaidManager::instance()->SerializeAllSaves();
    state.SaveObject(GameLoadingManager::instance()->raidSave.RefreshSaveDictionaryFromCache(), "RaidSaves");
}

void LoadRaidData(GameStateManager& state) {
    GameLoadingManager::instance()->raidSave.LoadData(state.LoadObject("RaidSaves"));
}

}  // namespace SaveSections
