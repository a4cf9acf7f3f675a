#pragma once

#include "online/operations/OnlineOperation.h"
#include "online/transport/SessionRecords.h"

// Logs in with the identity from the save, and passes on the flags that come with the reply.
class LoginOp : public OnlineOperation {
public:
    using FlagMap = OrderedMap<std::string, GvOnline::Flag>;

    LoginOp(std::string i_playerId, std::string i_playerSecret)
        : loginRequest{.id = std::move(i_playerId), .secret = std::move(i_playerSecret)} {}

    const std::string& PlayerId() const { return loginRequest.id; }
    const std::string& Secret() const { return loginRequest.secret; }
    const FlagMap& Flags() const { return flags; }
    // -1 until a login has answered.
    int status() const { return status_; }
    const std::string& firebase_id() const { return firebase_id_; }

    Task<bool> GvOnlineApiCall() override;

private:
    void RefreshFlags(const LoginResult& loginResult);

    LoginRequest loginRequest;
    FlagMap flags;
    int status_ = -1;
    std::string firebase_id_;
};

// Sets the game's clock by the server's.
class RefreshTimeOperation : public OnlineOperation {
public:
    Task<bool> GvOnlineApiCall() override;
};
