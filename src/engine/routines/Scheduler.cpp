#include "engine/routines/Scheduler.h"

#include <deque>

#include "engine/scene/Component.h"

namespace {

// Frame times are sums of floats: without this, 30 frames of 1/60 s could fall just short of half a second.
constexpr double kTimeTolerance = 1e-5;

// A deque, because handles point at fibers for good.
std::deque<Fiber> fiberStore;
std::vector<Fiber*> spareFibers;
std::vector<Fiber*> startedFibers;
std::vector<Fiber*> dueAtEndOfFrame;

Fiber& TakeFiber() {
    if (spareFibers.empty()) return fiberStore.emplace_back();
    Fiber& fiber = *spareFibers.back();
    spareFibers.pop_back();
    return fiber;
}

void RecycleStopped() {
    std::erase_if(startedFibers, [](Fiber* fiber) {
        if (!fiber->stopped || fiber->running) return false;
        *fiber = {.generation = fiber->generation + 1};
        spareFibers.push_back(fiber);
        return true;
    });
}

void FreeFrames(Fiber& fiber) {
    if (const auto root = std::exchange(fiber.root, {})) root.destroy();
}

void ReportFailure(const Component* owner, const std::exception_ptr& error) {
    try {
        std::rethrow_exception(error);
    } catch (const TaskCancelled&) {
    } catch (const std::exception& failure) {
        Errors::Report(owner ? "a routine of " + owner->Describe() : "a task", failure.what());
    }
}

}  // namespace

RoutineHandle Scheduler::Start(Routine routine, Component* owner, FiberKind kind) {
    if (owner && !owner->alive()) return {};
    Fiber& fiber = TakeFiber();
    const auto coroutine = std::exchange(routine.coroutine, {});
    coroutine.promise().fiber = &fiber;
    fiber.root = fiber.current = coroutine;
    fiber.rootError = &coroutine.promise().error;
    fiber.kind = kind;
    fiber.owner = owner;
    if (owner) {
        fiber.nextOfOwner = std::exchange(owner->firstFiber_, &fiber);
        fiber.linkOfOwner = &owner->firstFiber_;
        if (fiber.nextOfOwner) fiber.nextOfOwner->linkOfOwner = &fiber.nextOfOwner;
    }
    startedFibers.push_back(&fiber);
    const RoutineHandle handle(fiber);
    Resume(fiber);
    return handle;
}

void Scheduler::Resume(Fiber& fiber) {
    fiber.running = true;
    fiber.current.resume();
    fiber.running = false;
    if (fiber.root.done()) {
        if (*fiber.rootError) ReportFailure(fiber.owner, *fiber.rootError);
        Stop(fiber);
    }
    if (fiber.stopped) FreeFrames(fiber);
}

void Scheduler::Stop(Fiber& fiber) {
    if (std::exchange(fiber.stopped, true)) return;
    if (fiber.linkOfOwner) *fiber.linkOfOwner = fiber.nextOfOwner;
    if (fiber.nextOfOwner) fiber.nextOfOwner->linkOfOwner = fiber.linkOfOwner;
    if (!fiber.running) FreeFrames(fiber);
}

void Scheduler::StopRoutinesOf(Component& owner) {
    // Freeing a routine's locals can stop others, so each search starts over.
    for (Fiber* fiber = owner.firstFiber_; fiber;) {
        const bool isRoutine = fiber->kind == FiberKind::Routine;
        if (isRoutine) Stop(*fiber);
        fiber = isRoutine ? owner.firstFiber_ : fiber->nextOfOwner;
    }
}

bool Scheduler::RunsAnyOf(const Component& owner) {
    return owner.firstFiber_ != nullptr;
}

void Scheduler::StopAllOf(Component& owner) {
    while (owner.firstFiber_) Stop(*owner.firstFiber_);
}

void Scheduler::StopOwnerless() {
    for (size_t i = 0; i < startedFibers.size(); ++i) {
        if (!startedFibers[i]->owner) Stop(*startedFibers[i]);
    }
}

void Scheduler::StopEverything() {
    for (size_t i = 0; i < startedFibers.size(); ++i) Stop(*startedFibers[i]);
    RecycleStopped();
}

bool Scheduler::IsDue(Fiber& fiber) {
    if (fiber.stopped || fiber.waitFrame == Time::frame()) return false;
    switch (fiber.wait) {
        case Fiber::Wait::NextFrame: return true;
        case Fiber::Wait::EndOfFrame: return false;
        case Fiber::Wait::ScaledTime: return Time::now() + kTimeTolerance >= fiber.wakeTime;
        case Fiber::Wait::RealTime: return Time::unscaledNow() + kTimeTolerance >= fiber.wakeTime;
        case Fiber::Wait::Condition: break;
    }
    // The condition lives in the routine's frame, and may stop the routine.
    bool holds = false;
    fiber.running = true;
    try {
        holds = fiber.condition(fiber.awaiter);
    } catch (...) {
        ReportFailure(fiber.owner, std::current_exception());
        Stop(fiber);
    }
    fiber.running = false;
    if (fiber.stopped) FreeFrames(fiber);
    return holds && !fiber.stopped;
}

void Scheduler::ResumeForFrame() {
    for (size_t i = 0; i < startedFibers.size(); ++i) {
        if (Fiber& fiber = *startedFibers[i]; IsDue(fiber)) Resume(fiber);
    }
}

void Scheduler::ResumeForEndOfFrame() {
    dueAtEndOfFrame.clear();
    for (Fiber* fiber : startedFibers) {
        if (fiber->wait == Fiber::Wait::EndOfFrame) dueAtEndOfFrame.push_back(fiber);
    }
    for (Fiber* fiber : dueAtEndOfFrame) {
        if (!fiber->stopped) Resume(*fiber);
    }
    RecycleStopped();
}

void Scheduler::ResumeWhilePaused() {
    for (size_t i = 0; i < startedFibers.size(); ++i) {
        Fiber& fiber = *startedFibers[i];
        if (!fiber.goesOnWhilePaused) continue;
        // The frame in which it last waited is over.
        fiber.waitFrame = -1;
        if (IsDue(fiber)) Resume(fiber);
    }
}

void RoutineHandle::Stop() const {
    if (running()) Scheduler::Stop(*fiber);
}

void RoutineHandle::GoOnWhilePaused() const {
    if (running()) fiber->goesOnWhilePaused = true;
}

RoutineHandle Tasks::Launch(Routine routine, Component* owner) {
    return Scheduler::Start(std::move(routine), owner, FiberKind::Task);
}

void Tasks::StopAll() {
    Scheduler::StopOwnerless();
}
