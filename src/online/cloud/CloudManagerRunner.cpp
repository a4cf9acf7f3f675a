#include "online/cloud/CloudManagerRunner.h"

#include "core/events/GlobalCallbacks.h"
#include "core/events/NotificationCenter.h"
#include "core/locale/Locale.h"
#include "core/resources/ResourceLoader.h"
#include "engine/base/Assets.h"
#include "engine/base/Strings.h"
#include "engine/net/Http.h"
#include "engine/tween/Tween.h"
#include "online/cloud/CloudBackup.h"
#include "online/cloud/CloudRunners.h"
#include "online/hosted/FirebaseApi.h"
#include "online/session/OnlineManager.h"
#include "state/save/GameStateManager.h"
#include "telemetry/analytics/AnalyticsManager.h"
#include "telemetry/crash/CrashlyticsManager.h"
#include "tutorial/hints/TutorialStateMachine.h"

REGISTER_COMPONENT(CloudManagerRunner)

namespace {

constexpr double kSecondsAfterFailure = 5;

bool IsServerTimeValid() {
    return OnlineManager::exists() && OnlineManager::instance()->IsCurrentTimeValid();
}

bool IsLoggedInToServer() {
    return OnlineManager::exists() && OnlineManager::instance()->IsLoggedIn();
}

}  // namespace

void CloudManagerRunner::OnCreate() {
    LoomSingleton::OnCreate();
    cloudBackup = gameObject().AddComponent<CloudBackup>();
    facebookFirebaseCloud = gameObject().AddComponent<CloudFacebookRunner>().get();
    appleFirebaseCloud = gameObject().AddComponent<CloudAppleRunner>().get();
    Locale::SetLocale(Locale::DetectLocale());
    StartRoutine(LoadNextScene());
    StartRoutine(CheckServerFlags());
    gameObject().KeepAcrossScenes();
    GlobalCallbacks::OnGameRequiresRestart.Register(this, &CloudManagerRunner::OnGameRequiresRestart);
}

Routine CloudManagerRunner::LoadNextScene() {
    co_await Until(ResourceLoader::exists);
    const Ref<ResourceLoader> resources = ResourceLoader::instance();
    resources->StartRoutine(resources->LoadLoadingSceneAssets());
    co_await EndOfFrame();
    LoadGameStateManager();
    StartRoutine(InitializeFirebase());
    co_await Until([&] { return resources->LoadingSceneAssetsLoaded(); });
    Scenes::Load("LoadingScene");
}

void CloudManagerRunner::LoadGameStateManager() {
    auto manager = std::make_unique<GameStateManager>();
    manager->LoadWithPath(saveFileName);
    GameStateManager::SetActiveInstance(std::move(manager));
    GameStateManager::Instance()->StartSaveRoutine(*this);
}

Routine CloudManagerRunner::InitializeFirebase() {
    firebaseInstance = std::make_shared<GvOnline::FirebaseApi>();
    try {
        if (!co_await firebaseInstance->InitializeWithJson(Assets::Read(firebaseProd))) co_return;
    } catch (const GameError&) {
        CrashlyticsManager::LogCustom("Firebase didn't initialize properly");
        co_return AnalyticsManager::SendCloudFlowEvent("Firebase intialization failed.");
    }
    AnalyticsManager::SendCloudFlowEvent(
        "Firebase intialization sucess, starting apple and facebook cloud initialization.");
    facebookFirebaseCloud->Initialize(*firebaseInstance);
    appleFirebaseCloud->Initialize(*firebaseInstance);
    StartRoutine(MonitorFirebaseLogin());
    StartRoutine(MonitorUserIdChange());
}

Routine CloudManagerRunner::CheckServerFlags() {
    co_await Until(IsLoggedInToServer);
    const LoginOp::FlagMap* flags = OnlineManager::instance()->GetServerFlags();
    if (!flags) co_return CrashlyticsManager::LogCustom("CheckServerFlags: serverFlags shouldn't be null!");
    const auto* verbose = flags->Find("bugsnag_verbose_logging");
    if (!verbose || verbose->type != GvOnline::FlagType::String) co_return;
    if (Strings::Contains(verbose->value.ToString(), OnlineManager::PlayerId())) BugsnagEnableVerboseLogging();
}

Routine CloudManagerRunner::MonitorFirebaseLogin() {
    while (true) {
        co_await Until([this] {
            return !firebaseInstance->IsLoggedIn() && IsServerTimeValid() && IsFirebaseReadyForLogin() &&
                   !facebookFirebaseCloud->IsCloudProviderEnabled() && !appleFirebaseCloud->IsCloudProviderEnabled();
        });
        try {
            co_await firebaseInstance->LoginAnonymous();
        } catch (const Hosted::Error& error) {
            CrashlyticsManager::LogCustom(error.what());
        }
        co_await (firebaseInstance->IsLoggedIn() ? EndOfFrame() : RealSeconds(kSecondsAfterFailure));
    }
}

Routine CloudManagerRunner::MonitorUserIdChange() {
    const GvOnline::FirebaseApi& hosted = *firebaseInstance;
    while (true) {
        co_await Until(
            [&] { return hosted.IsLoggedIn() && !hosted.firebaseIdSyncedWithServer() && IsServerTimeValid(); });
        const std::string userId = hosted.UserId();
        if (userId != OnlineManager::instance()->serverFirebaseId) {
            co_await Until(AnalyticsManager::exists);
            AnalyticsManager::instance()->UpdateFirebaseId(userId);
            if (co_await OnlineManager::instance()->ForceUpdateFirebaseId(userId))
                co_await RealSeconds(kSecondsAfterFailure);
        }
        // The user may have changed meanwhile.
        if (hosted.IsLoggedIn() && hosted.UserId() == OnlineManager::instance()->serverFirebaseId)
            firebaseInstance->SetFirebaseIdSyncedWithServer();
        co_await EndOfFrame();
    }
}

CloudBackup& CloudManagerRunner::backup() const {
    return *cloudBackup;
}

std::optional<std::string> CloudManagerRunner::HostedUserId() const {
    if (!firebaseInstance || !firebaseInstance->IsLoggedIn()) return std::nullopt;
    return firebaseInstance->UserId();
}

void CloudManagerRunner::LoginToPlatform(LoginType loginType) {
    if (loginType == LoginType::Facebook) LoginFacebook();
    if (loginType == LoginType::Apple) LoginApple();
}

void CloudManagerRunner::LoginFacebook() {
    if (GetAppleStatus() == PlatformLoginStatus::ePlatformLoggedIn) LogoutApple();
    facebookFirebaseCloud->LoginPlatformAndFirebase();
}

void CloudManagerRunner::LoginApple() {
    if (GetFacebookStatus() == PlatformLoginStatus::ePlatformLoggedIn) LogoutFacebook();
    appleFirebaseCloud->LoginPlatformAndFirebase();
}

void CloudManagerRunner::LogoutFacebook() {
    facebookFirebaseCloud->LogoutPlatformAndFirebase();
}

void CloudManagerRunner::LogoutApple() {
    appleFirebaseCloud->LogoutPlatformAndFirebase();
}

void CloudManagerRunner::LookAtCloudSaveAgain() {
    if (CloudProvider* provider = ProviderOf(GetActiveCloudProviderType())) provider->LookAtCloudSaveAgain();
}

CloudProvider* CloudManagerRunner::ProviderOf(LoginType loginType) const {
    if (loginType == LoginType::Facebook) return facebookFirebaseCloud;
    return loginType == LoginType::Apple ? appleFirebaseCloud.get() : nullptr;
}

PlatformLoginStatus CloudManagerRunner::GetPlatformStatus(LoginType loginType) const {
    const CloudProvider* provider = ProviderOf(loginType);
    return provider ? provider->PlatformStatus() : PlatformLoginStatus::eNotInitialized;
}

FirebaseLoginStatus CloudManagerRunner::GetFirebaseStatus(LoginType loginType) const {
    const CloudProvider* provider = ProviderOf(loginType);
    return provider ? provider->FirebaseStatus() : FirebaseLoginStatus::NotLoggedIn;
}

bool CloudManagerRunner::EitherIs(FirebaseLoginStatus status) const {
    return facebookFirebaseCloud->FirebaseStatus() == status || appleFirebaseCloud->FirebaseStatus() == status;
}

bool CloudManagerRunner::IsFirebaseReadyForLogin() const {
    return facebookFirebaseCloud->FirebaseStatus() == FirebaseLoginStatus::NotLoggedIn &&
           appleFirebaseCloud->FirebaseStatus() == FirebaseLoginStatus::NotLoggedIn;
}

bool CloudManagerRunner::CloudSaveFlowResolved() const {
    return (firebaseInstance && firebaseInstance->IsAnonymous()) || IsCloudSaveReady();
}

bool CloudManagerRunner::IsCloudSaveUnsettled() const {
    return accountConflictInProgress ||
           (!IsCloudSaveReady() && (facebookFirebaseCloud->SignsInByItself() || appleFirebaseCloud->SignsInByItself()));
}

LoginType CloudManagerRunner::GetActiveCloudProviderType() const {
    if (GetFacebookStatus() == PlatformLoginStatus::ePlatformLoggedIn) return LoginType::Facebook;
    return GetAppleStatus() == PlatformLoginStatus::ePlatformLoggedIn ? LoginType::Apple : LoginType::None;
}

LoginType CloudManagerRunner::GetAlternateCloudProviderType() const {
    const LoginType active = GetActiveCloudProviderType();
    if (active == LoginType::None) return active;
    return active == LoginType::Facebook ? LoginType::Apple : LoginType::Facebook;
}

void CloudManagerRunner::DeleteLocalSave() {
    LogoutFacebook();
    LogoutApple();
    GameStateManager::Instance()->ClearAllSaves();
    GlobalCallbacks::OnGameRequiresRestart.NotifyAction();
}

void CloudManagerRunner::OnGameRequiresRestart() {
    StartRoutine(RestartGame());
}

Routine CloudManagerRunner::RestartGame() {
    co_await EndOfFrame();
    BugsnagSetContext("CloudManagerRunner.RestartGame");
    LoomSingletonHolder::PurgeSingletons();
    NotificationCenter::Reset();
    CallbacksHolder::UnregisterAllDelegates();
    for (const std::string& name : externalGameObjectSingletons) DestroyGameObject(name);
    Tween::KillAll();
    Tasks::StopAll();
    Http::CancelAll();
    Time::SetScale(1);
    Scenes::Load("EntryPointScene");
    TutorialStateMachine::ReloadTutorialStates();
}

void CloudManagerRunner::DestroyGameObject(std::string_view i_name) {
    if (const Ref<GameObject> object = Scenes::Find(i_name)) Destroy(object);
}
