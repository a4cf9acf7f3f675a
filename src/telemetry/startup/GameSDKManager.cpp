#include "telemetry/startup/GameSDKManager.h"

#include "online/session/OnlineManager.h"
#include "publisher_sdk/ConsentHelper.h"
#include "publisher_sdk/QuillstoneSDK.h"
#include "rewards/grant/MultiRewardHandler.h"
#include "shop/purchases/IAPManager.h"
#include "state/save/GameStateManager.h"
#include "state/startup/GameLoadingManager.h"
#include "telemetry/analytics/AnalyticsManager.h"
#include "telemetry/crash/CrashlyticsManager.h"
#include "telemetry/notifications/LocalNotificationsManager.h"

REGISTER_COMPONENT(GameSDKManager)

void GameSDKManager::OnCreate() {
    LoomSingleton::OnCreate();
    StartRoutine(LoadSdkDefered());
}

Routine GameSDKManager::LoadSdkDefered() {
    // At the end of each frame, so that the critical data is read before the loading sequence reads the rest.
    do {
        co_await EndOfFrame();
    } while (!GameLoadingManager::exists() || !GameLoadingManager::instance()->CanLoadQsSdk);
    GameStateManager::Instance()->LoadCriticalDataFromFile();
    WatchMessagingService();
    InitSDKCallbacks();
    InitQSSDK();
    InitVeltraSDK();
    InitLocalNotifications();
}

void GameSDKManager::WatchMessagingService() {
    QuillstoneSDK::LeanplumInitialized().OnFalse([] {
        CrashlyticsManager::LogCustom("GameSDKManager: Leanplum could not be started", true, true);
        AnalyticsManager::SendLeanplumStartedEvent(false);
    });
    QuillstoneSDK::LeanplumInitialized().OnTrue([] { AnalyticsManager::SendLeanplumStartedEvent(true); });
}

void GameSDKManager::InitSDKCallbacks() {
    Quillstone::ConsentHelper::Data.Set(true);
    auto& tracked = QuillstoneSDK::Analytics().OnEventTracked;
    if (!tracked.Contains(&AnalyticsManager::LogEvent)) tracked.Add(&AnalyticsManager::LogEvent);
}

void GameSDKManager::InitQSSDK() {
    if (!quillStoneSDK) return;
    MultiRewardHandler::Setup();
    QuillstoneSDK::Initialize();
    QuillstoneSDK::SetUserId(OnlineManager::PlayerId());
    qsSDKInitializedStarted = true;
}

void GameSDKManager::InitVeltraSDK() {
    if (!veltraSDK || !qsSDKInitializedStarted) return;
    QuillstoneSDK::Ready().OnCompleted({this, [this] {
                                            qsSdkInitCompleted = true;
                                            StartRoutine(ipManager->Init());
                                            if (const std::string playerId = OnlineManager::PlayerId();
                                                !playerId.empty())
                                                veltraSDKTracker.emplace().Initialize(playerId);
                                        }});
}

void GameSDKManager::InitLocalNotifications() {
    QuillstoneSDK::Ready().OnCompleted({this, [this] { gameObject().AddComponent<LocalNotificationsManager>(); }});
}
