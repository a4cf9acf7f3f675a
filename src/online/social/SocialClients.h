#pragma once

#include <memory>
#include <optional>
#include <string>

#include "engine/codec/Value.h"
#include "engine/scene/Delegate.h"

// What the game needs of Facebook's client. The client itself remembers the sign-in from one launch to the next.
class FacebookClient {
public:
    struct Options {
        std::string appId;
        bool cookie = true, logging = true, status = true, xfbml = false, frictionlessRequests = true;
        std::string locale = "en_US";
    };
    struct AccessToken {
        std::string text;
        List<std::string> permissions;
    };
    struct Answer {
        std::string error;
        bool cancelled = false;
        std::string raw;
        Value result;
    };
    // Given null when there is no answer.
    using OnAnswer = Delegate<void(const Answer*)>;

    virtual ~FacebookClient() = default;

    virtual bool IsInitialized() const = 0;
    virtual void Init(const Options& options, Callback done) = 0;
    virtual void ActivateApp() = 0;
    virtual void LogInWithReadPermissions(List<std::string> permissions, OnAnswer answered) = 0;
    virtual void LogOut() = 0;
    // Nothing while signed out.
    virtual std::optional<AccessToken> CurrentAccessToken() const = 0;
    virtual void GraphGet(std::string_view query, OnAnswer answered) = 0;
};

// What the game needs of the Sign in with Apple client. Its callbacks come from within Update.
class AppleAuthClient {
public:
    static constexpr int kCanceledCode = 1001;

    enum class CredentialState { Revoked, Authorized, NotFound, Transferred };
    struct Credential {
        std::string user, givenName, familyName, email, identityToken;
    };
    using OnError = Delegate<void(std::optional<int> code)>;

    virtual ~AppleAuthClient() = default;

    // Asks for the full name and the e-mail address.
    virtual void LoginWithAppleId(std::string hashedNonce, Delegate<void(const Credential&)> succeeded,
                                  OnError failed) = 0;
    virtual void GetCredentialState(std::string_view userId, Delegate<void(CredentialState)> answered,
                                    OnError failed) = 0;
    virtual void Update() = 0;
};

// The clients of this device, which outlast restarts of the game. Null for a sign-in that the device does not support.
namespace SocialClients {

inline std::unique_ptr<FacebookClient> facebook;
inline std::unique_ptr<AppleAuthClient> apple;

}  // namespace SocialClients
