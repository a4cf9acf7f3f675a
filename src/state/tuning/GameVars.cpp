#include "state/tuning/GameVars.h"

#include <fmt/format.h>

#include "core/tables/GameVariablesData.h"
#include "core/tables/TutorialTables.h"
#include "engine/scene/Engine.h"
#include "missions/model/MissionManager.h"

namespace GameVars {
namespace {

constexpr int kCinemaRewards = 6;

bool loadLeamplumVars = true;

void ForgetDefinitions() {
    loadLeamplumVars = true;
}

float Number(std::string_view key) {
    return GameVariablesData::Get().At(key);
}

int WholeNumber(std::string_view key) {
    return Math::TruncateToInt(Number(key));
}

template <class T>
void Define(LPCachedVar<T>& variable, std::string_view name, std::type_identity_t<T> defaultValue) {
    variable = LPCachedVar<T>::Define(name, std::move(defaultValue));
}

void ReadConstants() {
    baseTokensValue = Number("baseTokensValue");
    baseNuggetsValue = Number("baseNuggetsValue");
    weaponPowerMul = Number("weaponPowerMul");
    trinketPowerMul = Number("trinketPowerMul");
    heroPowerMul = Number("heroPowerMul");
    heroBaseHeal = Number("heroBaseHeal");
    missionConstPrestige = Number("missionConstPrestige");
    basePrestige = Number("basePrestige");
    roundingConst = Number("roundingConst");
    rareEqIndent = Number("rareEqIndent");
    epicEqIndent = Number("epicEqIndent");
    commonEqIndent = Number("commonEqIndent");
    bossPercent = WholeNumber("bossPercent");
    bossAtEveryXWaveFTUE = WholeNumber("bossAtEveryXWaveFTUE");
    startingOffsetPrestige = WholeNumber("startingOffsetPrestige");
    prestigeMissionEndMultiplier = WholeNumber("prestigeMissionEndMultiplier");
    tapBoostValuePercent = std::trunc(Number("tapBoostValuePercent"));
    tapBoostValueDuration = std::trunc(Number("tapBoostValueDuration"));
    raidBlokcadeMul = WholeNumber("raidBlockadeMul");
    minCriticalValue = Number("minCriticalValue");
}

void ChooseColors() {
    rarityColors = {{"1Common", Color::FromRgb(0x00b0ff)},
                    {"2Rare", Color::FromRgb(0xe905ff)},
                    {"3Epic", Color::FromRgb(0xffa300)}};
    ruleColors = {{"Advance", Color::FromRgb(0xfdfe22)}, {"Coin", Color::FromRgb(0xffa530)},
                  {"Hero", Color::FromRgb(0x6c5bd8)},    {"Shield", Color::FromRgb(0x44cfed)},
                  {"Target", Color::FromRgb(0xff3140)},  {"Weapon", Color::FromRgb(0xee40c8)},
                  {"Zombie", Color::FromRgb(0x8bcb69)}};
}

void DefineBattleVariables() {
    Define(droneFreq, "Drone.droneFreq", Number("droneFreq"));
    Define(droneTap, "Drone.droneTap", Number("droneTap"));
    Define(droneAdsFreqMin, "Drone.droneAdsFreqMin", Number("droneAdsFreqMin"));
    Define(droneAdsFreqMax, "Drone.droneAdsFreqMax", Number("droneAdsFreqMax"));
    Define(droneGoldMul, "Drone.droneGoldMul", Number("droneGoldMul"));
    Define(droneCurrencyPerInstance, "Drone.droneCurrencyPerInstance", Number("droneCurrencyPerInstance"));
    Define(droneShiniesPerInstance, "Drone.droneShiniesPerInstance", Number("droneShiniesPerInstance"));
    Define(durationSpeedPowerup, "Powerups.durationSpeedPowerup", Number("durationSpeedPowerup"));
    Define(durationAbilityCooldownPowerup, "Powerups.durationAbilityCooldownPowerup",
           Number("durationAbilityCooldownPowerup"));
    Define(durationGoldPowerup, "Powerups.durationGoldPowerup", Number("durationGoldPowerup"));
    Define(valueSpeedPowerup, "Powerups.valueSpeedPowerup", Number("valueSpeedPowerup"));
    Define(valueAbilityCooldownPowerup, "Powerups.valueAbilityCooldownPowerup", Number("valueAbilityCooldownPowerup"));
    Define(valueGoldPowerup, "Powerups.valueGoldPowerup", Number("valueGoldPowerup"));
    Define(enrageTimerStartGame, "Enrage.enrageTimerStartGame", Number("enrageTimerStartGame"));
    Define(enrageTimer, "Enrage.enrageTimer", Number("enrageTimer"));
    Define(enrageMultiplier, "Enrage.enrageMultiplier", Number("enrageMultiplier"));
    Define(enrageFrequency, "Enrage.enrageFrequency", Number("enrageFrequency"));
    Define(enrageTimerIncreaseMissionId, "Enrage.enrageTimerIncreaseMissionId", "Miss_PvE_05_Raleigh");
    Define(zombieMinDamageTutorial, "Enrage.minDamageTutorial", 0.5f);
    Define(zombieMinDamage, "Enrage.minDamage", 1);
    Define(zombieHardModeSpeedMultiplier, "HardMode.speedMultiplier", 1.2f);
    Define(enableSpecialZombiesSkins, "SpecialZombiesSkin.enableSpecialZombiesSkins", false);
    Define(specialZombiesSkinSwitch, "SpecialZombiesSkin.specialZombiesSkinSwitch", 0);
}

void DefineIdleVariables() {
    Define(_offlineProgressPace, "OfflineProgress.offlineProgressPace", Number("offlineProgressPace"));
    Define(_offlineZombiePacing, "OfflineProgress.offlineZombiePacing", Number("offlineZombiePacing"));
    Define(_offlineGoldMultiplier, "OfflineProgress.offlineGoldMultiplier", Number("offlineGoldMultiplier"));
    Define(_offlineMaxGoldMultiplier, "OfflineProgress.offlineMaxGoldMultiplier", Number("offlineMaxGoldMultiplier"));
    Define(_offlineGoldTimeStep, "OfflineProgress.offlineGoldTimeStep", Number("offlineGoldTimeStep"));
    Define(_offlineGoldDefault, "OfflineProgress.offlineGoldDefault", WholeNumber("offlineGoldDefault"));
    Define(_offlineTimeMaxHours, "OfflineProgress.offlineTimeMaxHours", Number("offlineTimeMaxHours"));
    Define(_offlineHeroHealthMul, "OfflineProgress.offlineHeroHealthMul", Number("offlineHeroHealthMul"));
    Define(zeppelinPreventAdsPeriodMinutes, "Zeppelin.PreventAdsPeriodMinutes",
           WholeNumber("zeppelinPreventAdsPeriodMinutes"));
    Define(zeppelinMaxAdSpeedupMinutes, "Zeppelin.MaxAdSpeedupMinutes", WholeNumber("zeppelinMaxAdSpeedupMinutes"));
    Define(zeppelinAdSpeedupValueMinutes, "Zeppelin.AdSpeedupValueMinutes",
           WholeNumber("zeppelinAdSpeedupValueMinutes"));
}

void DefineEconomyVariables() {
    Define(unlockRuleMissionId, "Rules.unlockRuleMissionId", "Miss_PvE_04_Richmond");
    Define(maxBundlesActive, "Bundles.Settings.maxBundlesActive", maxBundlesActiveDefault);
    Define(marketRefreshCost, "Shop.marketRefreshCost", 300);
    Define(marketShopHasAds, "Shop.marketShopHasAds", false);
    Define(birdShopHasAds, "Shop.birdShopHasAds", false);
    Define(maxWeaponsAndTrinkets, "Limitations.maxWeaponsAndTrinkets", 500);
    Define(heroCooldownAdRaidHours, "Raids.heroCooldownAdRaidHours", 2);
    Define(heroCooldownSugarloafsCostRatio, "Raids.heroCooldownSugarloafsCostRatio", 0.5f);
    Define(dailyShiniesLimit, "DailyLimit.DailyLimitPigeonShinies", WholeNumber("daily_shinies_limit"));
    Define(convertCommonToDogTags, "Convert.ConvertCommonShardsToDogTags", WholeNumber("dogtags_conversion_00_common"));
    Define(convertRareToDogTags, "Convert.ConvertRareShardsToDogTags", WholeNumber("dogtags_conversion_01_rare"));
    Define(convertEpicToDogTags, "Convert.ConvertEpicShardsToDogTags", WholeNumber("dogtags_conversion_02_epic"));
    Define(offerwallEnabled, "AdsMonetization.offerwallEnabled", true);
    Define(offerwallUnlockMission, "AdsMonetization.offerwallUnlockMission", "Miss_PvE_06_Jacksonville");
    Define(sevenDaysRewardsSwitch, "sevenDaysRewardsSwitch", 0);
}

void DefineExperimentVariables() {
    Define(heroForSummonTutorial, "ABTests.heroForSummonTutorial", "H_003_Topeka");
    Define(enableCashInTutorial, "ABTests.enableCashInTutorial", false);
    Define(enableTappingFTUETask, "ABTests.enableTappingFTUETask", false);
    Define(eventsTestCategory, "ABTests.eventsTestCategory", 1);
    Define(marketTestCategory, "ABTests.marketTestCategory", 1);
    Define(allShreveprtEventsActive, "ABTests.allShreveprtEventsActive", true);
    Define(earlyGuidanceOfflineTutorial, "ABTests.earlyGuidanceOfflineTutorial", true);
    Define(switchEventsUnlockWithMonthlyQuest, "ABTests.switchEventsUnlockWithMonthlyQuest", false);
    Define(bundlesTestCategory, "ABTests.bundlesTestCategory", 1);
    Define(dealsTestCategory, "ABTests.dealsTestCategory", 1);
    Define(leanplumLTVValue, "Targeting.lifetimeValueUSD", 0);
}

void DefineServiceVariables() {
    Define(cloudSaveCooldown, "GameSettings.cloudSaveCooldown", defaultCloudSaveCd);
    Define(killGuilds, "kill_guilds", false);
    Define(rateGameMissionId, "RateGame.rateGameMissionId", "Miss_PvE_03_NewYork");
    Define(rateGameMissionLevel, "RateGame.rateGameMissionLevel", 7);
    Define(minAppVersionSupported, "GameSettings.minAppVersion", "3.6.0");
    Define(rateUsPromptGiveRewards, "RateGame.rateUsPromptGiveRewards", true);
    Define(maxMinimizeTimeBeforeRestart, "GameSettings.maxMinimizeTimeBeforeRestart", 10);
    Define(enableVerboseLoggingForBugsnag, "Debugging.enableVerboseLoggingForBugsnag", false);
    // The first holds for every device, and nothing reads the second.
    Define(cloudSaveGracePeriodSameDeviceSeconds, "CloudSave.cloudSaveGracePeriodSameDeviceSeconds", 120);
    Define(cloudSaveGracePeriodDifferentDeviceSeconds, "CloudSave.cloudSaveGracePeriodDifferentDeviceSeconds", 21600);
    Define(showCloudLoginReminderPopup, "CloudSave.showCloudLoginReminder", false);
    Define(trackingPopupMaxShows, "TrackingPopup.trackingPopupMaxShows", 5);
    Define(trackingPopupDaysBetweenShows, "TrackingPopup.trackingPopupDaysBetweenShows", 0.0001f);
}

void DefineTournamentVariables() {
    Define(crux_time_initial, "Crux.crux_time", Number("crux_time"));
    Define(crux_time_increment, "Crux.crux_time_increment", Number("crux_time_increment"));
    Define(crux_speed_initial, "Crux.crux_speed", Number("crux_speed"));
    Define(crux_speed_increment, "Crux.crux_speed_increment", Number("crux_speed_increment"));
    Define(crux_level_initial, "Crux.crux_level", Number("crux_level"));
    Define(crux_level_increment, "Crux.crux_level_increment", Number("crux_level_increment"));
    Define(crux_hero_multiplier_increment, "Crux.crux_hero_mult_increment", Number("crux_hero_mult_increment"));
    Define(crux_weapon_multiplier_increment, "Crux.crux_weapon_mult_increment", Number("crux_weapon_mult_increment"));
    Define(crux_killtype_multiplier_increment, "Crux.crux_kill_mult_increment", Number("crux_kill_mult_increment"));
    Define(cruxTicketPrice, "Crux.crux_price_of_ticket", WholeNumber("crux_price_of_ticket"));
    Define(crux_gbulet_drop_min, "Crux.crux_gbulet_drop_min", WholeNumber("crux_gbulet_drop_min"));
    Define(crux_gbulet_drop_max, "Crux.crux_gbulet_drop_max", WholeNumber("crux_gbulet_drop_max"));
    Define(crux_knucle_drop_min, "Crux.crux_knucle_drop_min", WholeNumber("crux_knucle_drop_min"));
    Define(crux_knucle_drop_max, "Crux.crux_knucle_drop_max", WholeNumber("crux_knucle_drop_max"));
    Define(crux_enable_state, "Crux.crux_enable_state", WholeNumber("crux_enable_state"));
}

void InitCinemaOverrides() {
    Define(cinemaOverrideActive, "CinemaOverride.overrideActive", false);
    cinemaValueOverrides.clear();
    cinemaRewardTypeOverrides.clear();
    for (int n = 1; n <= kCinemaRewards; ++n) {
        const bool last = n == kCinemaRewards;
        Define(cinemaValueOverrides.emplace_back(), fmt::format("CinemaOverride.value_{}", n), last ? 1 : 5);
        Define(cinemaRewardTypeOverrides.emplace_back(), fmt::format("CinemaOverride.type_{}", n),
               last ? "Item_012_Sim" : "Item_038_Cake");
    }
}

void InitTutorialSwitches() {
    tutorialSwitches.clear();
    for (const TutorialStateEntry& row : TutorialStateData::Get().list) {
        Define(tutorialSwitches[row.Tutorial_Name], "Tutorials." + ToText(row.Tutorial_Name), true);
    }
}

// Whether the mission that ends the gentle start is behind the player; nothing when there is no such mission.
std::optional<bool> IsPastEarlyGame() {
    if (!MissionManager::exists()) return std::nullopt;
    const auto* mission = MissionManager::instance()->missions.Find(enrageTimerIncreaseMissionId.Value());
    if (!mission) return std::nullopt;
    return (*mission)->finished() || (*mission)->prestigeCount() > 1;
}

}  // namespace

ON_ENGINE_RESET(ForgetDefinitions)

void LoadGameVariables() {
    ReadConstants();
    ChooseColors();
    if (!std::exchange(loadLeamplumVars, false)) return;
    DefineBattleVariables();
    DefineIdleVariables();
    DefineEconomyVariables();
    DefineExperimentVariables();
    DefineServiceVariables();
    DefineTournamentVariables();
    InitCinemaOverrides();
    InitTutorialSwitches();
}

bool IsTutorialEnabled(TutorialName tutorialName) {
    const LPCachedVar<bool>* tutorialSwitch = tutorialSwitches.Find(tutorialName);
    return !tutorialSwitch || tutorialSwitch->Value();
}

float GetEnrageTimer() {
    return IsPastEarlyGame().value_or(true) ? enrageTimer : enrageTimerStartGame;
}

float GetZombieMinimumDamagePercent() {
    return (IsPastEarlyGame().value_or(false) ? zombieMinDamageTutorial : zombieMinDamage).Value() / 100;
}

}  // namespace GameVars
