#pragma once

#include <functional>
#include <utility>

#include "engine/base/Math.h"

// What a tween changes, apart from when it does so.
class TweenMotion {
public:
    virtual ~TweenMotion() = default;

    // Called once, when the tween first moves: the time to read the start value.
    virtual void Begin() {}
    // 0 at the start and 1 at the end; some eases go beyond both.
    virtual void Apply(float progress) = 0;
};

// Takes a value from whatever it is when the tween first moves to an end value.
template <class Value>
class ValueMotion final : public TweenMotion {
public:
    ValueMotion(std::function<Value()> get, std::function<void(Value)> set, Value end)
        : get(std::move(get)), set(std::move(set)), end(end) {}

    void Begin() override { start = get(); }
    void Apply(float progress) override { set(progress == 1 ? end : Math::LerpUnclamped(start, end, progress)); }

private:
    std::function<Value()> get;
    std::function<void(Value)> set;
    Value start{};
    Value end;
};
