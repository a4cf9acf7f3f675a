#pragma once

#include "online/hosted/HostedRecords.h"
#include "online/social/SocialClients.h"
#include "online/social/SocialPlatform.h"

ENUM(AppleLoginResult, SUCCESS, ERROR_NULL, ERROR_APPLE_CANCELED, ERROR_APPLE);

// One who is only remembered from an earlier launch has nothing but the id.
struct AppleUser {
    std::string AppleId, FirstName, LastName, Email, Token, Nonce;
};

// Sign in with Apple. Apple sees only the digest of the nonce; the hosted service gets the nonce itself.
class ApplePlatform final : public SocialPlatform {
public:
    // The preference that holds the id of the last sign-in.
    static constexpr char kUserIdKey[] = "AppleUserId";

    void Initialize(OnInitializedFinished i_initCB) override;
    void Login(OnLoginFinished i_loginCB) override;
    void Logout(OnLoggedOutFinished i_logoutCB) override;
    bool IsLoggedIn() const override { return appleUser.has_value(); }
    std::string GetAuthToken() const override { return appleUser ? appleUser->Token : ""; }
    std::string GetAuthNonce() const override { return appleUser ? appleUser->Nonce : ""; }
    std::string firebaseProviderId() const override { return Hosted::kAppleProvider; }
    LoginType firebaseLoginType() const override { return LoginType::Apple; }

    const std::optional<AppleUser>& User() const { return appleUser; }

    // Null on a device without it.
    AppleAuthClient* appleAuthManager = nullptr;

private:
    void OnCredentialState(AppleAuthClient::CredentialState state);
    void InternalLogin();
    void OnCredential(const AppleAuthClient::Credential& credential);
    void OnError(std::optional<int> code);
    void Report(AppleLoginResult result);

    OnLoginFinished loginCB;
    std::optional<AppleUser> appleUser;
    std::string currentNonce;
};
