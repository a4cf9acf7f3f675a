#pragma once

class GameStateManager;

// What the save holds. Each feature has a file of steps here: a save step writes its keys from the live game, and a
// load step reads them, with their defaults, into the registry or a manager of the loading scene. A load step that
// throws makes the game fall back to an older slot.
namespace SaveSections {

// These run all the steps, in their fixed order.
void SaveGameState(GameStateManager& state);
void LoadGameState(GameStateManager& state);

// GeneralSections.cpp: settings, flags and small counters.
void SavePlayerId(GameStateManager& state);
void SaveGameVersion(GameStateManager& state);
void SaveGameSettings(GameStateManager& state);
void LoadGameSettings(GameStateManager& state);
void SaveAdditional(GameStateManager& state);
void LoadAdditional(GameStateManager& state);
void SaveCrashOnOldSaves(GameStateManager& state);
void LoadCrashOnOldSaves(GameStateManager& state);
void SaveServerFlags(GameStateManager& state);
void LoadServerFlags(GameStateManager& state);
void SaveRateGameData(GameStateManager& state);
void LoadRateGameData(GameStateManager& state);
void SaveTrackingData(GameStateManager& state);
void LoadTrackingData(GameStateManager& state);
void SaveCinemaData(GameStateManager& state);
void LoadCinemaData(GameStateManager& state);
void SaveAdsCounter(GameStateManager& state);
void LoadAdsCounter(GameStateManager& state);
void SaveRateUsFlag(GameStateManager& state);
void LoadRateUsFlag(GameStateManager& state);
void SaveLastSeenInGuildChat(GameStateManager& state);
void LoadLastSeenInGuildChat(GameStateManager& state);
void SaveLastCRUXInstanceId(GameStateManager& state);
void LoadLastCRUXInstanceId(GameStateManager& state);

// MissionSections.cpp: missions, mines and idle progress.
void SaveMissionsProgress(GameStateManager& state);
void LoadMissionsProgress(GameStateManager& state);
void SaveMiningMissionsProgress(GameStateManager& state);
void LoadMiningMissionsProgress(GameStateManager& state);
void SaveDailyMissions(GameStateManager& state);
void LoadDailyMissions(GameStateManager& state);
void SaveZeppelinTime(GameStateManager& state);
void LoadZeppelinTime(GameStateManager& state);

// HeroSections.cpp: heroes, gear, the wallet and the rules.
void SaveHeroRoster(GameStateManager& state);
void LoadHeroRoster(GameStateManager& state);
void SaveInventory(GameStateManager& state);
void LoadInventory(GameStateManager& state);
void SaveWeapons(GameStateManager& state);
void LoadWeapons(GameStateManager& state);
void SaveTrinkets(GameStateManager& state);
void LoadTrinkets(GameStateManager& state);
void SaveRules(GameStateManager& state);
void LoadRules(GameStateManager& state);

// TutorialSections.cpp: the first-time flow, tutorials and goals.
void SaveFtue(GameStateManager& state);
void LoadFtue(GameStateManager& state);
void SaveGoals(GameStateManager& state);
void LoadGoals(GameStateManager& state);
void SaveTutorial(GameStateManager& state);
void LoadTutorial(GameStateManager& state);

// RewardSections.cpp: summons and chests.
void SaveSummonData(GameStateManager& state);
void LoadSummonData(GameStateManager& state);
void SaveLoginRewards(GameStateManager& state);
void LoadLoginRewards(GameStateManager& state);
void SaveDropHistory(GameStateManager& state);
void LoadDropHistory(GameStateManager& state);

// NewsSections.cpp.
void SaveNewsClaims(GameStateManager& state);
void LoadNewsClaims(GameStateManager& state);

// PowerupSections.cpp.
void SavePowerups(GameStateManager& state);
void LoadPowerups(GameStateManager& state);

// ShopSections.cpp: the shop and its offers.
void SaveDealsData(GameStateManager& state);
void LoadDealsData(GameStateManager& state);
void SaveShopData(GameStateManager& state);
void LoadShopData(GameStateManager& state);
void SaveMarketData(GameStateManager& state);
void LoadMarketData(GameStateManager& state);
void SaveSugarloafPacksData(GameStateManager& state);
void LoadSugarloafPacksData(GameStateManager& state);
void SaveBundles(GameStateManager& state);
void LoadBundles(GameStateManager& state);
void SaveInterstitialsData(GameStateManager& state);
void LoadInterstitialData(GameStateManager& state);
void SaveLastInterstitialShowTime(GameStateManager& state);
void LoadLastInterstitialShowTime(GameStateManager& state);

// TournamentSections.cpp
void SaveCrux(GameStateManager& state);
void LoadCrux(GameStateManager& state);

// LiveOpsSections.cpp: events and the towers.
void SaveEvents(GameStateManager& state);
void LoadEventsSave(GameStateManager& state);
void SaveWheelsData(GameStateManager& state);
void LoadWheelData(GameStateManager& state);
void SavePigeonDailyShines(GameStateManager& state);
void LoadPigeonDailyShines(GameStateManager& state);
void SaveTowersInfo(GameStateManager& state);
void LoadTowersInfo(GameStateManager& state);

// GuildSections.cpp: guild contests, donations and raids.
void SaveContestData(GameStateManager& state);
void LoadContestData(GameStateManager& state);
void SaveDonationsData(GameStateManager& state);
void LoadDonationsData(GameStateManager& state);
void SaveRaidData(GameStateManager& state);
void LoadRaidData(GameStateManager& state);

}  // namespace SaveSections
