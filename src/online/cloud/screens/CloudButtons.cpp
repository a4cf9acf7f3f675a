#include "online/cloud/screens/CloudButtons.h"

#include "core/locale/Locale.h"
#include "engine/text/Label.h"
#include "engine/text/Utf8.h"
#include "online/cloud/CloudManagerRunner.h"
#include "online/cloud/screens/SignInFlow.h"
#include "ui/popups/PopupReferences.h"
#include "ui/widgets/ButtonWrapper.h"
#include "ui/widgets/ButtonWrapper_UI2.h"

REGISTER_COMPONENT(CloudSaveButton)
REGISTER_COMPONENT(FacebookLoginButton)
REGISTER_COMPONENT(AppleLoginButton)

namespace {

// Ends early when the language changes.
Routine WaitForNextRefresh() {
    constexpr double kSeconds = 1;
    const std::string language = Locale::GetCurrentLocale();
    co_await Until([&] { return Locale::GetCurrentLocale() != language; }, kSeconds);
}

std::string BusyText(const CloudManagerRunner& cloud) {
    if (cloud.IsFirebaseLogginIn()) return Locale::GetString("String_logging_in");
    if (cloud.IsFirebaseConnectingToCloud()) return Locale::GetString("String_connecting_cloud");
    return fmt::format("{}:{}:{}:{}", EnumName(cloud.GetFirebaseStatus(LoginType::Facebook)),
                       EnumName(cloud.GetFacebookStatus()), EnumName(cloud.GetFirebaseStatus(LoginType::Apple)),
                       EnumName(cloud.GetAppleStatus()));
}

}  // namespace

void CloudSaveButton::OnEnable() {
    if (CloudManagerRunner::exists()) refreshButton = StartRoutine(Refresh());
}

void CloudSaveButton::OnDisable() {
    refreshButton.Stop();
    if (button) button->SetActionCallback(nullptr);
}

Routine CloudSaveButton::Refresh() {
    while (true) {
        UpdateButton();
        co_await WaitForNextRefresh();
    }
}

void CloudSaveButton::UpdateButton() {
    const CloudManagerRunner& cloud = *CloudManagerRunner::instance();
    if (cloud.IsCloudSaveReady()) {
        button->SetButtonText(Utf8::ToUpper(Locale::GetString("String_settings")));
        button->SetActionCallback({PopupReferences::instance(), &PopupReferences::ShowCloudSaveSettingsPopup});
    } else if (cloud.IsFirebaseReadyForLogin()) {
        button->SetButtonText(Utf8::ToUpper(Locale::GetString("String_Login")));
        button->SetActionCallback({PopupReferences::instance(), &PopupReferences::ShowCloudSaveLoginPopup});
    } else {
        button->SetButtonText(BusyText(cloud));
        button->SetActionCallback(nullptr);
    }
}

void SocialLoginButton::OnEnable() {
    if (CloudManagerRunner::exists()) refreshButton = StartRoutine(Refresh());
}

void SocialLoginButton::OnDisable() {
    refreshButton.Stop();
    button().SetActionCallback(nullptr);
}

bool SocialLoginButton::IsLoggedIn() const {
    const CloudManagerRunner& cloud = *CloudManagerRunner::instance();
    return cloud.GetPlatformStatus(provider()) == PlatformLoginStatus::ePlatformLoggedIn &&
           cloud.GetFirebaseStatus(provider()) == FirebaseLoginStatus::LoginSuccessfullWithSocialCredential;
}

bool SocialLoginButton::IsReadyForLogin() const {
    const CloudManagerRunner& cloud = *CloudManagerRunner::instance();
    return cloud.GetPlatformStatus(provider()) == PlatformLoginStatus::ePlatformInitialized &&
           (cloud.GetFirebaseStatus(provider()) == FirebaseLoginStatus::NotLoggedIn ||
            cloud.GetAlternateCloudProviderType() == provider());
}

Routine SocialLoginButton::Refresh() {
    while (true) {
        SetLoginState();
        co_await WaitForNextRefresh();
    }
}

void SocialLoginButton::SetLoginState() {
    if (IsLoggedIn() || IsReadyForLogin()) {
        loginText->SetText(Locale::GetString(IsLoggedIn() ? "String_logout" : "String_Login"));
        return button().SetActionCallback({this, &SocialLoginButton::OnPressed});
    }
    const CloudManagerRunner& cloud = *CloudManagerRunner::instance();
    loginText->SetText(fmt::format("({}, {})", static_cast<int>(cloud.GetPlatformStatus(provider())),
                                   static_cast<int>(cloud.GetFirebaseStatus(provider()))));
    button().SetActionCallback(nullptr);
}

void SocialLoginButton::OnPressed() {
    if (SignInFlow::RefuseIfOffline(provider())) return;
    if (IsLoggedIn()) return ConfirmLogout();
    if (IsReadyForLogin()) StartRoutine(LogIn());
}

Routine SocialLoginButton::LogIn() {
    refreshButton.Stop();
    button().SetActionCallback(nullptr);
    co_await SignInFlow::Start(provider());
    refreshButton = StartRoutine(Refresh());
}

void SocialLoginButton::ConfirmLogout() {
    const auto popup = PopupReferences::instance()->ShowGenericPopup(
        fmt::format("{} {}", Locale::GetString("String_logout"), EnumName(provider())),
        Locale::GetString("String_facebook_logout"), {});
    const auto logOut = [this, popup] {
        const Ref<CloudManagerRunner> cloud = CloudManagerRunner::instance();
        provider() == LoginType::Facebook ? cloud->LogoutFacebook() : cloud->LogoutApple();
        SetLoginState();
        popup->DisableObject();
    };
    popup->ActivateAction->SetActionCallback({this, logOut});
}

ButtonWrapper& FacebookLoginButton::button() const {
    return *facebookLogin;
}

ButtonWrapper& AppleLoginButton::button() const {
    return *appleLogin;
}
