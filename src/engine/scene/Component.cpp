/*
 * Carries out what a component needs from the lifecycle and the scheduler: switching it on or off,
 * running its routines and destroying it.
 */
#include "engine/scene/Component.h"

#include "engine/routines/Scheduler.h"
#include "engine/scene/Lifecycle.h"

REGISTER_COMPONENT(Component)
REGISTER_ACTIONS(Component, SetEnabled)

std::string Component::Describe() const {
    return fmt::format("{} ({})", gameObject_->path(), componentType_->name);
}

void Component::SetEnabled(bool enabled) {
    enabled_ = enabled;
    Lifecycle::Refresh(*this);
}

RoutineHandle Component::StartRoutine(Routine routine) {
    // The caller gets an empty handle, and the routine's first step does not run.
    if (!gameObject_->activeInHierarchy()) return {};
    return Scheduler::Start(std::move(routine), this, FiberKind::Routine);
}

void Component::StopAllRoutines() {
    Scheduler::StopRoutinesOf(*this);
}

void DestroyComponent(Component* component) {
    if (component) Lifecycle::DestroyLater(*component);
}
