#pragma once

#include <coroutine>
#include <memory>
#include <utility>

#include "engine/routines/Fiber.h"
#include "engine/scene/Time.h"

// What a routine can co_await, besides another routine or task: the waits below, and anything with `bool IsDone()`,
// such as a tween, a scene load, a future or the handle of a started routine.

// A wait that always gives up the rest of the step.
struct TimedWait {
    Fiber::Wait kind;
    double wakeTime = 0;

    bool await_ready() const { return false; }
    template <class Promise>
    void await_suspend(std::coroutine_handle<Promise> coroutine) const {
        coroutine.promise().Suspend(coroutine, kind).wakeTime = wakeTime;
    }
    void await_resume() const {}
};

// Goes on after the update hooks of the next frame.
[[nodiscard]] inline TimedWait NextFrame() {
    return {Fiber::Wait::NextFrame};
}
// Goes on at the end of this frame; from the end of a frame, at the end of the next.
[[nodiscard]] inline TimedWait EndOfFrame() {
    return {Fiber::Wait::EndOfFrame};
}
[[nodiscard]] inline TimedWait Seconds(double seconds) {
    return {Fiber::Wait::ScaledTime, Time::now() + seconds};
}
[[nodiscard]] inline TimedWait RealSeconds(double seconds) {
    return {Fiber::Wait::RealTime, Time::unscaledNow() + seconds};
}

// Goes on at once when the condition holds, and otherwise tests it in every later frame.
template <class Condition>
struct [[nodiscard]] ConditionWait {
    Condition condition;

    bool await_ready() { return static_cast<bool>(condition()); }
    template <class Promise>
    void await_suspend(std::coroutine_handle<Promise> coroutine) {
        Fiber& fiber = coroutine.promise().Suspend(coroutine, Fiber::Wait::Condition);
        fiber.awaiter = this;
        fiber.condition = [](void* self) { return static_cast<ConditionWait*>(self)->await_ready(); };
    }
    void await_resume() const {}
};

template <class Condition>
ConditionWait<Condition> Until(Condition condition) {
    return {std::move(condition)};
}
// The same for at most so many real seconds. Whoever waits then asks whether the condition holds.
template <class Condition>
auto Until(Condition condition, double longestSeconds) {
    return Until([condition = std::move(condition), limit = Time::unscaledNow() + longestSeconds]() mutable {
        return condition() || Time::unscaledNow() >= limit;
    });
}

template <class T>
concept Completing = requires(T& operation) { operation.IsDone(); };

template <Completing T>
auto operator co_await(T operation) {
    return Until([operation = std::move(operation)]() mutable { return operation.IsDone(); });
}

template <Completing T>
auto operator co_await(std::shared_ptr<T> operation) {
    return Until([operation = std::move(operation)] { return operation->IsDone(); });
}
