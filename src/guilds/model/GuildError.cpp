#include "guilds/model/GuildError.h"

#include "telemetry/crash/CrashlyticsManager.h"

namespace {

// The refusals that a player can do something about.
bool IsUserError(GuildError error) {
    return error >= GuildError::GuildNameTaken && error <= GuildError::RewardNotReached && !EnumName(error).empty();
}

}  // namespace

GuildError ErrorHelper::GetError(const std::optional<GvOnlineError>& onlineError) {
    constexpr int kRefused = 400, kTimedOut = 408, kBusy = 429;
    if (!onlineError) {
        CrashlyticsManager::LogCustom("GVOnlineError is NULL");
        return GuildError::UnkownError;
    }
    const auto refusal = static_cast<GuildError>(onlineError->errorCode);
    switch (onlineError->code) {
        case kRefused: return IsUserError(refusal) ? refusal : GuildError::UnkownError;
        case kTimedOut: return GuildError::MaximumRetryAttemptsReached;
        case kBusy: return GuildError::AlreadyRunning;
        default: return GuildError::UnkownError;
    }
}
