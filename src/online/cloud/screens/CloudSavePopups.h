#pragma once

#include "online/hosted/LoginType.h"
#include "ui/popups/BasePopup.h"

class ButtonWrapper;
class ButtonWrapper_UI2;
class Label;

// A popup with buttons to sign in by. It closes once the sign-in has come to an end, whichever end that is.
class CloudSavePopup : public BasePopup {
public:
    void OnSignInWithAppleButton() { OnSignIn(LoginType::Apple); }
    void OnSignInWithFacebookButton() { OnSignIn(LoginType::Facebook); }

    DERIVED_FIELDS(BasePopup, Description)

protected:
    static std::string_view GetActiveCloudProviderName();
    static std::string_view GetAlternateCloudProviderName();
    void CleanUp() override {}
    // The player would rather stay with the provider that is signed in.
    virtual void OnConsentRefused() {}

    // May be absent.
    Ref<Label> Description;

private:
    void OnSignIn(LoginType loginType);
    void AskForConsent(LoginType loginType);
    Routine LaunchLogin(LoginType loginType);
};

class CloudSaveLoginPopup : public CloudSavePopup {};

// Names the provider that is signed in.
class CloudSaveSettingsPopup : public CloudSavePopup {
public:
    void Initialize(Canvas* i_activeCanvas, Callback i_dismissAction) override;

    DERIVED_FIELDS(CloudSavePopup, okButton, changeProviderButton)

private:
    void CleanUp() override;
    void OnChangeProviderButton();

    // Either may be absent.
    Ref<ButtonWrapper_UI2> okButton, changeProviderButton;
};

// Offers the provider that is not signed in.
class CloudSaveChangeProviderPopup : public CloudSavePopup {
public:
    void Initialize(Canvas* i_activeCanvas, Callback i_dismissAction) override;

    DERIVED_FIELDS(CloudSavePopup, AppleLoginButton, FacebookLoginButton)

private:
    void OnConsentRefused() override { DisableObject(); }

    Ref<Button> AppleLoginButton, FacebookLoginButton;
};

// Invites the player to sign in. It stays open under the login popup.
class CloudLoginReminderPopup : public BasePopup {
public:
    void Initialize(Canvas* i_activeCanvas, Callback i_dismissAction) override;

    DERIVED_FIELDS(BasePopup, Description, actionButton)

private:
    static void ButtonAction();
    void CleanUp() override;

    Ref<Label> Description;
    Ref<ButtonWrapper> actionButton;
};
