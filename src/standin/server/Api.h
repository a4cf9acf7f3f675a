#pragma once

#include <functional>
#include <string>

#include "engine/base/OrderedMap.h"
#include "engine/codec/Value.h"
#include "engine/time/DateTime.h"

// A request as a service of the server sees it.
struct ApiRequest {
    // Empty when there is no such header. Letter case does not matter.
    std::string Header(std::string_view name) const;

    std::string method;
    std::string path;
    OrderedMap<std::string, std::string> query, headers;
    // Null for a GET.
    Value body;
    std::string bearerToken;
    std::string deviceId;
    // Set on the paths that need a login.
    std::string playerId;
    // Set on the paths that also need a hosted user.
    std::string hostedUserId;
    DateTime now;
};

// A reply as it goes over the wire.
struct RawReply {
    int status = 200;
    std::string body;
    std::string contentType = "application/json";
};

// Thrown by a service to refuse a request. What the request has changed so far is undone.
class ApiRefusal : public GameError {
public:
    static constexpr int kBadRequest = 1000;
    static constexpr int kNotFound = 1004;
    static constexpr int kNotLoggedIn = 2001;
    static constexpr int kTokenExpired = 2002;
    static constexpr int kWrongSecret = 3001;
    static constexpr int kAnotherDevice = 3004;

    ApiRefusal(int status, int errorCode, const std::string& message)
        : GameError(message), status(status), errorCode(errorCode) {}

    RawReply Reply() const;

    int status;
    int errorCode;
};

// The paths that the server answers. A path that ends in '*' stands for all that begin so.
class ApiRoutes {
public:
    // Returns the `data` of the envelope.
    using Handler = std::function<Value(const ApiRequest&)>;
    using RawHandler = std::function<RawReply(const ApiRequest&)>;

    // A player is proved by the bearer token, and a hosted user beside them by `Hosted::kUserTokenHeader`.
    enum class Access { Anyone, Player, PlayerAndHostedUser };

    struct Route {
        std::string method;
        std::string path;
        Access access;
        RawHandler handle;
    };

    void Add(std::string method, std::string path, Handler handle, Access access = Access::Player);
    void AddRaw(std::string method, std::string path, RawHandler handle, Access access = Access::Player);
    // Refuses a request that has none.
    const Route& Find(const ApiRequest& request) const;

private:
    List<Route> routes;
};

// Reads the JSON of a file under the assets folder. A fault names the file.
Value ParseServerFile(std::string_view path, std::string_view text);
