#pragma once

#include "online/social/SocialClients.h"

// The two social sign-ins without their providers: each shows a SignInDialog, and any name is an account. The name that
// is signed in is kept in the preference store, as a real client would keep its session.

class StandInFacebook final : public FacebookClient {
public:
    bool IsInitialized() const override { return initialized; }
    void Init(const Options& options, Callback done) override;
    void ActivateApp() override {}
    void LogInWithReadPermissions(List<std::string> permissions, OnAnswer answered) override;
    void LogOut() override;
    std::optional<AccessToken> CurrentAccessToken() const override;
    // The id, the last name and the e-mail address are made up.
    void GraphGet(std::string_view query, OnAnswer answered) override;

private:
    bool initialized = false;
};

class StandInApple final : public AppleAuthClient {
public:
    void LoginWithAppleId(std::string hashedNonce, Delegate<void(const Credential&)> succeeded,
                          OnError failed) override;
    void GetCredentialState(std::string_view userId, Delegate<void(CredentialState)> answered, OnError failed) override;
    void Update() override;

private:
    List<Callback> pending;
};
