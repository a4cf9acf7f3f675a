#pragma once

#include <functional>
#include <optional>

#include "online/operations/OnlineOperation.h"
#include "online/operations/RefreshMechanism.h"

// A refresh loop: it runs an operation as soon as a condition holds, and then every hour or when forced. A run that
// fails is soon repeated.
class OnlineOperationRefreshMechanism {
public:
    ~OnlineOperationRefreshMechanism() { Stop(); }

    // The operation must outlive the loop.
    void Initialize(OnlineOperation& operation, Component* runner, std::function<bool()> restriction);
    // The first call starts the loop; later ones force it.
    void Refresh();
    void Stop();
    void Reset();

private:
    static constexpr int refreshTimeMinutes = 60;
    static constexpr int refreshPreventionMinutes = 2;

    Routine Loop();

    OnlineOperation* onlineOperation = nullptr;
    std::optional<RefreshMechanism> operationRefreshMechanism;
    RoutineHandle loopRoutine;
    std::function<bool()> loopRestriction;
    Ref<Component> loopRunner;
};
