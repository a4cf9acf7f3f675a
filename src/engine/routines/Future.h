#pragma once

#include <exception>
#include <memory>
#include <optional>
#include <type_traits>
#include <variant>

#include "engine/base/Errors.h"
#include "engine/routines/Waits.h"

// Thrown at whoever awaits a task that was dropped with its owner. It ends a routine without a report.
class TaskCancelled : public GameError {
public:
    TaskCancelled() : GameError("the task was cancelled") {}
};

// A result that arrives later. Copies share it, and any number of routines may await it. Main thread only: work on
// another thread completes it through Workers.
template <class T = void>
class Future {
    using Stored = std::conditional_t<std::is_void_v<T>, std::monostate, T>;

public:
    bool ready() const { return state->value || state->error; }
    bool failed() const { return state->error != nullptr; }
    // Throws what the work threw.
    T result() const {
        if (state->error) std::rethrow_exception(state->error);
        if (!state->value) throw GameError("the result is not ready");
        if constexpr (!std::is_void_v<T>) return *state->value;
    }

    // The first of these calls counts.
    void Complete(Stored value = Stored()) const {
        if (!ready()) state->value = std::move(value);
    }
    void Fail(std::exception_ptr error) const {
        if (!ready()) state->error = std::move(error);
    }

    auto operator co_await() const {
        struct IsReady {
            Future future;
            bool operator()() const { return future.ready(); }
        };
        struct Awaiter : ConditionWait<IsReady> {
            T await_resume() const { return this->condition.future.result(); }
        };
        return Awaiter{{{*this}}};
    }

private:
    struct State {
        std::optional<Stored> value;
        std::exception_ptr error;
    };
    std::shared_ptr<State> state = std::make_shared<State>();
};
