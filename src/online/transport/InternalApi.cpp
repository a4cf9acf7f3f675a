/*
 * Carries calls to the game server and turns the replies into answers. Exchange sends through
 * SendOnce, which builds the request, reads the reply on a worker and then runs the payload's
 * OnAfterDeserialize. If the token has expired, Exchange renews it and sends once more. Login and
 * renewal take the same path and then replace accessToken, which CreateWebRequest reads afresh for
 * each send. Accepted POSTs are counted in confirmed, by which AskUntilCurrent notices an outdated
 * answer.
 */
#include "online/transport/InternalApi.h"

#include "core/events/GlobalCallbacks.h"
#include "core/events/NotificationCenter.h"
#include "engine/codec/Jwt.h"
#include "engine/platform/Platform.h"
#include "engine/routines/Workers.h"
#include "engine/text/Format.h"
#include "engine/text/Utf8.h"
#include "engine/time/Clock.h"
#include "publisher_sdk/QuillstoneSDK.h"
#include "publisher_sdk/ServerAddress.h"
#include "telemetry/crash/CrashlyticsManager.h"

namespace {

constexpr int kHttpOk = 200;
constexpr int kHttpUnauthorized = 401;
constexpr int kLongestLoggedReply = 500;
constexpr std::string_view kLoginPath = "/v2/auth/login";
constexpr std::string_view kRefreshPath = "/v2/auth/refresh";

// The envelope inside an HTTP 200 reply. Its code is separate from the HTTP status and can still
// refuse the call.
struct HttpResponseObject {
    FIELDS(code, status, data)

    int code = 0;
    std::string status;
    Value data;
};

// Status 401 alone does not tell the cases apart: errorCode 2002 leads to a renewal, 3004 to the
// notice about another device.
bool IsUnauthorized(const std::optional<GvOnlineError>& error, int errorCode) {
    return error && error->code == kHttpUnauthorized && error->errorCode == errorCode;
}

GvOnlineError ReadError(const std::string& url, const HttpResponse& reply) {
    try {
        auto error = FromJson<GvOnlineError>(reply.body);
        // The HTTP status replaces any code in the body, because the checks for renewal and retry
        // go by it.
        error.code = reply.status;
        return error;
    } catch (const GameError&) {
        CrashlyticsManager::LogCustom(Format(
            "MakeApiCall: exception detected! [url = {0}, code = {1}, status = {2}, errorCode = {3}, message = {4}]",
            url, reply.status, reply.error, 0, Utf8::Substring(reply.body, 0, kLongestLoggedReply)));
        // With errorCode 0, a 401 whose body cannot be read is not taken for an expired token and
        // starts no renewal.
        return {reply.status, reply.error, 0, reply.body};
    }
}

}  // namespace

std::string InternalApi::ServerUrl() {
    return ServerAddress::Root();
}

HttpRequest InternalApi::CreateWebRequest(std::string_view api, ApiMethodType i_requestType, std::string body) const {
    HttpRequest request{.url = ServerUrl().append(api)};
    if (i_requestType == ApiMethodType::POST) {
        request.method = HttpMethod::Post;
        request.body = std::move(body);
    }
    // Left out before the first login, when there is no token yet.
    if (accessToken) request.headers.Add("Authorization", "Bearer " + accessToken->session);
    request.headers.Add("Content-Type", "application/json");
    request.headers.Add("Accept", "application/json");
    request.headers.Add("Version", Platform::kAppVersion);
    request.headers.Add("X-Device-Uuid", QuillstoneSDK::Instance().Qsdid());
    request.headers.Add("OS", "Android");
    if (requestTimeoutSeconds > 0) request.timeoutSeconds = requestTimeoutSeconds;
    return request;
}

// Static, with the session passed by value, so that the coroutine itself holds the session until
// it ends, even if the caller lets go of it.
Task<InternalApi::Response> InternalApi::Exchange(std::shared_ptr<InternalApi> session, Call call) {
    Response response = co_await session->SendOnce(call);
    // The renewal is itself a call through Exchange. Without the check of the path, a refused
    // renewal would start another one, and so on without end.
    if (IsUnauthorized(response.error, GvOnlineError::kTokenExpired) && call.api != kRefreshPath) {
        const auto refreshed = co_await session->RefreshTokenApiCall();
        // The idempotency key stays the same, and SendOnce picks up the new token. If the renewal
        // failed, the first 401 remains the answer.
        if (refreshed.payload) response = co_await session->SendOnce(call);
    }
    if (IsUnauthorized(response.error, GvOnlineError::kAnotherDevice))
        GlobalCallbacks::OnAnotherDeviceLoggedIn.NotifyAction();
    // Counted before the caller gets the answer, so a question under way in AskUntilCurrent finds
    // a higher count and is put again.
    if (call.method == ApiMethodType::POST && response.accepted) ++session->confirmed[call.api];
    co_return response;
}

// Adds up the counts of the paths that begin with the prefix: with "/a/x" at 2, "/a/y" at 1 and
// "/b" at 4, "/a" gives 3. Counts never fall, so an equal sum means that no such POST was accepted
// in between.
int InternalApi::CountConfirmed(std::string_view changes) const {
    int count = 0;
    for (const auto& [path, times] : confirmed) count += path.starts_with(changes) ? times : 0;
    return count;
}

Task<InternalApi::Response> InternalApi::SendOnce(Call call) const {
    HttpRequest request = CreateWebRequest(call.api, call.method, call.body);
    if (!call.idempotencyKey.empty()) request.headers.Add(kIdempotencyKeyHeader, call.idempotencyKey);
    HttpResponse reply = co_await Http::Send(request);
    if (reply.status != kHttpOk) co_return Response{.error = ReadError(request.url, reply)};

    // The lambda owns the body and a plain function pointer, and touches nothing of the session
    // while on the worker.
    const Response response = co_await Workers::Run([body = std::move(reply.body), read = call.read]() -> Response {
        try {
            const auto envelope = FromJson<HttpResponseObject>(body);
            // A refusal here has neither payload nor error. GetApiResultStatus sees NoError in it,
            // so the retrying callers do not try again.
            if (envelope.code != kHttpOk) return {};
            return {.payload = envelope.data.IsNull() ? nullptr : read(envelope.data), .accepted = true};
        } catch (const GameError&) {
            // The reader's message may quote the reply, which may hold a token.
            return {.error =
                        GvOnlineError{kHttpOk, "unreadable", GvOnlineError::kMadeByClient, "the reply cannot be read"}};
        }
    });
    if (response.payload) response.payload->OnAfterDeserialize();
    co_return response;
}

Task<AsyncResponse<LoginResult>> InternalApi::LoginApiCall(LoginRequest request) {
    // Keeps the session alive for the lines after the await, which write to its members.
    const auto self = shared_from_this();
    auto response = co_await MakeApiCall<LoginResult>(std::string(kLoginPath), ApiMethodType::POST, request);
    // A login without a token is emptied of payload and acceptance alike, and any earlier tokens
    // stay in place.
    if (response.payload && response.payload->access_token.empty()) response = {};
    if (response.payload) {
        if (accessToken) CrashlyticsManager::LogCustom("Login called multiple times?");
        accessToken = {response.payload->access_token, response.payload->refresh_token};
        playerId = request.id;
    }
    co_return response;
}

Task<AsyncResponse<RefreshTokenResult>> InternalApi::RefreshTokenApiCall() {
    const auto self = shared_from_this();
    const RefreshTokenRequest request{.refresh_token = accessToken ? accessToken->refresh : ""};
    auto response = co_await MakeApiCall<RefreshTokenResult>(std::string(kRefreshPath), ApiMethodType::POST, request);
    if (response.payload && response.payload->access_token.empty()) response = {};
    if (response.payload) accessToken = {response.payload->access_token, response.payload->refresh_token};
    // On the refresh path this error means that the renewal itself was refused. Other failures,
    // such as a lost connection, post nothing.
    if (IsUnauthorized(response.error, GvOnlineError::kTokenExpired))
        NotificationCenter::PostNotification("SessionRefused");
    co_return response;
}

DateTime InternalApi::ExpireDateForAccessToken() const {
    try {
        return DateTime::FromUnixSeconds(Jwt::UnverifiedPayload(SessionToken()).At("exp").AsLong());
    } catch (const GameError&) {
        return Clock::UtcNow().AddHours(1);
    }
}
