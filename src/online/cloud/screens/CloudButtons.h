#pragma once

#include "engine/scene/Component.h"
#include "online/hosted/LoginType.h"

class ButtonWrapper;
class ButtonWrapper_UI2;
class Label;

// The way to the cloud save's popups: the login, or the settings once signed in. It takes no taps in between.
class CloudSaveButton : public Component {
public:
    FIELDS(button)

private:
    void OnEnable() override;
    void OnDisable() override;
    Routine Refresh();
    void UpdateButton();

    Ref<ButtonWrapper_UI2> button;
    RoutineHandle refreshButton;
};

// Signs in with one provider, or out of it.
class SocialLoginButton : public Component {
public:
    FIELDS(loginText)

protected:
    virtual LoginType provider() const = 0;
    virtual ButtonWrapper& button() const = 0;

private:
    void OnEnable() override;
    void OnDisable() override;
    bool IsLoggedIn() const;
    bool IsReadyForLogin() const;
    Routine Refresh();
    void SetLoginState();
    void OnPressed();
    Routine LogIn();
    void ConfirmLogout();

    Ref<Label> loginText;
    RoutineHandle refreshButton;
};

class FacebookLoginButton : public SocialLoginButton {
public:
    DERIVED_FIELDS(SocialLoginButton, facebookLogin)

private:
    LoginType provider() const override { return LoginType::Facebook; }
    ButtonWrapper& button() const override;

    Ref<ButtonWrapper> facebookLogin;
};

class AppleLoginButton : public SocialLoginButton {
public:
    DERIVED_FIELDS(SocialLoginButton, appleLogin)

private:
    LoginType provider() const override { return LoginType::Apple; }
    ButtonWrapper& button() const override;

    Ref<ButtonWrapper> appleLogin;
};
