#include "online/transport/AsyncRequest.h"

#include "engine/text/Format.h"
#include "telemetry/crash/CrashlyticsManager.h"

ApiResultStatus GetApiResultStatus(const std::optional<GvOnlineError>& error) {
    constexpr int kUnauthorized = 401;
    constexpr int kRequestTimeout = 408;
    constexpr int kTooManyRequests = 429;
    if (!error) return ApiResultStatus::NoError;
    // That the token could not be renewed says nothing about what was asked, which an earlier try may have done.
    const bool isTokenExpired = error->code == kUnauthorized && error->errorCode == GvOnlineError::kTokenExpired;
    const bool refused =
        error->code / 100 == 4 && error->code != kRequestTimeout && error->code != kTooManyRequests && !isTokenExpired;
    return refused ? ApiResultStatus::ApiError : ApiResultStatus::ServerError;
}

void LogError(std::string_view resultType, const GvOnlineError& error) {
    CrashlyticsManager::LogCustom(Format("{0}: failed. Error {1}: {2}", resultType, error.code, error.message), false);
}

void LogMissingSession() {
    Errors::Report("AsyncRequest", "No internal api set");
}
