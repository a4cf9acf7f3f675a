#include "online/cloud/FirebaseCloudProvider.h"

#include "core/events/GlobalCallbacks.h"
#include "core/locale/Locale.h"
#include "engine/platform/Files.h"
#include "missions/model/MissionManager.h"
#include "online/cloud/CloudBackup.h"
#include "online/cloud/CloudManagerRunner.h"
#include "online/cloud/ConflictRules.h"
#include "online/cloud/screens/AccountConflictPopup.h"
#include "online/hosted/FirebaseApi.h"
#include "online/news/NewsManager.h"
#include "online/session/OnlineManager.h"
#include "publisher_sdk/QuillstoneSDK.h"
#include "state/save/GameStateManager.h"
#include "state/save/SaveAtOnce.h"
#include "telemetry/analytics/AnalyticsManager.h"
#include "telemetry/crash/CrashlyticsManager.h"
#include "telemetry/startup/GameSDKManager.h"
#include "ui/popups/PopupReferences.h"
#include "ui/widgets/ButtonWrapper_UI2.h"

namespace {

constexpr int kAttemptsBeforeAsking = 3;
constexpr int kRetryPauseSeconds = 3;
// How long a player is kept waiting for the game's server.
constexpr double kLongestWaitSeconds = 10;

void Breadcrumb(std::string_view message) {
    AnalyticsManager::SendCloudFlowEvent(message);
}

struct Answer {
    std::string_view textKey;
    Callback action;
};

// Either button closes the popup. Leaving it in another way chooses neither.
Ref<GenericPopupBehavior> Ask(std::string_view titleKey, std::string_view question, Answer yes, Answer no) {
    const auto popup = PopupReferences::instance()->ShowGenericPopup(Locale::GetString(titleKey), question, {});
    popup->SetOkCancel(Locale::GetString(yes.textKey), Locale::GetString(no.textKey));
    for (const auto& [button, answer] : {std::pair(popup->ActivateAction, yes), {popup->CancelAction, no}}) {
        button->SetActionCallback([popup, action = answer.action] {
            popup->DisableObject();
            action();
        });
    }
    return popup;
}

}  // namespace

void CloudProvider::Initialize(GvOnline::FirebaseApi& i_firebaseInstance) {
    platformStatus = PlatformLoginStatus::ePlatformInitializing;
    firebaseStatus = FirebaseLoginStatus::NotLoggedIn;
    firebaseInstance = &i_firebaseInstance;
    platform().Initialize({this, &CloudProvider::OnPlatformInitializedCB});
}

void CloudProvider::OnPlatformInitializedCB(bool i_success) {
    Breadcrumb(fmt::format("Log to analitics: {} cloud intialization {}", EnumName(platform().firebaseLoginType()),
                           i_success ? "sucess" : "failed"));
    platformStatus = PlatformLoginStatus::ePlatformInitialized;
    Begin(OnPlatformInitializedRoutine());
}

// After a platform that failed to start, the sign-in fails too, and so asks the player whether to go on without it.
Routine CloudProvider::OnPlatformInitializedRoutine() {
    co_await WaitUntilPlatformCanPerformActions();
    if (SignsInByItself()) co_await LoginPlatformInternal();
}

Routine CloudProvider::WaitUntilPlatformCanPerformActions() {
    co_await Until([] { return OnlineManager::exists() && OnlineManager::instance()->IsCurrentTimeValid(); });
    co_await Until([] { return GameSDKManager::exists() && GameSDKManager::instance()->qsSDKInitializedStarted; });
    co_await Until([] { return GameStateManager::Instance()->CriticalDataLoaded(); });
}

void CloudProvider::Begin(Routine step) {
    const RoutineHandle started = StartRoutine(std::move(step));
    steps.RemoveIf([](const RoutineHandle& each) { return each.IsDone(); });
    steps.push_back(started);
}

void CloudProvider::StopSteps() {
    for (const RoutineHandle& step : std::exchange(steps, {})) step.Stop();
}

void CloudProvider::LookAtCloudSaveAgain() {
    StopSteps();
    Begin(OnPlatformLoggedInRoutine(0));
}

void CloudProvider::LoginPlatformAndFirebase() {
    if (firebaseInstance && !autoLogin) Begin(LoginPlatformInternal());
}

Routine CloudProvider::LoginPlatformInternal() {
    platformStatus = PlatformLoginStatus::ePlatformLoginInProgress;
    const RoutineHandle wait = StartRoutine(WaitUntilPlatformCanPerformActions());
    co_await Until([&] { return wait.IsDone(); }, kLongestWaitSeconds);
    if (wait.IsDone()) co_return platform().Login({this, &CloudProvider::OnPlatformLoggedInCB});
    wait.Stop();
    ShowDisableRetryPopup();
}

void CloudProvider::OnPlatformLoggedInCB(SocialPlatform::LoginStatus i_response) {
    if (i_response != SocialPlatform::LoginStatus::eSuccess) return ShowDisableRetryPopup();
    platformStatus = PlatformLoginStatus::ePlatformLoggedIn;
    Begin(OnPlatformLoggedInRoutine(0));
}

Routine CloudProvider::OnPlatformLoggedInRoutine(int withDelay) {
    for (int attempts = 0; attempts < kAttemptsBeforeAsking; ++attempts, withDelay ^= kRetryPauseSeconds) {
        co_await Until([] { return OnlineManager::HasInternet() && PopupReferences::exists(); });
        if (withDelay > 0) co_await RealSeconds(withDelay);
        Attempt attempt = co_await SignInToHostedService();
        if (attempt == Attempt::Settled) attempt = co_await LookAtCloudSave();
        if (attempt == Attempt::Settled) co_return;
        if (attempt == Attempt::Failed) break;
    }
    ShowDisableRetryPopup();
}

Task<CloudProvider::Attempt> CloudProvider::SignInToHostedService() {
    CloudManagerRunner::instance()->accountConflictInProgress = true;
    firebaseStatus = FirebaseLoginStatus::LoginInStarted;
    Breadcrumb("Starting Firebase Login with social credentials...");
    try {
        const auto status = co_await firebaseInstance->LoginFirebaseWithSocialCredentialsAsync(&platform());
        if (status == GvOnline::FirebaseApi::LoginStatus::Success) {
            Breadcrumb("Firebase Login with social credentials... completed successfully.");
            CloudManagerRunner::instance()->backup().UseCloudOf(firebaseInstance->UserId());
            co_return Attempt::Settled;
        }
        Breadcrumb("Firebase Login with social credentials... did NOT complete successfully, retrying...");
        co_return Attempt::WorthRetrying;
    } catch (const Hosted::Error& error) {
        Breadcrumb(
            fmt::format("Firebase Login with social credentials has exception with errorCode: {}", error.errorCode));
        co_return Attempt::Failed;
    }
}

Task<CloudProvider::Attempt> CloudProvider::LookAtCloudSave() {
    co_await Until([] { return PopupReferences::exists() && MissionManager::exists() && NewsManager::exists(); });
    firebaseStatus = FirebaseLoginStatus::SocialCredentialsAccepted;
    Breadcrumb("Trying to get save meta data...");
    GvOnline::FirebaseApi::Metadata metadata;
    try {
        metadata = co_await firebaseInstance->GetSaveMetaData();
    } catch (const Hosted::Error& error) {
        if (error.errorCode == Hosted::Error::kNoSuchFile) {
            Breadcrumb("Log to analitics: Trying to get save meta data... no save found!");
            PlatformLoggedInSuccesfullyInFirebase();
            co_return Attempt::Settled;
        }
        Breadcrumb(fmt::format("Trying to get save meta data... returned error code: {}", error.errorCode));
        CrashlyticsManager::LogCustom(error.what());
        co_return Attempt::WorthRetrying;
    } catch (const GameError& error) {
        CrashlyticsManager::LogCustom(error.what());
        Breadcrumb(fmt::format("Trying to get save meta data... got exception: {}", error.what()));
        co_return Attempt::WorthRetrying;
    }
    if (!metadata) {
        Breadcrumb("Trying to get save meta data... something went really wrong, retrying...");
        co_return Attempt::WorthRetrying;
    }
    Breadcrumb("Trying to get save meta data... completed, not faulted and got a result, testing account conflict...");
    TestForAccountConflict(*metadata);
    co_return Attempt::Settled;
}

void CloudProvider::TestForAccountConflict(const Hosted::FileMetadata& i_cloudMetaData) {
    firebaseStatus = FirebaseLoginStatus::UserConflict;
    const auto local = AccountConflictInfo::FromLocal(GameStateManager::Instance()->LastSaveTs());
    const auto cloud = AccountConflictInfo::FromStorageMetadata(i_cloudMetaData);
    switch (ConflictRules::Decide(local, cloud, CloudManagerRunner::instance()->backup().lineage())) {
        case ConflictRules::Outcome::LogOut: return LogoutPlatformAndFirebase();
        case ConflictRules::Outcome::AskPlayer:
            return ShowAccountConflictPopupWithAndResolve(local, cloud, ConflictType::eLocalCanUpload);
        case ConflictRules::Outcome::UseCloud: return Begin(UseCloudSave(cloud));
        case ConflictRules::Outcome::KeepLocal: return KeepLocalSave(cloud);
    }
}

void CloudProvider::KeepLocalSave(const AccountConflictInfo& cloudInfo) {
    CloudManagerRunner::instance()->backup().Supersede(cloudInfo.saveId);
    PlatformLoggedInSuccesfullyInFirebase();
}

void CloudProvider::PlatformLoggedInSuccesfullyInFirebase() {
    firebaseStatus = FirebaseLoginStatus::LoginSuccessfullWithSocialCredential;
    CloudManagerRunner::instance()->accountConflictInProgress = false;
    GameStateManager::Instance()->RequestSave(true);
    Begin(SignInAgainOnceForgotten());
}

// Without its user, the hosted service takes no saves and opens no rooms.
Routine CloudProvider::SignInAgainOnceForgotten() {
    co_await Until([this] { return !firebaseInstance->IsLoggedIn(); });
    co_await LoginPlatformInternal();
}

void CloudProvider::ShowAccountConflictPopupWithAndResolve(const AccountConflictInfo& i_localInfo,
                                                           const AccountConflictInfo& i_cloudInfo, ConflictType) {
    if (!PopupReferences::exists()) {
        CrashlyticsManager::LogCustom("Account conflict without popups initialized");
        return LogoutPlatformAndFirebase();
    }
    const auto popup = PopupReferences::instance()->ShowAccountConflict(
        {i_localInfo, {this, [this, i_cloudInfo] { ConfirmLocalSave(i_cloudInfo); }}},
        {i_cloudInfo, {this, [this, i_cloudInfo] { ConfirmCloudSave(i_cloudInfo); }}});
    closeConflictPopup = {popup, &BasePopup::DisableObject};
}

void CloudProvider::ConfirmLocalSave(const AccountConflictInfo& cloudInfo) {
    const auto keep = [this, cloudInfo] {
        closeConflictPopup();
        KeepLocalSave(cloudInfo);
        // Until the cloud has this save, the next launch asks the same.
        SaveAtOnce();
    };
    const auto logOut = [this] {
        closeConflictPopup();
        LogoutPlatformAndFirebase();
    };
    Ask("String_are_you_sure", Locale::GetString("String_override_cloud_with_local"), {"String_ok", {this, keep}},
        {"String_logout", {this, logOut}});
}

void CloudProvider::ConfirmCloudSave(const AccountConflictInfo& cloudInfo) {
    const auto use = [this, cloudInfo] {
        closeConflictPopup();
        Begin(UseCloudSave(cloudInfo));
    };
    Ask("String_are_you_sure", Locale::GetString("String_override_local"), {"String_ok", {this, use}},
        {"String_cancel"});
}

Routine CloudProvider::UseCloudSave(AccountConflictInfo i_cloudInfo) {
    for (int attempts = 0; attempts < kAttemptsBeforeAsking; ++attempts) {
        if (attempts > 0) co_await RealSeconds(kRetryPauseSeconds);
        co_await Until(OnlineManager::HasInternet);
        if (!co_await ReplaceLocalSave(i_cloudInfo)) continue;
        NewsManager::instance()->EmptyQuillstoneInboxOnCloudSave();
        co_return GlobalCallbacks::OnGameRequiresRestart.NotifyAction();
    }
    ShowDisableRetryPopup();
}

Task<bool> CloudProvider::ReplaceLocalSave(AccountConflictInfo cloudInfo) {
    if (!co_await firebaseInstance->DownloadCloudSave()) co_return false;
    try {
        const auto bytes = Files::ReadIfExists(firebaseInstance->downloadPath());
        if (!bytes) throw GameError("Cloud downloaded but didn't save.");
        Files::Delete(firebaseInstance->downloadPath());
        Value save = GameSaveRoller::Unpack(*bytes);
        if (!co_await SettleMetadata(cloudInfo, save.Get("playerID", ""))) co_return false;

        // A later one may have arrived since the file was looked at.
        auto lineage = FromJson<SaveLineage>(save.Get(CloudBackup::kLineageKey, "{}"));
        lineage.user = firebaseInstance->UserId();
        lineage.supersedes.push_back(cloudInfo.saveId);
        lineage.playedWhenShared = std::to_string(save.Get("timePlayed", int64_t{0}));
        save.Set(CloudBackup::kLineageKey, ToJson(lineage));
        GameStateManager::Instance()->ReplaceAllSaves(std::move(save));
        co_return true;
    } catch (const GameError& error) {
        CrashlyticsManager::LogCustom(fmt::format("UseCloudSave: {}", error.what()));
        co_return false;
    }
}

// A priority, or another player's id, would bring the same save or question back after every restart.
Task<bool> CloudProvider::SettleMetadata(AccountConflictInfo cloudInfo, std::string playerId) {
    if (cloudInfo.playerId.empty()) CrashlyticsManager::LogCustom("UseCloudSave: player id is null?!");
    if (cloudInfo.priority == AccountConflictInfo::kNormal && cloudInfo.playerId == playerId) co_return true;
    cloudInfo.qsdid = QuillstoneSDK::Instance().Qsdid();
    cloudInfo.device = CommonUtils::DeviceModel();
    cloudInfo.priority = AccountConflictInfo::kNormal;
    cloudInfo.playerId = std::move(playerId);
    co_return (co_await firebaseInstance->UploadMetadata(cloudInfo.ToDictionary())).has_value();
}

void CloudProvider::ShowDisableRetryPopup() {
    Breadcrumb("Showing cloud save error popup.");
    Ask("String_connection_error",
        Locale::GetString("String_Error_Cloud_Save", EnumName(platform().firebaseLoginType())),
        {"String_Retry", {this, [this] { Begin(LoginPlatformInternal()); }}},
        {"String_Disable_Cloud_Save", {this, &CloudProvider::LogoutPlatformAndFirebase}})
        ->DisableCloseButtonAndBackAction();
}

void CloudProvider::LogoutPlatformAndFirebase() {
    if (!firebaseInstance) return;
    StopSteps();
    // A retry may be under way with the platform still signed in, which would sign in again at the next launch.
    if (platform().IsLoggedIn()) platform().Logout(nullptr);
    platformStatus = platformStatus >= PlatformLoginStatus::ePlatformInitialized
                         ? PlatformLoginStatus::ePlatformInitialized
                         : PlatformLoginStatus::eNotInitialized;
    firebaseInstance->SignOut();
    firebaseStatus = FirebaseLoginStatus::NotLoggedIn;
    CloudManagerRunner::instance()->accountConflictInProgress = false;
}
