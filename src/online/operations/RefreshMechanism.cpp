#include "online/operations/RefreshMechanism.h"

#include "core/time/TimerUtility.h"
#include "online/session/OnlineManager.h"

RoutineHandle RefreshMechanism::WaitForRefresh() {
    if (!runner || !runner->activeAndEnabled()) return {};
    if (!refreshRunning) refreshRunning = runner->StartRoutine(Wait());
    return refreshRunning;
}

void RefreshMechanism::Reset() {
    lastRefresh = TimerUtility::CurrentTime();
}

bool RefreshMechanism::TimeIsTrusted() const {
    return !serverTimeValidation || (OnlineManager::exists() && OnlineManager::instance()->IsCurrentTimeValid());
}

Routine RefreshMechanism::Wait() {
    co_await Until([this] { return TimeIsTrusted(); });
    // The last one may have been dated by a device's clock that was years ahead.
    const double sinceLast = std::max((TimerUtility::CurrentTime() - lastRefresh).totalSeconds(), 0.0);
    // Not in game time, which stands still for as long as a video covers a battle.
    if (sinceLast < forceRefreshCooldown) co_await RealSeconds(forceRefreshCooldown - sinceLast);

    forceRefreshRequired = false;
    co_await Until([this] { return forceRefreshRequired; }, refreshTimerSeconds);
    co_await Until([this] { return TimeIsTrusted(); });
    Reset();
}
