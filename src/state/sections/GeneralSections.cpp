#include "core/locale/Locale.h"
#include "engine/platform/Platform.h"
#include "state/save/GameStateManager.h"
#include "state/sections/SaveSections.h"
#include "state/startup/GameLoadingManager.h"
#include "telemetry/analytics/AnalyticsManager.h"

namespace SaveSections {

namespace {

// The oldest app that can read what this one writes.
constexpr std::string_view kOldestReaderVersion = "2.0.0";

void SavePnSettings(GameStateManager& state, const NotificationSettings& settings) {
    state.SaveObject(settings.userPolicyAccepted, "pnPolicy");
    state.SaveObject(settings.expecitionsOn, "pnExpeditions");
    state.SaveObject(settings.freeRewardsOn, "pnFree");
    state.SaveObject(settings.progressionOn, "pnProgress");
    state.SaveObject(settings.missionsOn, "pnMissions");
    state.SaveObject(settings.zeppelinOn, "pnZeppelin");
    state.SaveObject(settings.nuggetGeneratorOn, "pnRules");
}

NotificationSettings LoadPnSettings(const GameStateManager& state) {
    // Old saves have this one switch for every kind.
    const bool progress = state.LoadObject("pnProgress", false);
    return {.userPolicyAccepted = state.LoadObject("pnPolicy", false),
            .expecitionsOn = state.LoadObject("pnExpeditions", progress),
            .progressionOn = progress,
            .missionsOn = state.LoadObject("pnMissions", progress),
            .zeppelinOn = state.LoadObject("pnZeppelin", progress),
            .freeRewardsOn = state.LoadObject("pnFree", progress),
            .nuggetGeneratorOn = state.LoadObject("pnRules", progress)};
}

}  // namespace

void SavePlayerId(GameStateManager& state) {
    state.SavePlayerId();
}

void SaveGameVersion(GameStateManager& state) {
    state.SaveObject(Platform::kAppVersion, "version");
    state.SaveObject(kOldestReaderVersion, "min_version");
}

void SaveGameSettings(GameStateManager& state) {
    const GameLoadingManager& profile = *GameLoadingManager::instance();
    state.SaveObject(profile.musicOn, "musicOn");
    state.SaveObject(profile.soundOn, "soundOn");
    state.SaveObject(profile.batterySaver, "batterySaver");
    SavePnSettings(state, profile.notificationSettings);
    state.SaveObject(Locale::GetCurrentLocale(), "language");
    state.SaveObject(profile.username, "username");
    state.SaveObject(profile.avatar, "avatar");
    state.SaveObject(profile.LegalPass_v0, "LegalPass0");
    state.SaveObject(profile.ftueHeroesInitialized, "ftueHeroesInitialized");
    state.SaveObject(profile.validatedPurchases, "validIap");
    state.SaveObject(profile.failedPurchases, "failedIap");
    state.SaveObject(profile.addedPurchases, "addedIap");
}

void LoadGameSettings(GameStateManager& state) {
    GameLoadingManager& profile = *GameLoadingManager::instance();
    profile.musicOn = state.LoadObject("musicOn", true);
    profile.soundOn = state.LoadObject("soundOn", true);
    profile.batterySaver = state.LoadObject("batterySaver", true);
    profile.notificationSettings = LoadPnSettings(state);
    Locale::SetLocale(state.LoadObject("language", Locale::DetectLocale()));
    profile.username = state.LoadObject("username", "Survivor");
    profile.avatar = state.LoadObject("avatar", "H_018_Billings");
    profile.LegalPass_v0 = state.LoadObject("LegalPass0", false);
    profile.ftueHeroesInitialized = state.LoadObject("ftueHeroesInitialized", false);
    profile.validatedPurchases = state.LoadObject("validIap", 0);
    profile.failedPurchases = state.LoadObject("failedIap", 0);
    profile.addedPurchases = state.LoadObject("addedIap", 0);
}

void SaveAdditional(GameStateManager& state) {
    GameLoadingManager& profile = *GameLoadingManager::instance();
    profile.timeSaveObject.WatchOffset();
    state.SaveType(profile.timeSaveObject, "time");
    state.SaveObject(profile.generalFlags, "flags");
}

void LoadAdditional(GameStateManager& state) {
    GameLoadingManager& profile = *GameLoadingManager::instance();
    const auto time = state.LoadType<TimerUtilitySaveObject>("time");
    profile.timeSaveObject = time ? *time : TimerUtilitySaveObject();
    profile.generalFlags = state.LoadObject("flags", 0);
}

void SaveCrashOnOldSaves(GameStateManager& state) {
    for (const HackToCrashOldSaves& pair : GameLoadingManager::instance()->crashOldSaves)
        state.SaveObject(pair.Value, pair.Key);
}

// Apps from before the version gate fail on this pair, rather than write over a save that they do not understand.
void LoadCrashOnOldSaves(GameStateManager&) {
    GameLoadingManager::instance()->crashOldSaves.push_back({"H_001_SpokaneskillLevels", "1null"});
}

void SaveServerFlags(GameStateManager& state) {
    state.SaveType(GameLoadingManager::instance()->serverFlags, "serverFlags");
}

void LoadServerFlags(GameStateManager& state) {
    const auto flags = state.LoadType<FlagVariableSave>("serverFlags");
    GameLoadingManager::instance()->serverFlags = flags ? *flags : FlagVariableSave();
}

void SaveRateGameData(GameStateManager& state) {
    state.SaveObject(AnalyticsManager::instance()->rateGamePromptShown, "rateGamePromptShown");
}

void LoadRateGameData(GameStateManager& state) {
    AnalyticsManager::instance()->rateGamePromptShown =
        state.LoadObject("rateGamePromptShown", false) || state.NeedsMigrationTo("0.4.1");
}

void SaveTrackingData(GameStateManager& state) {
    const AnalyticsManager& analytics = *AnalyticsManager::instance();
    state.SaveObject(analytics.trackingPopupAccepted, "trackingPopupAccepted");
    state.SaveObject(analytics.trackingPopupShownNbTimes, "trackingPopupShownNbTimes");
    state.SaveObject(analytics.trackingPopupLastShown, "trackingPopupLastShown");
}

void LoadTrackingData(GameStateManager& state) {
    AnalyticsManager& analytics = *AnalyticsManager::instance();
    analytics.trackingPopupAccepted = state.LoadObject("trackingPopupAccepted", false);
    analytics.trackingPopupShownNbTimes = state.LoadObject("trackingPopupShownNbTimes", 0);
    analytics.trackingPopupLastShown = state.LoadObject("trackingPopupLastShown", DateTime::Min());
}

void SaveCinemaData(GameStateManager& state) {
    state.SaveObject(GameLoadingManager::instance()->currentCinemaIndex, "currentCinemaIndex");
}

void LoadCinemaData(GameStateManager& state) {
    GameLoadingManager::instance()->currentCinemaIndex = state.LoadObject("currentCinemaIndex", 0);
}

void SaveAdsCounter(GameStateManager& state) {
    state.SaveObject(GameLoadingManager::instance()->totalAdsWatched, "totalAdsWatched");
}

void LoadAdsCounter(GameStateManager& state) {
    GameLoadingManager::instance()->totalAdsWatched = state.LoadObject("totalAdsWatched", 0);
}

void SaveRateUsFlag(GameStateManager& state) {
    state.SaveObject(GameLoadingManager::instance()->userHasRatedTheGameFlag, "ruf");
}

void LoadRateUsFlag(GameStateManager& state) {
    GameLoadingManager::instance()->userHasRatedTheGameFlag = state.LoadObject("ruf", false);
}

void SaveLastSeenInGuildChat(GameStateManager& state) {
    state.SaveObject(state.lastSeenInChatTs, "lastSeenInChatTs");
}

void LoadLastSeenInGuildChat(GameStateManager& state) {
    state.lastSeenInChatTs = state.LoadObject<int64_t>("lastSeenInChatTs", 0);
}

void SaveLastCRUXInstanceId(GameStateManager& state) {
    state.SaveObject(state.lastCRUXInstanceId, "lastCRUXInstanceId");
}

void LoadLastCRUXInstanceId(GameStateManager& state) {
    state.lastCRUXInstanceId = state.LoadObject<int64_t>("lastCRUXInstanceId", 0);
}

}  // namespace SaveSections
