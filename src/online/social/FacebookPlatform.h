/*
 * Declares the Facebook provider behind the SocialPlatform interface, together with the profile
 * record that it reads after signing in. Initialize and Login take a callback each, with initCB
 * and loginCB as the members to hold them while the client works. FacebookClient answers through
 * delegates, so a result arrives after the call rather than as its return value.
 */
#pragma once

#include "engine/base/OrderedMap.h"
#include "online/hosted/HostedRecords.h"
#include "online/social/SocialClients.h"
#include "online/social/SocialPlatform.h"

// Each value but NONE is a bit of its own, so the numbers can be added without clashing: profile
// and e-mail together make 3.
ENUM(FacebookPermissions, NONE = 0, VIEW_PROFILE = 1, VIEW_EMAIL = 2, VIEW_FRIENDS = 4);
ENUM(FacebookLoginResult, SUCCESS, ERROR_NULL, ERROR_CANCELED, ERROR_FACEBOOK, ERROR_NOT_ENOUGH_PERMISSIONS);

// A profile. What it lacks is empty.
struct FacebookUser {
    struct FacebookGraphCalls {
        static constexpr char userProfileRequest[] = "?fields=id,first_name,last_name";
        // Graph sends back the fields that are named, so the address has to be listed here to
        // arrive at all.
        static constexpr char userProfileRequest_withEmail[] = "?fields=id,first_name,last_name,email";
    };
    using OnUserInfoRetrieved = Delegate<void(std::optional<FacebookUser>)>;

    static void GetUser(OnUserInfoRetrieved i_callback, std::string_view user_id, bool i_withEmail);

    std::string FacebookId, FirstName, LastName, Email;
};

// The sign-in with Facebook. It counts as done only once the player's profile has been read.
class FacebookPlatform final : public SocialPlatform {
public:
    void Initialize(OnInitializedFinished i_initCB) override;
    void Login(OnLoginFinished i_loginCB) override;
    void Logout(OnLoggedOutFinished i_logoutCB) override;
    bool IsLoggedIn() const override;
    std::string GetAuthToken() const override;
    // Empty is how SocialPlatform says that there is no nonce.
    std::string GetAuthNonce() const override { return ""; }
    std::string firebaseProviderId() const override { return Hosted::kFacebookProvider; }
    LoginType firebaseLoginType() const override { return LoginType::Facebook; }

    const std::optional<FacebookUser>& User() const { return facebookUser; }
    bool InitInProgress() const { return initInProgress; }
    bool LoginInProgress() const { return loginInProgress; }

private:
    void OnInitComplete();
    // Null means that no answer came, which is a different case from an answer with an error or a
    // cancelled one.
    void OnLoginAnswer(const FacebookClient::Answer* answer);
    void OnLoginSuccessfullGetUserProfileAsync(Delegate<void(bool profileRead)> done);
    void SaveGrantedPermissions();
    void ReportResult(FacebookLoginResult result);
    void Report(LoginStatus status);

    OnInitializedFinished initCB;
    OnLoginFinished loginCB;
    std::optional<FacebookUser> facebookUser;
    // Keyed by Facebook's own permission names, while grantedPermissions runs the other way, from
    // the enum value to text. VIEW_FRIENDS has no entry, so it is not among the required ones.
    const OrderedMap<std::string, FacebookPermissions> requiredPermissions{
        {"public_profile", FacebookPermissions::VIEW_PROFILE}, {"email", FacebookPermissions::VIEW_EMAIL}};
    OrderedMap<FacebookPermissions, std::string> grantedPermissions;
    bool initInProgress = false;
    bool loginInProgress = false;
};
