/*
 * Connects the game to Facebook: it starts the SDK, logs in, notes the granted permissions and
 * reads the player's profile. A login counts as a success only once the profile has been read, not
 * when the token arrives. The SDK's current token decides whether someone is logged in, whatever
 * profile is held here. Results return through one stored callback for the start and one for the
 * login.
 */
#include "online/social/FacebookPlatform.h"

#include "engine/platform/Preferences.h"
#include "engine/platform/Settings.h"
#include "engine/time/Clock.h"
#include "telemetry/crash/CrashlyticsManager.h"

namespace {

// Tests for the client first, as there may be none; the other methods rely on this before they use
// it.
bool IsFacebookInitialized() {
    return SocialClients::facebook && SocialClients::facebook->IsInitialized();
}

void LogFailedLogin(std::string_view kind, std::string_view response) {
    CrashlyticsManager::LogCustom(fmt::format(
        "Login failed with status: {0} - Check log for details and response: {0} Response:\n{1}", kind, response));
}

}  // namespace

void FacebookUser::GetUser(OnUserInfoRetrieved i_callback, std::string_view user_id, bool i_withEmail) {
    const char* fields =
        i_withEmail ? FacebookGraphCalls::userProfileRequest_withEmail : FacebookGraphCalls::userProfileRequest;
    // The callback is copied into the handler, because the answer may come after this method has
    // returned. For the player's own profile the path begins with /me, followed by the fields.
    SocialClients::facebook->GraphGet(
        fmt::format("/{}{}", user_id, fields), [i_callback](const FacebookClient::Answer* answer) {
            if (!answer || !answer->error.empty()) return i_callback(std::nullopt);
            // A field that is missing or isn't text becomes empty, so a profile without an email
            // is still a valid user.
            const auto text = [&](std::string_view key) {
                return answer->result[key].IsString() ? answer->result[key].AsString() : "";
            };
            i_callback(FacebookUser{text("id"), text("first_name"), text("last_name"), text("email")});
        });
}

void FacebookPlatform::Initialize(OnInitializedFinished i_initCB) {
    if (initInProgress) return CrashlyticsManager::LogCustom("Init already in progress");
    initCB = std::move(i_initCB);
    initInProgress = true;
    // With no client there is nothing to wait for, so the start completes at once and reports
    // false; one already initialised completes at once with true.
    if (!SocialClients::facebook || IsFacebookInitialized()) return OnInitComplete();
    SocialClients::facebook->Init({.appId = Settings::Get("facebook_app_id", "gravewild")},
                                  {this, &FacebookPlatform::OnInitComplete});
}

void FacebookPlatform::OnInitComplete() {
    if (IsFacebookInitialized()) SocialClients::facebook->ActivateApp();
    // Cleared before the callback runs, so that the callback may call Initialize again.
    initInProgress = false;
    std::exchange(initCB, nullptr)(IsFacebookInitialized());
}

void FacebookPlatform::Login(OnLoginFinished i_loginCB) {
    loginCB = std::move(i_loginCB);
    if (!IsFacebookInitialized()) {
        CrashlyticsManager::LogCustom("Facebook SDK not initialized");
        // For the player's next try.
        Initialize(nullptr);
        return Report(LoginStatus::eLoginFailed);
    }
    // Sets the mark and reads its old value in one step. It stays set until Report clears it, so
    // each path from here on has to end there.
    if (std::exchange(loginInProgress, true)) return CrashlyticsManager::LogCustom("Login Op in progress");
    // A token is already held, so the player isn't asked again; only the permissions and the
    // profile are read anew.
    if (IsLoggedIn()) {
        return OnLoginSuccessfullGetUserProfileAsync(
            [this](bool read) { Report(read ? LoginStatus::eSuccess : LoginStatus::eUnkownError); });
    }
    SocialClients::facebook->LogInWithReadPermissions(requiredPermissions.Keys(),
                                                      {this, &FacebookPlatform::OnLoginAnswer});
    // Notes when the login was asked for, whatever its outcome.
    Preferences::SetString("lastFb", Clock::LocalNow().ToString());
}

void FacebookPlatform::OnLoginAnswer(const FacebookClient::Answer* answer) {
    // No answer at all is a failure. An error is looked at before the cancel mark, so an answer
    // with both counts as a failure too.
    if (!answer) return Report(LoginStatus::eLoginFailed);
    if (!answer->error.empty()) {
        LogFailedLogin("Error", answer->error);
        return ReportResult(FacebookLoginResult::ERROR_FACEBOOK);
    }
    if (answer->cancelled) {
        LogFailedLogin("Cancelled", answer->raw);
        return ReportResult(FacebookLoginResult::ERROR_CANCELED);
    }
    OnLoginSuccessfullGetUserProfileAsync(
        [this](bool read) { ReportResult(read ? FacebookLoginResult::SUCCESS : FacebookLoginResult::ERROR_NULL); });
}

void FacebookPlatform::OnLoginSuccessfullGetUserProfileAsync(Delegate<void(bool)> done) {
    // Must come first: the request below asks for the email only if that permission was granted.
    SaveGrantedPermissions();
    const auto store = [this, done](std::optional<FacebookUser> user) {
        // Replaced even when the read fails, so an earlier player's profile can't pass for this
        // one. It is in place before done runs.
        facebookUser = std::move(user);
        done(facebookUser.has_value());
    };
    FacebookUser::GetUser({this, store}, "me", grantedPermissions.Contains(FacebookPermissions::VIEW_EMAIL));
}

void FacebookPlatform::SaveGrantedPermissions() {
    const auto token = SocialClients::facebook->CurrentAccessToken();
    if (!token) return CrashlyticsManager::LogCustom("not logged in");
    // Emptied only once a token is there, then rebuilt from it, so a permission since withdrawn
    // doesn't linger.
    grantedPermissions.clear();
    for (const std::string& name : token->permissions) {
        // Only names that the game asks for are kept; if the token lists one more, it is logged
        // and left out.
        if (const FacebookPermissions* permission = requiredPermissions.Find(name)) {
            grantedPermissions.Add(*permission, name);
        } else {
            CrashlyticsManager::LogCustom("Permission granted without being requested????");
        }
    }
}

void FacebookPlatform::ReportResult(FacebookLoginResult result) {
    using enum FacebookLoginResult;
    if (result == SUCCESS) return Report(LoginStatus::eSuccess);
    // Too few permissions count as the player's refusal, like a cancel; ERROR_FACEBOOK and
    // ERROR_NULL become plain failures.
    const bool declined = result == ERROR_CANCELED || result == ERROR_NOT_ENOUGH_PERMISSIONS;
    Report(declined ? LoginStatus::eLoginCanceled : LoginStatus::eLoginFailed);
}

void FacebookPlatform::Report(LoginStatus status) {
    std::exchange(loginCB, nullptr)(status);
    loginInProgress = false;
    // A login can fail with a token in hand, as when Facebook accepts the player but the profile
    // can't be read. Logging out drops that token, or IsLoggedIn would go on saying yes after a
    // reported failure.
    if (status != LoginStatus::eSuccess && IsLoggedIn()) Logout(nullptr);
}

void FacebookPlatform::Logout(OnLoggedOutFinished i_logoutCB) {
    if (IsFacebookInitialized()) SocialClients::facebook->LogOut();
    grantedPermissions.clear();
    i_logoutCB();
}

bool FacebookPlatform::IsLoggedIn() const {
    // Rests on the token alone, so it is already true while the profile is still being fetched.
    return IsFacebookInitialized() && SocialClients::facebook->CurrentAccessToken();
}

std::string FacebookPlatform::GetAuthToken() const {
    // The check guards the access behind it, as there may be no client or no token; empty text
    // then stands for none.
    return IsLoggedIn() ? SocialClients::facebook->CurrentAccessToken()->text : "";
}
