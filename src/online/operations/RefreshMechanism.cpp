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
    const double gapLeft = forceRefreshCooldown - (TimerUtility::CurrentTime() - lastRefresh).totalSeconds();
    if (gapLeft > 0) co_await Seconds(gapLeft);

    forceRefreshRequired = false;
    const double due = Time::unscaledNow() + refreshTimerSeconds;
    co_await Until([this, due] { return forceRefreshRequired || Time::unscaledNow() >= due; });
    co_await Until([this] { return TimeIsTrusted(); });
    Reset();
}
