#pragma once

#include "engine/scene/Component.h"
#include "online/cloud/AccountConflictInfo.h"
#include "online/cloud/CloudStatus.h"
#include "online/social/SocialPlatform.h"

namespace GvOnline {
class FirebaseApi;
}

// Links the save to the cloud through one social platform. It signs in there and then with the hosted service, and
// settles whether the local save or the cloud's goes on. Nothing is uploaded until that is settled. After three
// failures in a row it asks the player whether to go on trying.
class CloudProvider : public Component {
public:
    enum class ConflictType { eLocalCanUpload = 1 };

    virtual void Initialize(GvOnline::FirebaseApi& i_firebaseInstance);
    // Does nothing for a provider that signs in by itself.
    void LoginPlatformAndFirebase();
    virtual void LogoutPlatformAndFirebase();
    // Settles once more which save goes on.
    void LookAtCloudSaveAgain();

    PlatformLoginStatus PlatformStatus() const { return platformStatus; }
    FirebaseLoginStatus FirebaseStatus() const { return firebaseStatus; }
    bool IsCloudProviderEnabled() const { return autoLogin; }
    // Whether this launch signs in, or has signed in, without being asked.
    bool SignsInByItself() { return autoLogin || platform().IsLoggedIn(); }
    static bool UploadInProgress() { return false; }

protected:
    virtual SocialPlatform& platform() = 0;
    // The local save stays, and goes up with the next poll.
    virtual void PlatformLoggedInSuccesfullyInFirebase();
    virtual Routine WaitUntilPlatformCanPerformActions();

    bool autoLogin = false;

private:
    enum class Attempt { Settled, WorthRetrying, Failed };

    void OnPlatformInitializedCB(bool i_success);
    Routine OnPlatformInitializedRoutine();
    // Starts a step of the sign-in, which a logout stops.
    void Begin(Routine step);
    void StopSteps();
    Routine LoginPlatformInternal();
    void OnPlatformLoggedInCB(SocialPlatform::LoginStatus i_response);
    Routine OnPlatformLoggedInRoutine(int withDelay);
    Task<Attempt> SignInToHostedService();
    Task<Attempt> LookAtCloudSave();
    void TestForAccountConflict(const Hosted::FileMetadata& i_cloudMetaData);
    Routine SignInAgainOnceForgotten();

    void ShowAccountConflictPopupWithAndResolve(const AccountConflictInfo& i_localInfo,
                                                const AccountConflictInfo& i_cloudInfo, ConflictType i_conflictType);
    void ConfirmLocalSave(const AccountConflictInfo& cloudInfo);
    void KeepLocalSave(const AccountConflictInfo& cloudInfo);
    void ConfirmCloudSave(const AccountConflictInfo& cloudInfo);
    Routine UseCloudSave(AccountConflictInfo i_cloudInfo);
    Task<bool> ReplaceLocalSave(AccountConflictInfo cloudInfo);
    Task<bool> SettleMetadata(AccountConflictInfo cloudInfo, std::string playerId);
    void ShowDisableRetryPopup();

    GvOnline::FirebaseApi* firebaseInstance = nullptr;
    PlatformLoginStatus platformStatus = PlatformLoginStatus::eNotInitialized;
    FirebaseLoginStatus firebaseStatus = FirebaseLoginStatus::eNotInitialized;
    List<RoutineHandle> steps;
    Callback closeConflictPopup;
};

// The provider over a platform of type T.
template <std::derived_from<SocialPlatform> T>
class FirebaseCloudProvider : public CloudProvider {
protected:
    SocialPlatform& platform() final { return socialPlatform; }

    T socialPlatform;
};
