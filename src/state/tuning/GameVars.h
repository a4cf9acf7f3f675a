#pragma once

#include "core/enums/TutorialEnums.h"
#include "engine/base/Color.h"
#include "engine/base/OrderedMap.h"
#include "state/tuning/LPCachedVar.h"

// The game's tuning values. The plain ones come from the game-variables table. The cached variables take their default
// from it or from here, and the server may override them for each player. All keep their values across a restart.
namespace GameVars {

inline constexpr int defaultCloudSaveCd = 60;
inline constexpr int maxBundlesActiveDefault = 3;
inline constexpr int CruxMaxUpgrade = 8;

// Reads the table, and defines the variables the first time. Call it once the saved flags are known.
void LoadGameVariables();

// A tutorial without a switch is enabled.
bool IsTutorialEnabled(TutorialName tutorialName);
// Seconds until a wave enrages; longer while the player is new.
float GetEnrageTimer();
// The least that a zombie's hit takes, as a fraction of the hero's health.
float GetZombieMinimumDamagePercent();

inline float baseTokensValue = 0;
inline float baseNuggetsValue = 0;
inline float weaponPowerMul = 0;
inline float trinketPowerMul = 0;
inline float heroPowerMul = 0;
inline float heroBaseHeal = 0;
inline float missionConstPrestige = 0;
inline float basePrestige = 0;
inline float roundingConst = 0;
inline float rareEqIndent = 0;
inline float epicEqIndent = 0;
inline float commonEqIndent = 0;
inline int bossPercent = 0;
inline int bossAtEveryXWaveFTUE = 0;
inline int startingOffsetPrestige = 0;
inline int prestigeMissionEndMultiplier = 0;
inline float tapBoostValuePercent = 0;
inline float tapBoostValueDuration = 0;
inline int raidBlokcadeMul = 0;
inline float minCriticalValue = 0;

inline OrderedMap<std::string, Color> rarityColors;
inline OrderedMap<std::string, Color> ruleColors;

inline LPCachedVar<float> droneFreq;
inline LPCachedVar<float> droneTap;
inline LPCachedVar<float> droneAdsFreqMin;
inline LPCachedVar<float> droneAdsFreqMax;
inline LPCachedVar<float> droneGoldMul;
inline LPCachedVar<float> droneCurrencyPerInstance;
inline LPCachedVar<float> droneShiniesPerInstance;
inline LPCachedVar<float> durationSpeedPowerup;
inline LPCachedVar<float> durationAbilityCooldownPowerup;
inline LPCachedVar<float> durationGoldPowerup;
inline LPCachedVar<float> valueSpeedPowerup;
inline LPCachedVar<float> valueAbilityCooldownPowerup;
inline LPCachedVar<float> valueGoldPowerup;
inline LPCachedVar<float> enrageTimerStartGame;
inline LPCachedVar<float> enrageTimer;
inline LPCachedVar<float> enrageMultiplier;
inline LPCachedVar<float> enrageFrequency;
inline LPCachedVar<std::string> enrageTimerIncreaseMissionId;
inline LPCachedVar<float> zombieMinDamageTutorial;
inline LPCachedVar<float> zombieMinDamage;
inline LPCachedVar<float> zombieHardModeSpeedMultiplier;
inline LPCachedVar<bool> enableSpecialZombiesSkins;
inline LPCachedVar<int> specialZombiesSkinSwitch;

inline LPCachedVar<float> _offlineProgressPace;
inline LPCachedVar<float> _offlineZombiePacing;
inline LPCachedVar<float> _offlineGoldMultiplier;
inline LPCachedVar<float> _offlineMaxGoldMultiplier;
inline LPCachedVar<float> _offlineGoldTimeStep;
inline LPCachedVar<int> _offlineGoldDefault;
inline LPCachedVar<float> _offlineTimeMaxHours;
inline LPCachedVar<float> _offlineHeroHealthMul;
inline LPCachedVar<int> zeppelinPreventAdsPeriodMinutes;
inline LPCachedVar<int> zeppelinMaxAdSpeedupMinutes;
inline LPCachedVar<int> zeppelinAdSpeedupValueMinutes;

inline LPCachedVar<std::string> unlockRuleMissionId;
inline LPCachedVar<int> maxBundlesActive;
inline LPCachedVar<int> marketRefreshCost;
inline LPCachedVar<bool> marketShopHasAds;
inline LPCachedVar<bool> birdShopHasAds;
inline LPCachedVar<int> maxWeaponsAndTrinkets;
inline LPCachedVar<float> heroCooldownAdRaidHours;
inline LPCachedVar<float> heroCooldownSugarloafsCostRatio;
inline LPCachedVar<int> dailyShiniesLimit;
inline LPCachedVar<int> convertCommonToDogTags;
inline LPCachedVar<int> convertRareToDogTags;
inline LPCachedVar<int> convertEpicToDogTags;
inline LPCachedVar<bool> offerwallEnabled;
inline LPCachedVar<std::string> offerwallUnlockMission;
inline LPCachedVar<int> sevenDaysRewardsSwitch;

inline LPCachedVar<std::string> heroForSummonTutorial;
inline LPCachedVar<bool> enableCashInTutorial;
inline LPCachedVar<bool> enableTappingFTUETask;
inline LPCachedVar<int> eventsTestCategory;
inline LPCachedVar<int> marketTestCategory;
inline LPCachedVar<bool> allShreveprtEventsActive;
inline LPCachedVar<bool> earlyGuidanceOfflineTutorial;
inline LPCachedVar<bool> switchEventsUnlockWithMonthlyQuest;
inline LPCachedVar<int> bundlesTestCategory;
inline LPCachedVar<int> dealsTestCategory;
inline LPCachedVar<float> leanplumLTVValue;

inline LPCachedVar<int> cloudSaveCooldown;
inline LPCachedVar<bool> killGuilds;
inline LPCachedVar<std::string> rateGameMissionId;
inline LPCachedVar<int> rateGameMissionLevel;
inline LPCachedVar<std::string> minAppVersionSupported;
inline LPCachedVar<bool> rateUsPromptGiveRewards;
inline LPCachedVar<float> maxMinimizeTimeBeforeRestart;
inline LPCachedVar<bool> enableVerboseLoggingForBugsnag;
inline LPCachedVar<int> cloudSaveGracePeriodSameDeviceSeconds;
inline LPCachedVar<int> cloudSaveGracePeriodDifferentDeviceSeconds;
inline LPCachedVar<bool> showCloudLoginReminderPopup;
inline LPCachedVar<int> trackingPopupMaxShows;
inline LPCachedVar<float> trackingPopupDaysBetweenShows;

inline LPCachedVar<float> crux_time_initial;
inline LPCachedVar<float> crux_time_increment;
inline LPCachedVar<float> crux_speed_initial;
inline LPCachedVar<float> crux_speed_increment;
inline LPCachedVar<float> crux_level_initial;
inline LPCachedVar<float> crux_level_increment;
inline LPCachedVar<float> crux_hero_multiplier_increment;
inline LPCachedVar<float> crux_weapon_multiplier_increment;
inline LPCachedVar<float> crux_killtype_multiplier_increment;
inline LPCachedVar<int> cruxTicketPrice;
inline LPCachedVar<int> crux_gbulet_drop_min;
inline LPCachedVar<int> crux_gbulet_drop_max;
inline LPCachedVar<int> crux_knucle_drop_min;
inline LPCachedVar<int> crux_knucle_drop_max;
inline LPCachedVar<int> crux_enable_state;

inline LPCachedVar<bool> cinemaOverrideActive;
inline List<LPCachedVar<std::string>> cinemaRewardTypeOverrides;
inline List<LPCachedVar<float>> cinemaValueOverrides;
inline OrderedMap<TutorialName, LPCachedVar<bool>> tutorialSwitches;

inline float offlineProgressPace() {
    return _offlineProgressPace;
}
inline float offlineZombiePacing() {
    return _offlineZombiePacing;
}
inline float offlineGoldMultiplier() {
    return _offlineGoldMultiplier;
}
inline float offlineMaxGoldMultiplier() {
    return _offlineMaxGoldMultiplier;
}
inline float offlineGoldTimeStep() {
    return _offlineGoldTimeStep;
}
inline int offlineGoldDefault() {
    return _offlineGoldDefault;
}
inline float offlineTimeMaxHours() {
    return _offlineTimeMaxHours;
}
inline float offlineHeroHealthMul() {
    return _offlineHeroHealthMul;
}
inline float CruxGameDuration_Initial() {
    return crux_time_initial;
}
inline float CruxGameDuration_Increment() {
    return crux_time_increment;
}
inline float CruxGameSpeed_Initial() {
    return crux_speed_initial;
}
inline float CruxGameSpeed_Increment() {
    return crux_speed_increment;
}
inline float CruxHeroLevel_Initial() {
    return crux_level_initial;
}
inline float CruxHeroLevel_Increment() {
    return crux_level_increment;
}
inline float CruxHeroScore_MultiplierIncrement() {
    return crux_hero_multiplier_increment;
}
inline float CruxWeaponScore_MultiplierIncrement() {
    return crux_weapon_multiplier_increment;
}
inline float CruxKillTypeScore_MultiplierIncrement() {
    return crux_killtype_multiplier_increment;
}
inline int CruxTicketPrice() {
    return cruxTicketPrice;
}
inline int Crux_gbulet_drop_min() {
    return crux_gbulet_drop_min;
}
inline int Crux_gbulet_drop_max() {
    return crux_gbulet_drop_max;
}
inline int Crux_knucle_drop_min() {
    return crux_knucle_drop_min;
}
inline int Crux_knucle_drop_max() {
    return crux_knucle_drop_max;
}
inline bool Crux_enable_state() {
    return crux_enable_state.Value() != 0;
}

}  // namespace GameVars
