#include "online/cloud/screens/CloudSavePopups.h"

#include "core/locale/Locale.h"
#include "engine/text/Label.h"
#include "engine/ui/widgets/Button.h"
#include "online/cloud/CloudManagerRunner.h"
#include "online/cloud/screens/SignInFlow.h"
#include "ui/popups/PopupReferences.h"
#include "ui/widgets/ButtonWrapper.h"
#include "ui/widgets/ButtonWrapper_UI2.h"

REGISTER_COMPONENT(CloudSavePopup)
REGISTER_ACTIONS(CloudSavePopup, OnSignInWithAppleButton, OnSignInWithFacebookButton)
REGISTER_COMPONENT(CloudSaveLoginPopup)
REGISTER_COMPONENT(CloudSaveSettingsPopup)
REGISTER_COMPONENT(CloudSaveChangeProviderPopup)
REGISTER_COMPONENT(CloudLoginReminderPopup)

std::string_view CloudSavePopup::GetActiveCloudProviderName() {
    return EnumName(CloudManagerRunner::instance()->GetActiveCloudProviderType());
}

std::string_view CloudSavePopup::GetAlternateCloudProviderName() {
    return EnumName(CloudManagerRunner::instance()->GetAlternateCloudProviderType());
}

void CloudSavePopup::OnSignIn(LoginType loginType) {
    if (SignInFlow::RefuseIfOffline(loginType)) return;
    if (CloudManagerRunner::instance()->IsCloudSaveReady()) return AskForConsent(loginType);
    StartRoutine(LaunchLogin(loginType));
}

void CloudSavePopup::AskForConsent(LoginType loginType) {
    const auto consent = PopupReferences::instance()->ShowGenericPopup(
        Locale::GetString("String_are_you_sure"), Locale::GetString("String_Apple_Sign_in_consent"), {},
        {this, &CloudSavePopup::OnConsentRefused});
    consent->SetOkCancel(Locale::GetString("String_I_Agree"), Locale::GetString("String_cancel"));
    consent->CancelAction->SetActionCallback({consent, &BasePopup::DisableObjectWithDismissAction});
    const auto agree = [this, consent, loginType] {
        consent->DisableObject();
        StartRoutine(LaunchLogin(loginType));
    };
    consent->ActivateAction->SetActionCallback({this, agree});
}

Routine CloudSavePopup::LaunchLogin(LoginType loginType) {
    co_await SignInFlow::Start(loginType);
    DisableObject();
}

void CloudSaveSettingsPopup::Initialize(Canvas* i_activeCanvas, Callback i_dismissAction) {
    CloudSavePopup::Initialize(i_activeCanvas, std::move(i_dismissAction));
    if (Description)
        Description->SetText(Locale::GetString("String_Cloud_Save_Enabled_Through", GetActiveCloudProviderName()));
    if (okButton) okButton->SetActionCallback({this, &BasePopup::DisableObject});
    if (changeProviderButton)
        changeProviderButton->SetActionCallback({this, &CloudSaveSettingsPopup::OnChangeProviderButton});
}

void CloudSaveSettingsPopup::OnChangeProviderButton() {
    PopupReferences::instance()->ShowCloudSaveChangeProvider();
    DisableObject();
}

void CloudSaveSettingsPopup::CleanUp() {
    if (okButton) okButton->SetActionCallback(nullptr);
    if (changeProviderButton) changeProviderButton->SetActionCallback(nullptr);
}

void CloudSaveChangeProviderPopup::Initialize(Canvas* i_activeCanvas, Callback i_dismissAction) {
    CloudSavePopup::Initialize(i_activeCanvas, std::move(i_dismissAction));
    if (Description) {
        Description->SetText(Locale::GetString("String_Change_Cloud_Method", GetActiveCloudProviderName(),
                                               GetAlternateCloudProviderName()));
    }
    const bool isApple = CloudManagerRunner::instance()->GetActiveCloudProviderType() == LoginType::Apple;
    AppleLoginButton->gameObject().SetActive(!isApple);
    FacebookLoginButton->gameObject().SetActive(isApple);
}

void CloudLoginReminderPopup::Initialize(Canvas* i_activeCanvas, Callback i_dismissAction) {
    BasePopup::Initialize(i_activeCanvas, std::move(i_dismissAction));
    actionButton->SetActionCallback(ButtonAction);
    Description->SetText(Locale::GetString("String_CloudPopup_Body_Android"));
}

void CloudLoginReminderPopup::ButtonAction() {
    if (CloudManagerRunner::instance()->IsFirebaseReadyForLogin())
        PopupReferences::instance()->ShowCloudSaveLoginPopup();
}

void CloudLoginReminderPopup::CleanUp() {
    actionButton->SetActionCallback(nullptr);
}
