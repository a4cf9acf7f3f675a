#include "state/sections/SaveSections.h"

#include <exception>

namespace SaveSections {

namespace {

void RunIgnoringErrors(void (*step)(GameStateManager&), GameStateManager& state) {
    try {
        step(state);
    } catch (const std::exception&) {
        // The chests' drop history only evens out luck. It is not worth losing a save for.
    }
}

}  // namespace

void SaveGameState(GameStateManager& state) {
    SavePlayerId(state);
    SaveGameSettings(state);
    SaveMissionsProgress(state);
    SaveMiningMissionsProgress(state);
    SaveDailyMissions(state);
    SaveHeroRoster(state);
    SaveFtue(state);
    SaveInventory(state);
    SaveWeapons(state);
    SaveTrinkets(state);
    SaveRules(state);
    SaveGameVersion(state);
    SaveSummonData(state);
    SaveLoginRewards(state);
    SaveDealsData(state);
    SaveContestData(state);
    SaveRaidData(state);
    SaveShopData(state);
    SaveMarketData(state);
    SaveSugarloafPacksData(state);
    SaveCrux(state);
    SaveTowersInfo(state);
    SavePowerups(state);
    SaveBundles(state);
    SaveRateGameData(state);
    SaveTrackingData(state);
    SaveCinemaData(state);
    SaveZeppelinTime(state);
    SaveAdditional(state);
    SaveCrashOnOldSaves(state);
    RunIgnoringErrors(SaveDropHistory, state);
    SaveEvents(state);
    SaveWheelsData(state);
    SaveInterstitialsData(state);
    SaveDonationsData(state);
    SaveGoals(state);
    SaveTutorial(state);
    SaveAdsCounter(state);
    SaveRateUsFlag(state);
    SaveLastInterstitialShowTime(state);
    SavePigeonDailyShines(state);
    SaveLastSeenInGuildChat(state);
    SaveLastCRUXInstanceId(state);
    SaveServerFlags(state);
    SaveNewsClaims(state);
}

void LoadGameState(GameStateManager& state) {
    LoadCrashOnOldSaves(state);
    LoadAdditional(state);
    LoadGameSettings(state);
    LoadServerFlags(state);
    LoadMissionsProgress(state);
    LoadMiningMissionsProgress(state);
    LoadDailyMissions(state);
    LoadHeroRoster(state);
    LoadTrinkets(state);
    LoadFtue(state);
    LoadInventory(state);
    LoadWeapons(state);
    LoadRules(state);
    LoadSummonData(state);
    LoadLoginRewards(state);
    LoadDealsData(state);
    LoadContestData(state);
    LoadRaidData(state);
    LoadShopData(state);
    LoadMarketData(state);
    LoadSugarloafPacksData(state);
    LoadCrux(state);
    LoadTowersInfo(state);
    LoadPowerups(state);
    LoadBundles(state);
    LoadRateGameData(state);
    LoadTrackingData(state);
    LoadCinemaData(state);
    LoadZeppelinTime(state);
    LoadEventsSave(state);
    LoadWheelData(state);
    LoadInterstitialData(state);
    LoadDonationsData(state);
    LoadGoals(state);
    LoadTutorial(state);
    LoadAdsCounter(state);
    LoadRateUsFlag(state);
    RunIgnoringErrors(LoadDropHistory, state);
    LoadLastInterstitialShowTime(state);
    LoadPigeonDailyShines(state);
    LoadLastSeenInGuildChat(state);
    LoadLastCRUXInstanceId(state);
    LoadNewsClaims(state);
}

}  // namespace SaveSections
