/*
 * Answers the game's Facebook and Apple sign-in calls from a name typed into SignInDialog. The
 * name is stored in Preferences under one key for each provider, and later calls for the token,
 * the profile or the credential state are worked out from it. Facebook answers are given directly;
 * Apple answers are put in pending and go out only when Update is called.
 */
#include "standin/signin/StandInSignIns.h"

#include "engine/codec/Crypto.h"
#include "engine/codec/Encoding.h"
#include "engine/platform/Preferences.h"
#include "online/hosted/HostedRecords.h"
#include "standin/signin/SignInDialog.h"
#include "standin/signin/StandInToken.h"

namespace {

constexpr char kFacebookAccountKey[] = "standin.facebook.account";
constexpr char kAppleAccountKey[] = "standin.apple.account";
constexpr size_t kFacebookIdLength = 16;

}  // namespace

void StandInFacebook::Init(const Options&, Callback done) {
    initialized = true;
    done();
}

void StandInFacebook::LogInWithReadPermissions(List<std::string>, OnAnswer answered) {
    SignInDialog::Show("Facebook", [answered](std::optional<std::string> account) {
        if (account) Preferences::SetString(kFacebookAccountKey, *account);
        // answer lives on the stack, so the receiver may use the pointer only during the call.
        const Answer answer{.cancelled = !account};
        answered(&answer);
    });
}

void StandInFacebook::LogOut() {
    Preferences::DeleteKey(kFacebookAccountKey);
}

std::optional<FacebookClient::AccessToken> StandInFacebook::CurrentAccessToken() const {
    const std::string account = Preferences::GetString(kFacebookAccountKey);
    if (account.empty()) return std::nullopt;
    return AccessToken{StandInToken{Hosted::kFacebookProvider, account}.Encode(), {"public_profile", "email"}};
}

void StandInFacebook::GraphGet(std::string_view, OnAnswer answered) {
    const std::string account = Preferences::GetString(kFacebookAccountKey);
    // The first 16 hex digits of the name's SHA-256 hash: the same name gives the same id each
    // time, without an id being stored.
    const std::string id = Hex::Encode(Crypto::Sha256(account)).substr(0, kFacebookIdLength);
    const Answer answer{
        .error = account.empty() ? "nobody is signed in" : "",
        .result = Value::Map(
            {{"id", id}, {"first_name", account}, {"last_name", "Stand-in"}, {"email", id + "@stand-in.invalid"}})};
    answered(&answer);
}

void StandInApple::LoginWithAppleId(std::string hashedNonce, Delegate<void(const Credential&)> succeeded,
                                    OnError failed) {
    SignInDialog::Show("Apple", [=, this](std::optional<std::string> account) {
        pending.push_back([=] {
            if (!account) return failed(kCanceledCode);
            Preferences::SetString(kAppleAccountKey, *account);
            succeeded({.user = *account,
                       .givenName = *account,
                       .identityToken = StandInToken{Hosted::kAppleProvider, *account, hashedNonce}.Encode()});
        });
    });
}

void StandInApple::GetCredentialState(std::string_view userId, Delegate<void(CredentialState)> answered, OnError) {
    // Worked out now, because userId is a view that may no longer be valid when Update runs the
    // callback.
    const bool known = userId == Preferences::GetString(kAppleAccountKey);
    pending.push_back([=] { answered(known ? CredentialState::Authorized : CredentialState::NotFound); });
}

void StandInApple::Update() {
    // The list is swapped out before the loop, so a callback that queues another does not change
    // the list being walked; the new one waits for the next Update.
    for (const Callback& callback : std::exchange(pending, {})) callback();
}
