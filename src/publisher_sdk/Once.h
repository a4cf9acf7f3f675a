#pragma once

#include <optional>
#include <utility>

#include "engine/scene/Delegate.h"

namespace Quillstone {

// Something that happens one time. A handler runs when it does, or at once when it already has.
template <class Result = bool>
class Once {
public:
    bool completed() const { return result_.has_value(); }
    const std::optional<Result>& result() const { return result_; }

    void Complete(Result result = Result()) {
        if (completed()) return;
        result_ = std::move(result);
        std::exchange(waiting, {})();
    }

    void OnCompleted(Callback action) {
        if (completed()) return action();
        waiting.Add(std::move(action));
    }
    void OnTrue(Callback action) { OnOutcome(true, std::move(action)); }
    void OnFalse(Callback action) { OnOutcome(false, std::move(action)); }

private:
    void OnOutcome(bool outcome, Callback action) {
        OnCompleted([this, outcome, action] {
            if (*result_ == outcome) action();
        });
    }

    std::optional<Result> result_;
    Event<> waiting;
};

}  // namespace Quillstone
