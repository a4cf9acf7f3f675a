#include "state/save/GameStateManager.h"

#include "battle/driver/LevelManager.h"
#include "core/events/GlobalCallbacks.h"
#include "core/locale/Locale.h"
#include "core/time/TimerUtility.h"
#include "engine/codec/Crypto.h"
#include "engine/platform/Platform.h"
#include "heroes/roster/HeroesManager.h"
#include "heroes/wallet/InventoryManager.h"
#include "liveops/towers/TowersManager.h"
#include "missions/mines/MiningManager.h"
#include "missions/model/MissionManager.h"
#include "online/cloud/CloudBackup.h"
#include "online/cloud/CloudManagerRunner.h"
#include "online/session/OnlineManager.h"
#include "rewards/summons/SummonManager.h"
#include "shop/bundles/BundlesManager.h"
#include "shop/purchases/IAPManager.h"
#include "state/sections/SaveSections.h"
#include "state/startup/GameLoadingManager.h"
#include "telemetry/analytics/AnalyticsManager.h"
#include "telemetry/crash/CrashlyticsManager.h"
#include "tutorial/FTUEManager.h"
#include "ui/popups/PopupReferences.h"

namespace {

using CommonUtils::VersionCompareResult;

constexpr int kSecretLength = 20;

std::unique_ptr<GameStateManager> activeInstance;

void DropActiveStateManager() {
    activeInstance.reset();
}

// While the managers are made or purged, a save would lack a part of the game.
bool EverySavedManagerExists() {
    return MissionManager::exists() && MiningManager::exists() && LevelManager::exists() && HeroesManager::exists() &&
           InventoryManager::exists() && OnlineManager::exists() && IAPManager::exists() &&
           GameLoadingManager::exists() && FTUEManager::exists() && BundlesManager::exists() &&
           AnalyticsManager::exists() && SummonManager::exists() && CloudManagerRunner::exists() &&
           TowersManager::exists();
}

}  // namespace

ON_ENGINE_RESET(DropActiveStateManager)

GameStateManager* GameStateManager::Instance() {
    if (!activeInstance) activeInstance = std::make_unique<GameStateManager>();
    return activeInstance.get();
}

void GameStateManager::SetActiveInstance(std::unique_ptr<GameStateManager> manager) {
    auto& loggedInElsewhere = GlobalCallbacks::OnAnotherDeviceLoggedIn;
    if (activeInstance)
        loggedInElsewhere.Unregister(activeInstance.get(), &GameStateManager::OnLoggedInFromDifferentDeviceCB);
    activeInstance = std::move(manager);
    loggedInElsewhere.Register(activeInstance.get(), &GameStateManager::OnLoggedInFromDifferentDeviceCB);
}

void GameStateManager::LoadWithPath(std::string_view baseName) {
    saveRoller.emplace(baseName);
    gameData = nullptr;
    LoadSaveFileToMemory();
    keptDamagedSlots_ = gameData.IsNull() && saveRoller->KeepDamagedSlots();
}

void GameStateManager::LoadSaveFileToMemory() {
    if (gameData.IsNull() && saveRoller) gameData = saveRoller->Load();
}

void GameStateManager::LoadCriticalDataFromFile() {
    LoadSaveFileToMemory();
    try {
        LoadSaveVersion();
        LoadConflictDataInternal();
        LoadPlayerIdAndInitializeOnline();
        criticalDataLoaded = true;
    } catch (const CodecError& error) {
        loadFailure = error.what();
    }
}

void GameStateManager::LoadSaveVersion() {
    const bool needsNewerApp = CommonUtils::CompareVersions(LoadObject("min_version", ""), Platform::kAppVersion) ==
                               VersionCompareResult::Newer;
    saveCompatibilityStatus_ = needsNewerApp ? SaveCompatibility::Incompatible : SaveCompatibility::Compatible;
    saveFileVersion_ = LoadObject("version", "");
    saveVersionStatus = CommonUtils::CompareVersions(saveFileVersion_, Platform::kAppVersion);
}

void GameStateManager::LoadPlayerIdAndInitializeOnline() {
    std::string playerId = LoadObject("playerID", "");
    std::string secret = LoadObject("lastSeen", "");
    timePlayed = LoadObject<int64_t>("timePlayed", 0);
    if (playerId.empty() || secret.empty()) secret = CommonUtils::GetRandomString(kSecretLength);
    if (playerId.empty()) playerId = Crypto::NewGuid();
    OnlineManager::instance()->Initialize(playerId, secret);
}

void GameStateManager::LoadConflictDataInternal() {
    lastSaveTs = LoadObject<int64_t>("saveTs", -1);
    if (const auto lineage = LoadType<SaveLineage>(CloudBackup::kLineageKey))
        CloudManagerRunner::instance()->backup().GoOnFrom(*lineage);
}

GameStateManager::LoadResult GameStateManager::LoadFromFile() {
    LoadSaveFileToMemory();
    loadingInProgress = true;
    try {
        if (loadFailure.empty()) LoadGameState();
    } catch (const std::exception& error) {
        // With no file to blame, the fault is the game's own.
        if (firstLaunch_) throw;
        loadFailure = error.what();
    }
    if (loadFailure.empty()) return LoadResult::Loaded;
    // A newer app may write what this one cannot read. Falling back would lead to writing over it.
    if (saveCompatibilityStatus_ == SaveCompatibility::Incompatible) return LoadResult::NeedsNewerApp;
    return GiveUpOnSlot();
}

void GameStateManager::LoadGameState() {
    CloudManagerRunner::BugsnagSetContext("GameStateManager.LoadGameState");
    firstLaunch_ = gameData.IsNull();
    SaveSections::LoadGameState(*this);
    loadingInProgress = false;
    gameData = nullptr;
    CloudManagerRunner::BugsnagSetContext("GameStateManager.LoadGameState (finished)");
}

GameStateManager::LoadResult GameStateManager::GiveUpOnSlot() {
    CrashlyticsManager::LogCustom(fmt::format("GameStateManager: The save cannot be read : {}", loadFailure));
    saveRoller->RejectLoadedSlot();
    return saveRoller->Load().IsNull() ? LoadResult::Unreadable : LoadResult::RestartWithOlderSlot;
}

bool GameStateManager::IsSaveOlderThan(std::string_view version) const {
    return CommonUtils::CompareVersions(saveFileVersion_, version) == VersionCompareResult::Older;
}

bool GameStateManager::NeedsMigrationTo(std::string_view version) const {
    return !firstLaunch_ && (saveFileVersion_.empty() || IsSaveOlderThan(version));
}

void GameStateManager::StartSaveRoutine(Component& runner) {
    if (saveRunner) return;
    saveRunner = &runner;
    runner.StartRoutine(SavePoll(this));
}

Routine GameStateManager::SavePoll(Ref<GameStateManager> manager) {
    while (manager) {
        manager->ForceSaveSynchronously();
        co_await RealSeconds(localSaveCooldown);
        if (manager) manager->timePlayed += localSaveCooldown;
    }
}

void GameStateManager::SaveThisFrame() {
    RequestSave();
    if (saveRunner && !saveAtEndOfFrame) saveAtEndOfFrame = saveRunner->StartRoutine(SaveAtEndOfFrame(this));
}

Routine GameStateManager::SaveAtEndOfFrame(Ref<GameStateManager> manager) {
    co_await EndOfFrame();
    if (manager) manager->ForceSaveSynchronously();
}

void GameStateManager::RequestSave(bool resetCloudTimer) {
    ++saveCounter_;
    uploadsAtOnce |= resetCloudTimer;
}

bool GameStateManager::ForceSaveSynchronously() {
    bool written = false;
    if (CanSave()) Errors::Guard("GameStateManager", [&] { written = WriteSave(); });
    if (toTellOnceSaved.empty() || saveCounter_ > 0 || anotherDeviceLoggedIn) return written;
    // The cloud's save would take the goods with the local one, and whoever was told would not send them again.
    if (CloudManagerRunner::instance()->IsCloudSaveUnsettled()) return written;
    for (const Callback& tell : std::exchange(toTellOnceSaved, {})) Errors::Guard("GameStateManager", tell);
    return written;
}

void GameStateManager::TellOnceSaved(Callback tell) {
    toTellOnceSaved.push_back(std::move(tell));
    // This saves nothing then, and only tells.
    if (saveCounter_ == 0) ForceSaveSynchronously();
}

void GameStateManager::ClearAllSaves() {
    if (saveRoller) saveRoller->ClearAllSaves();
}

void GameStateManager::ReplaceAllSaves(Value save) {
    saveRoller.value().ReplaceAllSaves(std::move(save));
    saveRoller.reset();
}

bool GameStateManager::CanSave() const {
    return saveCounter_ > 0 && saveRoller && !anotherDeviceLoggedIn && !loadingInProgress &&
           saveCompatibilityStatus_ == SaveCompatibility::Compatible && EverySavedManagerExists();
}

bool GameStateManager::WriteSave() {
    // If the game is killed, the squad fights on by itself from here.
    HeroesManager::instance()->SaveHeroData();
    MissionManager::instance()->SaveMissionClosedTime();
    gameData = Value::Map();
    SaveSections::SaveGameState(*this);
    std::string bytes = saveRoller->PackAsNewest(gameData);
    const bool wasFailing = isSaveFailing();
    const bool written = saveRoller->Save(bytes).has_value();
    if (written) saveCounter_ = 0;
    // The game can go on, and its next poll may succeed, so the player hears of it once.
    if (!written && !wasFailing) {
        PrintError("gravewild: the game cannot be saved: " + saveRoller->failure());
        ExplainFailingSaves();
    }
    CloudManagerRunner::instance()->backup().Take(std::move(bytes), std::exchange(uploadsAtOnce, false));
    return written;
}

void GameStateManager::ExplainFailingSaves() const {
    if (!PopupReferences::exists()) return;
    PopupReferences::instance()->ShowInfoPopup(
        Locale::GetString("String_save_failing_title"),
        Locale::GetString("String_save_failing_descr", Platform::dataFolder().string()));
}

void GameStateManager::SavePlayerId() {
    if (OnlineManager::instance()->IsCurrentTimeValid()) lastSaveTs = TimerUtility::CurrentTs();
    SaveObject(lastSaveTs, "saveTs");
    SaveObject(OnlineManager::PlayerId(), "playerID");
    SaveObject(OnlineManager::PlayerSecret(), "lastSeen");
    SaveObject(timePlayed, "timePlayed");
    SaveType(CloudManagerRunner::instance()->backup().BeginSave(), CloudBackup::kLineageKey);
}
