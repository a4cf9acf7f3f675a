#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "engine/codec/Records.h"
#include "engine/net/Http.h"
#include "engine/routines/Task.h"
#include "engine/time/DateTime.h"
#include "online/transport/GvOnlineError.h"
#include "online/transport/SessionRecords.h"

ENUM(ApiMethodType, POST = 1, GET = 3);

// The player's session with the game server, through which every call goes. It holds the tokens, renews an expired one
// once in a call, and announces a takeover by another device. A call never throws, and keeps the session alive.
class InternalApi : public std::enable_shared_from_this<InternalApi> {
public:
    struct AccessToken {
        std::string session;
        std::string refresh;
    };

    static std::string ServerUrl();

    // Calls with one key are tries of one request: the server carries it out once, and repeats its answer.
    template <class TResult, class TRequest = GvOnlineRequestCommon>
    Task<AsyncResponse<TResult>> MakeApiCall(std::string i_api, ApiMethodType i_requestType,
                                             const TRequest& i_request = {}, std::string idempotencyKey = {}) {
        const auto read = [](const Value& data) -> std::shared_ptr<GvOnlineResultCommon> {
            return std::make_shared<TResult>(FromValue<TResult>(data));
        };
        return Typed<TResult>(Exchange(
            shared_from_this(), {std::move(i_api), i_requestType, ToJson(i_request), read, std::move(idempotencyKey)}));
    }
    // For a question about what the player can change meanwhile. An answer from before such a change would undo it, so
    // the question is put again. `changes` is how the paths of those changes begin.
    template <class Question>
    std::invoke_result_t<Question> AskUntilCurrent(std::string changes, Question ask) {
        const auto self = shared_from_this();
        while (true) {
            const int before = CountConfirmed(changes);
            auto answer = co_await ask();
            if (CountConfirmed(changes) == before) co_return answer;
        }
    }
    // These two take over the tokens that they are answered with.
    Task<AsyncResponse<LoginResult>> LoginApiCall(LoginRequest request);
    Task<AsyncResponse<RefreshTokenResult>> RefreshTokenApiCall();

    HttpRequest CreateWebRequest(std::string_view api, ApiMethodType i_requestType, std::string body) const;
    std::string SessionToken() const { return accessToken ? accessToken->session : ""; }
    // An hour from now when there is no readable token.
    DateTime ExpireDateForAccessToken() const;

    std::string playerId;
    // At 0 the HTTP client's own limit holds.
    int requestTimeoutSeconds = 0;

private:
    using Response = AsyncResponse<GvOnlineResultCommon>;

    struct Call {
        std::string api;
        ApiMethodType method;
        std::string body;
        // Runs on a worker.
        std::shared_ptr<GvOnlineResultCommon> (*read)(const Value& data);
        std::string idempotencyKey;
    };

    template <class TResult>
    static Task<AsyncResponse<TResult>> Typed(Task<Response> exchange) {
        Response response = co_await exchange;
        co_return AsyncResponse<TResult>{std::static_pointer_cast<TResult>(response.payload), std::move(response.error),
                                         response.accepted};
    }
    static Task<Response> Exchange(std::shared_ptr<InternalApi> session, Call call);
    Task<Response> SendOnce(Call call) const;
    int CountConfirmed(std::string_view changes) const;

    std::optional<AccessToken> accessToken;
    // By path, how many POSTs the server has accepted.
    OrderedMap<std::string, int> confirmed;
};
