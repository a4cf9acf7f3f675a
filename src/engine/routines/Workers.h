#pragma once

#include <functional>
#include <memory>

#include "engine/routines/Future.h"

// The threads that do slow work beside the frame. That work must not touch game state.
namespace Workers {

// Counts as unfinished background work while it lives. For work on threads of its own.
class Pending {
public:
    Pending();
    Pending(const Pending&) = delete;
    ~Pending();
};

void Submit(std::function<void()> job);
// Runs the job at the start of the next frame. May be called from any thread.
void PostToMainThread(std::function<void()> job);
void RunMainThreadJobs();
// Blocks until no background work is unfinished, so that a run does not depend on the machine's speed. Returns false
// when the time is up first.
bool Settle(double timeoutSeconds = 60);

// Runs a function on a worker. Its result, or what it threw, arrives on the main thread.
template <class Function>
auto Run(Function function) {
    using Result = std::invoke_result_t<Function&>;
    Future<Result> future;
    Submit([future, function = std::move(function)]() mutable {
        try {
            if constexpr (std::is_void_v<Result>) {
                function();
                PostToMainThread([future] { future.Complete(); });
            } else {
                PostToMainThread([future, result = function()]() mutable { future.Complete(std::move(result)); });
            }
        } catch (...) {
            PostToMainThread([future, error = std::current_exception()] { future.Fail(error); });
        }
    });
    return future;
}

}  // namespace Workers
