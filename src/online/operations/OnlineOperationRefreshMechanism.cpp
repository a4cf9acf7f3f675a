/*
 * Runs an operation in a loop on the runner component. Initialize must come before Refresh, which
 * starts the loop once and afterwards only forces the next run. The RefreshMechanism does the
 * timing, and its presence marks the loop as started.
 */
#include "online/operations/OnlineOperationRefreshMechanism.h"

namespace {
constexpr double kSecondsToRetry = 30;
}

void OnlineOperationRefreshMechanism::Initialize(OnlineOperation& operation, Component* runner,
                                                 std::function<bool()> restriction) {
    onlineOperation = &operation;
    loopRunner = runner;
    loopRestriction = std::move(restriction);
}

void OnlineOperationRefreshMechanism::Refresh() {
    if (operationRefreshMechanism) return operationRefreshMechanism->ForceRefresh();
    // Minutes become seconds: 3600 between runs and 120 of cooldown. It must exist before the loop
    // starts, because Loop uses it after the first call.
    operationRefreshMechanism.emplace(loopRunner, refreshTimeMinutes * 60, refreshPreventionMinutes * 60);
    loopRoutine = loopRunner->StartRoutine(Loop());
}

void OnlineOperationRefreshMechanism::Stop() {
    // The loop is stopped first, since it reads the mechanism that the next line destroys.
    loopRoutine.Stop();
    operationRefreshMechanism.reset();
}

void OnlineOperationRefreshMechanism::Reset() {
    if (operationRefreshMechanism) operationRefreshMechanism->Reset();
}

Routine OnlineOperationRefreshMechanism::Loop() {
    co_await Until(loopRestriction);
    while (loopRunner->activeAndEnabled()) {
        const bool succeeded = co_await onlineOperation->GvOnlineApiCall();
        const RoutineHandle nextRun = operationRefreshMechanism->WaitForRefresh();
        // One lost reply would otherwise close the shop for an hour. The wait for the next run goes on meanwhile.
        const double retry = Time::unscaledNow() + kSecondsToRetry;
        // A call that fails at second 100 is repeated at 130, or sooner if the regular wait ends
        // first. The cooldown does not hold the retry back, as it is part of that wait.
        co_await Until([&] { return nextRun.IsDone() || (!succeeded && Time::unscaledNow() >= retry); });
    }
}
