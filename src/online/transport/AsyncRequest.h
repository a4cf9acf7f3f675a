#pragma once

#include "engine/codec/Crypto.h"
#include "engine/routines/AsyncLock.h"
#include "engine/scene/Delegate.h"
#include "online/transport/InternalApi.h"

ENUM(ApiResultStatus, NoError, ApiError, ServerError);

// A failure on the server's side, or on the way there, is worth another try. A refusal of the request is final.
ApiResultStatus GetApiResultStatus(const std::optional<GvOnlineError>& error);
void LogError(std::string_view resultType, const GvOnlineError& error);
void LogMissingSession();

// One path of the server, with the records that it takes and gives.
template <class TRequest, class TResult>
class AsyncRequest {
public:
    AsyncRequest(std::string endpoint, ApiMethodType methodType)
        : endpoint(std::move(endpoint)), methodType(methodType) {}

    void SetUserSession(std::shared_ptr<InternalApi> session) { internalApi = std::move(session); }

    // Answers nothing, and sends nothing, without a session.
    Task<std::optional<AsyncResponse<TResult>>> MakeApiCall(TRequest request, std::string idempotencyKey = {}) {
        if (internalApi)
            co_return co_await internalApi->template MakeApiCall<TResult>(endpoint, methodType, request,
                                                                          idempotencyKey);
        LogMissingSession();
        co_return std::nullopt;
    }

private:
    std::string endpoint;
    ApiMethodType methodType;
    std::shared_ptr<InternalApi> internalApi;
};

// A path whose calls go one at a time, and are each tried three times before they answer with a time-out. It must
// outlive its calls.
template <class TRequest, class TResult>
class AsyncRequestWithRetry {
public:
    AsyncRequestWithRetry(std::string api, ApiMethodType methodType) : asyncRequest(std::move(api), methodType) {}

    void SetUserSession(std::shared_ptr<InternalApi> sessionApi) { asyncRequest.SetUserSession(std::move(sessionApi)); }

    Task<AsyncResponse<TResult>> StartRequest(TRequest request = {}) {
        const auto turn = co_await requestSemaphore.Acquire();
        const std::string idempotencyKey = Crypto::NewGuid();
        for (int attempt = 0; attempt < retryAttemptsCount; ++attempt) {
            const auto response = co_await asyncRequest.MakeApiCall(request, idempotencyKey);
            if (response && GetApiResultStatus(response->error) != ApiResultStatus::ServerError) co_return *response;
            if (response) LogError(TypeName<TResult>(), *response->error);
            co_await RealSeconds(retryTimerSec + attempt * increaseTimerOnFailSec);
        }
        co_return AsyncResponse<TResult>{.error = requestTimeout};
    }

private:
    static constexpr int retryAttemptsCount = 3;
    static constexpr int retryTimerSec = 15;
    static constexpr int increaseTimerOnFailSec = 2;
    static inline const GvOnlineError requestTimeout{408, "timeout", GvOnlineError::kMadeByClient,
                                                     "maximum retries reached"};

    AsyncRequest<TRequest, TResult> asyncRequest;
    AsyncLock requestSemaphore;
};

// Repeats a call, with growing pauses and without a limit, until the server gives a real answer, and keeps that answer.
// It must outlive its routine.
template <class T>
class ApiRequestWithRetryMechanismForResult {
public:
    using OnApiCall = std::function<Task<AsyncResponse<T>>()>;

    const std::shared_ptr<T>& LastRetrieved() const { return last.payload; }
    const std::optional<GvOnlineError>& RetrieveError() const { return last.error; }
    bool RefreshRunning() const { return refreshRunning.held(); }

    // Ends at once while another refresh is running.
    Routine Refresh(OnApiCall i_apiCall) {
        if (RefreshRunning()) co_return;
        const auto turn = co_await refreshRunning.Acquire();
        for (int pause = retryTimerSec;; pause += increaseTimerOnFailSec) {
            AsyncResponse<T> response = co_await i_apiCall();
            if (GetApiResultStatus(response.error) != ApiResultStatus::ServerError) {
                last = std::move(response);
                co_return;
            }
            LogError(TypeName<T>(), *response.error);
            co_await Seconds(pause);
        }
    }

private:
    static constexpr int retryTimerSec = 5;
    static constexpr int increaseTimerOnFailSec = 2;

    AsyncResponse<T> last;
    AsyncLock refreshRunning;
};
