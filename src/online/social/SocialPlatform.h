#pragma once

#include <string>

#include "engine/scene/Delegate.h"
#include "online/hosted/LoginType.h"

// One outside identity provider. It signs the player in there, and supplies the credential with which the hosted
// service is signed in. Each callback is called once.
class SocialPlatform : public Object {
public:
    enum class LoginStatus { eLoginFailed, eLoginCanceled, eUnkownError, eSuccess };
    using OnInitializedFinished = Delegate<void(bool i_success)>;
    using OnLoginFinished = Delegate<void(LoginStatus i_status)>;
    using OnLoggedOutFinished = Callback;

    virtual void Initialize(OnInitializedFinished i_initCB) = 0;
    virtual void Login(OnLoginFinished i_loginCB) = 0;
    virtual void Logout(OnLoggedOutFinished i_logoutCB) = 0;
    virtual bool IsLoggedIn() const = 0;
    // These two are empty when there is none.
    virtual std::string GetAuthToken() const = 0;
    virtual std::string GetAuthNonce() const = 0;
    virtual std::string firebaseProviderId() const = 0;
    virtual LoginType firebaseLoginType() const = 0;
};
