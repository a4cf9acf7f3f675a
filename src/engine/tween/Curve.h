#pragma once

#include <initializer_list>
#include <optional>
#include <string>
#include <string_view>

#include "engine/base/List.h"
#include "engine/tween/Ease.h"

// A function of one number, drawn through keys. Its text form lists the keys, each a time and a value:
//
//     "0 0, 0.2 1 OutQuad, 1 0"      straight lines, unless a key names the ease that leads up to it
//     "0 0 0 2, 1 1 0 0"             with the slopes into and out of each key, for a smooth spline
//     "0 1, 10 5, extend"            what lies beyond the keys: clamp (the default), loop, pingpong or extend
//     "OutBack"                      that ease from (0, 0) to (1, 1)
//     "2.5"                          a constant
class Curve {
public:
    struct Key {
        float time = 0;
        float value = 0;
        // How the curve arrives here. Without an ease it follows the slopes of this key and the one before.
        std::optional<Ease> ease = Ease::Linear;
        float inTangent = 0;
        float outTangent = 0;

        bool operator==(const Key&) const = default;
    };

    NESTED_ENUM(Wrap, Clamp, Loop, PingPong, Extend);

    // Zero everywhere.
    Curve() = default;
    Curve(std::initializer_list<Key> keys) : Curve(List<Key>(keys)) {}
    explicit Curve(List<Key> keys, Wrap wrap = Wrap::Clamp);
    explicit Curve(Ease ease) : Curve({{0, 0}, {1, 1, ease}}) {}

    float Evaluate(float time) const;

    // In order of time.
    const List<Key>& keys() const { return keys_; }
    Wrap wrap() const { return wrap_; }
    bool empty() const { return keys_.empty(); }
    float endTime() const { return empty() ? 0 : keys_.back().time; }

    bool operator==(const Curve&) const = default;

private:
    float EvaluateWithin(float time) const;
    float Extrapolate(float time) const;

    List<Key> keys_;
    Wrap wrap_ = Wrap::Clamp;
};

void ParseText(std::string_view text, Curve& out);
std::string ToText(const Curve& curve);
