/*
 * Runs start-up from the loading screen to play as one chain of coroutines, with LoadGame as its
 * spine. Sheets come first, then heroes and the catalog, then the save, and after it legal
 * consent, the wait for the messaging service and the version check; EnterGame finally shows the
 * game scene, which has been loading meanwhile. An unusable save or an outdated app ends the chain
 * with a popup or a restart request. Consent and the messaging service answer through callbacks
 * that set flags, and the chain polls those flags.
 */
#include "state/startup/GameLoadingManager.h"

#include "battle/combat/weapons/WeaponVisuals.h"
#include "core/events/GlobalCallbacks.h"
#include "core/locale/Locale.h"
#include "core/tables/CSVLoader.h"
#include "core/tables/GuideData.h"
#include "core/tables/HeroTables.h"
#include "core/tables/LiveOpsTables.h"
#include "core/tables/RewardTables.h"
#include "core/tables/Tables.h"
#include "core/tables/TutorialTables.h"
#include "engine/base/Random.h"
#include "engine/platform/Platform.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/time/Clock.h"
#include "engine/ui/Image.h"
#include "heroes/gear/TrinketsManager.h"
#include "heroes/rules/RulesManager.h"
#include "heroes/stats/SkillsManager.h"
#include "heroes/wallet/ItemIds.h"
#include "missions/model/MissionManager.h"
#include "online/cloud/CloudManagerRunner.h"
#include "online/flags/CreateFlagVariable.h"
#include "online/session/OnlineManager.h"
#include "publisher_sdk/QuillstoneSDK.h"
#include "publisher_sdk/ServerAddress.h"
#include "shop/purchases/IAPManager.h"
#include "state/save/GameStateManager.h"
#include "state/startup/FutureDates.h"
#include "state/startup/LogoLoader.h"
#include "state/tuning/GameVars.h"
#include "telemetry/analytics/AnalyticsManager.h"
#include "telemetry/crash/CrashlyticsManager.h"
#include "telemetry/legal/LegalElementsOnFirstRun.h"
#include "telemetry/legal/LegalLinks.h"
#include "telemetry/startup/GameSDKManager.h"
#include "ui/popups/MessagePopups.h"
#include "ui/sound/SoundManager.h"

REGISTER_COMPONENT(GameLoadingManager)

namespace {

constexpr int kLoadingFrameRate = 300;
constexpr int kBatterySaverFrameRate = 30;
constexpr float kSecondsToWaitForMessaging = 10;
// The stretch of the bar's image that shows progress.
constexpr float kEmptyBarFill = 0.41f;
constexpr float kFullBarFill = 0.587f;

// These two outlive a restart.
bool leamplumConfigLoaded = false;
bool preloadLeamplum = true;

// Returns both flags to their initial values on an engine reset, so that the next start loads the
// variables and waits for the service anew.
void ForgetEarlierStartUps() {
    leamplumConfigLoaded = false;
    preloadLeamplum = true;
}

bool IsAppTooOld() {
    return CommonUtils::CompareVersions(GameVars::minAppVersionSupported.Value(), Platform::kAppVersion) ==
               CommonUtils::VersionCompareResult::Newer ||
           GameStateManager::Instance()->saveCompatibilityStatus() != GameStateManager::SaveCompatibility::Compatible;
}

void ShowUpdatePopup() {
    LogoLoader::instance()->ShowPopup(
        Locale::GetString("String_update_available_title"), Locale::GetString("String_update_available_descr"),
        Locale::GetString("String_ok"), [] { Platform::OpenUrl(ServerAddress::Page("store_url")); });
}

void ShowUnreadableSavePopup() {
    LogoLoader::instance()->ShowPopup(Locale::GetString("String_save_unreadable_title"),
                                      Locale::GetString("String_save_unreadable_descr"),
                                      Locale::GetString("String_save_unreadable_quit"), [] { Engine::RequestQuit(); });
}

Routine TellOfDamagedSlots() {
    // Shared by the button's callback and the wait below, so the flag lives as long as either of
    // them holds it.
    const auto read = std::make_shared<bool>(false);
    const Ref<BlockingPopupWithButton> popup = LogoLoader::instance()->ShowPopup(
        Locale::GetString("String_save_unreadable_title"),
        Locale::GetString("String_save_set_aside_descr", (Platform::dataFolder() / "gdata*.damaged").string()),
        Locale::GetString("String_ok"), [read] { *read = true; });
    co_await Until([read] { return *read; });
    popup->DisableObject();
}

}  // namespace

ON_ENGINE_RESET(ForgetEarlierStartUps)

void GameLoadingManager::OnEnable() {
    auto& messaging = QuillstoneSDK::LeanplumInitialized();
    // The service starts once, so there is nothing to hear of after a restart.
    if (!messaging.completed())
        messaging.OnCompleted({this, [this, &messaging] { OnLeamPlumInitCB(*messaging.result()); }});
}

void GameLoadingManager::OnStart() {
    StartRoutine(LoadGame());
}

Routine GameLoadingManager::LoadGame() {
    loadingTimeStart = Time::unscaledNow();
    Screen::SetFrameCap(kLoadingFrameRate);
    co_await Until([] { return Scenes::active().name == "LoadingScene"; });
    co_await EndOfFrame();
    co_await LoadSheets();

    const std::shared_ptr<SceneLoad> gameScene = Scenes::Load("SampleScene", SceneMode::Additive);
    // The scene loads alongside the steps below but is held back from activation until EnterGame
    // allows it.
    gameScene->allowActivation = false;
    StartRoutine(ShowProgress(gameScene));
    Random::Seed(static_cast<uint32_t>(Clock::LocalNow().ticks()));
    sklManager = SkillsManager::instance();

    // LoadCatalog writes into MissionManager's models, so the manager has to exist first.
    co_await Until(MissionManager::exists);
    LoadStep("LoadHeroes", [this] { LoadHeroes(HeroesData::Get()); });
    LoadStep("LoadBundles", [] { IAPManager::instance()->BundlesLoaded(); });
    CanLoadQsSdk = true;
    // The save's sections need its version, which the publisher layer's start-up reads meanwhile.
    co_await Until([] { return GameSDKManager::instance()->qsSDKInitializedStarted; });
    LoadCatalog();
    // On false a popup or a restart request is already under way, so the routine just ends and the
    // game scene stays held back.
    if (!LoadFromFile()) co_return;
    LoadStep("DefineLeamplumValues", [this] { DefineLeamplumValues(); });
    co_await EndOfFrame();

    LoadStep("LoadLinks", LegalLinks::LoadLinks);
    if (GameStateManager::Instance()->keptDamagedSlots()) co_await TellOfDamagedSlots();
    // This only opens the legal screen. The wait for its acceptance comes further down, so the
    // steps between can run while the player reads.
    if (!LegalPass_v0) co_await AskForLegalConsent();
    CreateEffectPools();
    LoadStep("LoadStory", [this] { LoadStory(StoryData::Get()); });
    co_await WaitForMessagingService();
    co_await Until([this] { return LegalPass_v0; });

    if (IsAppTooOld()) co_return ShowUpdatePopup();
    co_await EnterGame(gameScene);
}

Routine GameLoadingManager::LoadSheets() {
    Tables::LoadAll();
    // Each file loads in a routine of its own and raises the counter when done. Start-up goes on
    // once all have reported, so a file that never does would hold it here.
    for (const std::string& path : csvEntries)
        StartRoutine(CSVLoader::LoadMultipleAsync(path, {this, [this](const auto&) { ++loadedCsv; }}));
    co_await Until([this] { return loadedCsv == csvEntries.count(); });
}

Routine GameLoadingManager::ShowProgress(std::shared_ptr<SceneLoad> load) {
    while (!load->IsDone()) {
        // Progress is mapped onto the visible stretch of the image: 0.5 gives 0.41 + 0.5 * 0.177 =
        // 0.4985.
        progresImage->SetFillAmount(Math::Lerp(kEmptyBarFill, kFullBarFill, load->progress));
        co_await NextFrame();
    }
    progresImage->SetFillAmount(kFullBarFill);
}

// Sets the step as the context of crash reports and puts the same tag before the message of a
// std::exception, so a failure in LoadTasks reads "GLR.LoadTasks: " and then the cause. Anything
// else that is thrown passes through unchanged.
void GameLoadingManager::LoadStep(std::string_view name, const std::function<void()>& step) {
    const std::string tag = fmt::format("GLR.{}", name);
    CloudManagerRunner::BugsnagSetContext(tag);
    try {
        step();
    } catch (const std::exception& error) {
        throw GameError(fmt::format("{}: {}", tag, error.what()));
    }
}

void GameLoadingManager::LoadCatalog() {
    LoadStep("LoadPigeonAdRewards", [this] { LoadPigeonAdRewards(PigeonAdRewardsData::Get()); });
    LoadStep("LoadFromGuidesheet", [this] { LoadFromGuidesheet(GuideData::Get()); });
    LoadStep("LoadTrinketModels", TrinketsManager::LoadTrinketModels);
    LoadStep("LoadGameRewards", [this] { LoadGameRewards(BreadcrumbsData::Get()); });
    LoadStep("LoadTasks", [this] { LoadTasks(TasksData::Get()); });
    LoadIAP(IAPData::Get(), Platform::kAppIdentifier);
    LoadStep("LoadCruxMain", [this] { LoadCruxMain(CruxData::Get()); });
    LoadStep("LoadCruxUpgradeCosts", [this] { LoadCruxUpgradeCosts(CruxUpgradesData::Get()); });
    LoadStep("LoadCruxStringsAndIcons", [this] { LoadCruxStringsAndIcons(CruxStringsData::Get()); });
}

// Returns whether start-up can go on.
bool GameLoadingManager::LoadFromFile() {
    using enum GameStateManager::LoadResult;
    auto result = Loaded;
    LoadStep("LoadFromFile", [&] { result = GameStateManager::Instance()->LoadFromFile(); });
    if (result == RestartWithOlderSlot) GlobalCallbacks::OnGameRequiresRestart.NotifyAction();
    if (result == Unreadable) ShowUnreadableSavePopup();
    if (result == NeedsNewerApp) ShowUpdatePopup();
    if (result != Loaded) return false;
    // Registering covers a server time that arrives later; the check after it covers one that is
    // known already, for which no further event may come.
    GlobalCallbacks::OnServerTimeRetrieved.Register(&BringBackFutureDates);
    if (OnlineManager::instance()->IsCurrentTimeValid()) BringBackFutureDates();
    return true;
}

void GameLoadingManager::DefineLeamplumValues() {
    CreateFlagVariable::instance().Subscribe(serverFlags);
    // The exchange clears the flag as it reads it, so the variables load on the first start and
    // not again after a restart.
    if (std::exchange(preloadLeamplum, false)) GameVars::LoadGameVariables();
}

Routine GameLoadingManager::AskForLegalConsent() {
    co_await EndOfFrame();
    loadingProgress->SetActive(false);
    levelUiRef->ShowLegal({this, &GameLoadingManager::OnLegalScreenAccepted});
}

void GameLoadingManager::OnLegalScreenAccepted() {
    // Set before the save is requested, and it is what LoadGame waits for before it enters the
    // game.
    LegalPass_v0 = true;
    loadingProgress->SetActive(true);
    AnalyticsManager::instance()->SendLegalAcceptTapToContinueConsentEvent();
    GameStateManager::Instance()->RequestSave();
}

void GameLoadingManager::CreateEffectPools() {
    for (const Ref<RangedWeaponVisuals> set : visuals) StartRoutine(set->CreateEffectPools());
    for (const Ref<MeleeWeaponVisuals> set : meleeVisuals) StartRoutine(set->CreateEffectPools());
}

Routine GameLoadingManager::WaitForMessagingService() {
    // The budget of 10 seconds shrinks by the length of each frame. If the service has already
    // answered, as it may have before a restart, the loop does not run at all.
    for (float budget = kSecondsToWaitForMessaging; !leamplumConfigLoaded; budget -= Time::delta()) {
        if (budget < 0) {
            CrashlyticsManager::LogCustom("GameLoadingManager: The messaging service's start timed out");
            break;
        }
        co_await EndOfFrame();
    }
    // Closed after success as well as after a timeout, so an answer that comes late no longer
    // reaches the listeners through OnLeamPlumInitCB.
    listensToMessaging = false;
}

void GameLoadingManager::OnLeamPlumInitCB(bool success) {
    if (!listensToMessaging) return;
    // Set for a failed start too, since it only ends the wait; whether the start succeeded is
    // passed to the listeners.
    leamplumConfigLoaded = true;
    GlobalCallbacks::OnLeanplumInitialized.NotifyAction(success);
    if (success) StartRoutine(EnableVerboseLoggingIfAsked());
}

Routine GameLoadingManager::EnableVerboseLoggingIfAsked() {
    co_await Until([] { return GameVars::enableVerboseLoggingForBugsnag.isDefined(); });
    if (GameVars::enableVerboseLoggingForBugsnag.Value()) CloudManagerRunner::BugsnagEnableVerboseLogging();
}

Routine GameLoadingManager::EnterGame(std::shared_ptr<SceneLoad> load) {
    co_await Until([] { return SoundManager::exists() && SoundManager::instance()->SoundsLoaded(); });
    load->allowActivation = true;
    co_await load;
    ApplyPlayFrameRate();
    co_await EndOfFrame();
    // Holds a quick load until minimumLoadingTime has passed since LoadGame began; unscaled time
    // keeps the game's time scale out of it.
    co_await Until([this] { return Time::unscaledNow() - loadingTimeStart >= minimumLoadingTime; });
    loadingCamera->SetEnabled(false);
    loadingCanvas->SetActive(false);
    finished_ = true;
    CloudManagerRunner::BugsnagSetContext("GameLoadingManager.End (finished)");
}

void GameLoadingManager::ApplyPlayFrameRate() const {
    // A new player's first look at the map is smooth whatever the setting.
    const bool firstLook = ftueProgess.ValueOr(FtueType::ShowMap) == FTUE_Step::showMap;
    // The cap of 30 needs the setting on and the first look over; a missing ShowMap entry counts
    // as not yet over.
    Screen::SetFrameCap(batterySaver && !firstLook ? kBatterySaverFrameRate : Screen::refreshRate());
}

// A day here is 24 hours, not a change of date: after a reward taken at 20:00 the next is due from
// 20:00 on the following day. Once all days are claimed, none is due.
bool GameLoadingManager::HasJourneyRewardClaim() const {
    return TimerUtility::CurrentTime() - lastJourneyRewardCollected >= TimeSpan::FromDays(1) && !IsJourneyFinished();
}

// The hero shards are listed from heroRoster, so the heroes must be loaded before this. Each shard
// and fixed item gets an entry of 0 rather than being absent.
void GameLoadingManager::ResetInventory() {
    grInventory.clear();
    for (const auto& [heroId, hero] : heroRoster) grInventory.Add(ItemIds::Shard(heroId), 0);
    for (const std::string_view itemId : ItemIds::kFixed) grInventory.Add(itemId, 0);
}

// Rules are reset in place and stay in the manager's map, so references to them remain valid.
void GameLoadingManager::ResetRulesData() {
    for (const auto& [id, rule] : RulesManager::instance()->rules) {
        rule->currentLevel = 0;
        rule->isUnlocked = false;
    }
}
