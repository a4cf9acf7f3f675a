/*
 * Signs the player in with Apple, quietly when an earlier sign-in is remembered and still valid,
 * otherwise by a full request with a new nonce. Either way ends in Report, which turns the
 * detailed result into a general status and answers the waiting callback. The stored preference
 * outlives the launch, while the user, token and nonce live only in memory.
 */
#include "online/social/ApplePlatform.h"

#include "core/util/CommonUtils.h"
#include "engine/platform/Preferences.h"
#include "online/cloud/CloudManagerRunner.h"
#include "online/hosted/FirebaseApi.h"
#include "telemetry/crash/CrashlyticsManager.h"

void ApplePlatform::Initialize(OnInitializedFinished i_initCB) {
    // Borrowed from SocialClients, which keeps ownership. It may be null, and the start still
    // counts as a success; Login is where the lack is reported.
    appleAuthManager = SocialClients::apple.get();
    i_initCB(true);
}

void ApplePlatform::Login(OnLoginFinished i_loginCB) {
    // Stored before any check, since even the earliest failure is answered through it.
    loginCB = std::move(i_loginCB);
    if (!appleAuthManager) return Report(AppleLoginResult::ERROR_NULL);
    if (!Preferences::HasKey(kUserIdKey)) return InternalLogin();
    appleAuthManager->GetCredentialState(Preferences::GetString(kUserIdKey), {this, &ApplePlatform::OnCredentialState},
                                         {this, [this](std::optional<int>) { Report(AppleLoginResult::ERROR_APPLE); }});
}

void ApplePlatform::OnCredentialState(AppleAuthClient::CredentialState state) {
    using enum AppleAuthClient::CredentialState;
    // A transferred id ends in failure at once, while the other unusable states lead to a full
    // sign-in.
    if (state == Transferred) return Report(AppleLoginResult::ERROR_APPLE);
    // The id alone is no credential: it serves only while the hosted service still holds the user.
    if (state != Authorized || !CloudManagerRunner::instance()->FirebaseInstance()->HoldsUserOf(firebaseProviderId()))
        return InternalLogin();
    // Token and nonce stay empty here, so GetAuthToken returns empty text although IsLoggedIn is
    // true.
    appleUser = AppleUser{.AppleId = Preferences::GetString(kUserIdKey)};
    Report(AppleLoginResult::SUCCESS);
}

void ApplePlatform::InternalLogin() {
    constexpr int kNonceLength = 32;
    // Kept until the credential arrives, because the token and the nonce passed on must belong to
    // the same request.
    currentNonce = CommonUtils::GetRandomString(kNonceLength);
    appleAuthManager->LoginWithAppleId(CommonUtils::ComputeSha256Hash(currentNonce),
                                       {this, &ApplePlatform::OnCredential}, {this, &ApplePlatform::OnError});
}

void ApplePlatform::OnCredential(const AppleAuthClient::Credential& credential) {
    appleUser = AppleUser{credential.user,  credential.givenName,     credential.familyName,
                          credential.email, credential.identityToken, currentNonce};
    // Lets the next Login begin with the credential check instead of a full request.
    Preferences::SetString(kUserIdKey, credential.user);
    Report(AppleLoginResult::SUCCESS);
}

void ApplePlatform::OnError(std::optional<int> code) {
    CrashlyticsManager::LogCustom(code ? fmt::format("Apple login error, code is {}", *code)
                                       : "Apple login error, but error is null");
    // An error without a code never equals the cancel code, so it counts as a failure and not as
    // the player's choice.
    Report(code == AppleAuthClient::kCanceledCode ? AppleLoginResult::ERROR_APPLE_CANCELED
                                                  : AppleLoginResult::ERROR_APPLE);
}

void ApplePlatform::Report(AppleLoginResult result) {
    const LoginStatus status = result == AppleLoginResult::SUCCESS                ? LoginStatus::eSuccess
                               : result == AppleLoginResult::ERROR_APPLE_CANCELED ? LoginStatus::eLoginCanceled
                                                                                  : LoginStatus::eLoginFailed;
    // The callback is taken out before it is called, so it can start another login without its new
    // callback being wiped afterwards.
    std::exchange(loginCB, nullptr)(status);
}

void ApplePlatform::Logout(OnLoggedOutFinished i_logoutCB) {
    // Only the user in memory goes. The stored id stays, so a later Login still tries the quiet
    // way first.
    appleUser.reset();
    i_logoutCB();
}
