#pragma once

#include <coroutine>
#include <exception>
#include <optional>
#include <utility>

#include "engine/routines/Future.h"
#include "engine/routines/Waits.h"

namespace TaskDetail {

struct PromiseBase {
    // Hands control back to the coroutine that awaited this one, unless the fiber was stopped meanwhile.
    struct Return {
        bool await_ready() const noexcept { return false; }
        template <class Promise>
        std::coroutine_handle<> await_suspend(std::coroutine_handle<Promise> coroutine) const noexcept {
            const PromiseBase& promise = coroutine.promise();
            return promise.caller && !promise.fiber->stopped ? promise.caller : std::noop_coroutine();
        }
        void await_resume() const noexcept {}
    };

    std::suspend_always initial_suspend() const noexcept { return {}; }
    Return final_suspend() const noexcept { return {}; }
    void unhandled_exception() { error = std::current_exception(); }

    Fiber& Suspend(std::coroutine_handle<> at, Fiber::Wait wait) const {
        fiber->current = at;
        fiber->wait = wait;
        fiber->waitFrame = Time::frame();
        return *fiber;
    }

    Fiber* fiber = nullptr;
    std::coroutine_handle<> caller;
    std::exception_ptr error;
};

template <class T>
struct PromiseResult : PromiseBase {
    void return_value(T result) { value = std::move(result); }
    std::optional<T> value;
};

template <>
struct PromiseResult<void> : PromiseBase {
    void return_void() const {}
};

}  // namespace TaskDetail

// A coroutine with a result. It does nothing until it is started or awaited. Awaiting it runs it as a part of the
// caller: it stops with the caller, and its result or error arrives there.
// Take parameters by value, and never write one as a capturing lambda.
template <class T = void>
class [[nodiscard]] Task {
public:
    struct promise_type : TaskDetail::PromiseResult<T> {
        Task get_return_object() { return Task(std::coroutine_handle<promise_type>::from_promise(*this)); }
    };

    Task(Task&& other) noexcept : coroutine(std::exchange(other.coroutine, {})) {}
    Task& operator=(Task other) noexcept {
        std::swap(coroutine, other.coroutine);
        return *this;
    }
    ~Task() {
        if (coroutine) coroutine.destroy();
    }

    bool await_ready() const { return false; }
    template <class Promise>
    std::coroutine_handle<> await_suspend(std::coroutine_handle<Promise> caller) const {
        coroutine.promise().fiber = caller.promise().fiber;
        coroutine.promise().caller = caller;
        if (caller.promise().fiber->stopped) return std::noop_coroutine();
        return coroutine;
    }
    T await_resume() const {
        if (coroutine.promise().error) std::rethrow_exception(coroutine.promise().error);
        if constexpr (!std::is_void_v<T>) return std::move(*coroutine.promise().value);
    }

private:
    friend class Scheduler;

    explicit Task(std::coroutine_handle<promise_type> coroutine) : coroutine(coroutine) {}

    std::coroutine_handle<promise_type> coroutine;
};

// A coroutine without a result, as Component::StartRoutine takes.
using Routine = Task<void>;

namespace Tasks {

// Runs the first step now. Without an owner, the routine goes on until it ends or StopAll is called.
RoutineHandle Launch(Routine routine, Component* owner = nullptr);
// Drops every task that has no owner. For a restart of the game.
void StopAll();

template <class T>
Routine Fulfil(Task<T> task, Future<T> future) {
    struct CancelIfDropped {
        Future<T>& future;
        ~CancelIfDropped() {
            if (!future.ready()) future.Fail(std::make_exception_ptr(TaskCancelled()));
        }
    } guard{future};
    try {
        if constexpr (std::is_void_v<T>) {
            co_await task;
            future.Complete();
        } else {
            future.Complete(co_await task);
        }
    } catch (...) {
        // The error is reported here in any case: the future may never be looked at.
        future.Fail(std::current_exception());
        throw;
    }
}

// As Launch, and gives the result as a future.
template <class T>
Future<T> Start(Task<T> task, Component* owner = nullptr) {
    Future<T> future;
    Launch(Fulfil(std::move(task), future), owner);
    return future;
}

}  // namespace Tasks
