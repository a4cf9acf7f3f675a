#pragma once

#include <string>
#include <string_view>

#include "core/singletons/LoomSingleton.h"
#include "online/cloud/CloudStatus.h"
#include "online/hosted/LoginType.h"

class CloudBackup;
class CloudProvider;
namespace GvOnline {
class FirebaseApi;
}

// The one manager that the entry scene starts with. It boots the game, restarts it when asked to by
// OnGameRequiresRestart, and owns the cloud save in between. The hosted service knows every player, by an
// anonymous account until they sign in with Facebook or Apple; one of these signs the other out.
class CloudManagerRunner : public LoomSingleton<CloudManagerRunner> {
public:
    static constexpr std::string_view saveFileName = "gdata";

    // Where a crash reporter would hook in.
    static void BugsnagInit() {}
    static void BugsnagSetContext(std::string_view contextName,
                                  const OrderedMap<std::string, std::string>& metadata = {}) {}
    static void BugsnagEnableVerboseLogging() {}
    static void BugsnagSendTestError() {}

    // Starts the game over, as on a new device.
    void DeleteLocalSave();

    // Null until the boot routine has made it.
    GvOnline::FirebaseApi* FirebaseInstance() const { return firebaseInstance.get(); }
    std::optional<std::string> HostedUserId() const;
    CloudBackup& backup() const;

    void LoginToPlatform(LoginType loginType);
    void LoginFacebook();
    void LoginApple();
    void LogoutFacebook();
    void LogoutApple();

    // For a save from another device that arrives there only now.
    void LookAtCloudSaveAgain();

    PlatformLoginStatus GetFacebookStatus() const { return GetPlatformStatus(LoginType::Facebook); }
    PlatformLoginStatus GetAppleStatus() const { return GetPlatformStatus(LoginType::Apple); }
    PlatformLoginStatus GetPlatformStatus(LoginType loginType) const;
    FirebaseLoginStatus GetFirebaseStatus(LoginType loginType) const;
    bool IsFirebaseReadyForLogin() const;
    bool IsCloudSaveReady() const { return EitherIs(FirebaseLoginStatus::LoginSuccessfullWithSocialCredential); }
    bool CloudSaveFlowResolved() const;
    // Whether a cloud save may still take the place of the local one.
    bool IsCloudSaveUnsettled() const;
    bool IsFirebaseLogginIn() const { return EitherIs(FirebaseLoginStatus::LoginInStarted); }
    // From the start of the hosted sign-in until it is settled which save goes on.
    bool IsFirebaseConnectingToCloud() const { return accountConflictInProgress; }
    LoginType GetActiveCloudProviderType() const;
    LoginType GetAlternateCloudProviderType() const;

    // While it is set, saves are not uploaded.
    bool accountConflictInProgress = false;

    FIELDS(firebaseDev, firebaseStage, firebaseProd, externalGameObjectSingletons)

private:
    void OnCreate() override;

    Routine LoadNextScene();
    void LoadGameStateManager();
    Routine InitializeFirebase();
    Routine CheckServerFlags();
    Routine MonitorFirebaseLogin();
    Routine MonitorUserIdChange();
    // Null for LoginType::None.
    CloudProvider* ProviderOf(LoginType loginType) const;
    bool EitherIs(FirebaseLoginStatus status) const;

    void OnGameRequiresRestart();
    Routine RestartGame();
    static void DestroyGameObject(std::string_view i_name);

    std::shared_ptr<GvOnline::FirebaseApi> firebaseInstance;
    Ref<CloudBackup> cloudBackup;
    Ref<CloudProvider> facebookFirebaseCloud, appleFirebaseCloud;
    // The paths of the hosted service's configurations. Only the last is used.
    std::string firebaseDev, firebaseStage, firebaseProd;
    // The names of objects that are kept across scenes, but not across a restart.
    List<std::string> externalGameObjectSingletons;
};
