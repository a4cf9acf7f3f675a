#include "online/operations/OnlineOperationRefreshMechanism.h"

void OnlineOperationRefreshMechanism::Initialize(OnlineOperation& operation, Component* runner,
                                                 std::function<bool()> restriction) {
    onlineOperation = &operation;
    loopRunner = runner;
    loopRestriction = std::move(restriction);
}

void OnlineOperationRefreshMechanism::Refresh() {
    if (operationRefreshMechanism) return operationRefreshMechanism->ForceRefresh();
    operationRefreshMechanism.emplace(loopRunner, refreshTimeMinutes * 60, refreshPreventionMinutes * 60);
    loopRoutine = loopRunner->StartRoutine(Loop());
}

void OnlineOperationRefreshMechanism::Stop() {
    loopRoutine.Stop();
    operationRefreshMechanism.reset();
}

void OnlineOperationRefreshMechanism::Reset() {
    if (operationRefreshMechanism) operationRefreshMechanism->Reset();
}

Routine OnlineOperationRefreshMechanism::Loop() {
    co_await Until(loopRestriction);
    while (loopRunner->activeAndEnabled()) {
        co_await onlineOperation->GvOnlineApiCall();
        co_await operationRefreshMechanism->WaitForRefresh();
    }
}
