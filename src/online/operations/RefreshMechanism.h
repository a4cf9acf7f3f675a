#pragma once

#include "engine/scene/Component.h"
#include "engine/time/DateTime.h"

// The timer between two refreshes: a long interval that can be cut short, though never below a minimum gap.
class RefreshMechanism {
public:
    RefreshMechanism(Component* runner, float refreshTimerSeconds, float forceRefreshCooldown)
        : runner(runner), refreshTimerSeconds(refreshTimerSeconds), forceRefreshCooldown(forceRefreshCooldown) {}
    RefreshMechanism(const RefreshMechanism&) = delete;
    ~RefreshMechanism() { refreshRunning.Stop(); }

    // Something to co_await. All callers share one wait; there is none while the runner is not enabled.
    RoutineHandle WaitForRefresh();
    // Has no effect during the minimum gap.
    void ForceRefresh() { forceRefreshRequired = true; }
    // Turn it off for what may be refreshed without the server's clock.
    void EnableTimeValidaton(bool enabled) { serverTimeValidation = enabled; }
    // Begins the minimum gap anew.
    void Reset();

private:
    Routine Wait();
    bool TimeIsTrusted() const;

    Ref<Component> runner;
    float refreshTimerSeconds;
    float forceRefreshCooldown;
    DateTime lastRefresh;
    bool forceRefreshRequired = false;
    bool serverTimeValidation = true;
    RoutineHandle refreshRunning;
};
