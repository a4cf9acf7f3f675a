/*
 * Evaluates keyed curves and converts them to and from text. The constructor sorts the keys, and
 * the binary search in `EvaluateWithin` relies on that order. `Evaluate` first brings a time
 * outside the keys back among them, or extrapolates, as the wrap mode says. `ParseText` and
 * `ToText` share the same defaults, a linear ease and a clamped wrap, so either can be left out of
 * the text.
 */
#include "engine/tween/Curve.h"

#include <fmt/format.h>

#include "engine/base/Math.h"
#include "engine/base/Strings.h"

namespace {

// `EvaluateWithin` passes a `from` at or before `time` and a `to` after it, so the span is never
// 0. Slopes are per unit of time, hence the factor `span`. For "0 0 0 2, 1 1 0 0" at 0.5 the
// smooth step gives 0.5 and the bend 0.25 * (0.5 * 2) = 0.25, together 0.75.
float Interpolate(const Curve::Key& from, const Curve::Key& to, float time) {
    const float span = to.time - from.time;
    const float t = (time - from.time) / span;
    if (to.ease) return Math::LerpUnclamped(from.value, to.value, ApplyEase(*to.ease, t));
    const float bend = t * (1 - t) * span * ((1 - t) * from.outTangent - t * to.inTangent);
    return Math::SmoothStep(from.value, to.value, t) + bend;
}

Curve::Key ParseCurveKey(std::string_view text) {
    const auto words = Strings::Words(text);
    if (words.count() < 2 || words.count() > 4) Strings::ThrowNotA("curve key", Strings::Trim(text));
    Curve::Key key{Strings::Parse<float>(words[0]), Strings::Parse<float>(words[1])};
    if (words.count() == 3) {
        // A number is refused before the enum is tried, so "0 1 2", a key with one slope missing,
        // throws.
        key.ease = Strings::TryParse<float>(words[2]) ? std::nullopt : TryParseEnum<Ease>(words[2]);
        if (!key.ease) Strings::ThrowNotA("known ease", words[2]);
    } else if (words.count() == 4) {
        // A key starts out with a linear ease, which would make `Interpolate` ignore the slopes.
        key.ease.reset();
        key.inTangent = Strings::Parse<float>(words[2]);
        key.outTangent = Strings::Parse<float>(words[3]);
    }
    return key;
}

std::string CurveKeyText(const Curve::Key& key) {
    if (!key.ease) return fmt::format("{} {} {} {}", key.time, key.value, key.inTangent, key.outTangent);
    if (key.ease == Ease::Linear) return fmt::format("{} {}", key.time, key.value);
    return fmt::format("{} {} {}", key.time, key.value, EnumName(*key.ease));
}

}  // namespace

Curve::Curve(List<Key> keys, Wrap wrap) : keys_(std::move(keys)), wrap_(wrap) {
    keys_.Sort([](const Key& a, const Key& b) { return a.time < b.time; });
}

float Curve::Evaluate(float time) const {
    if (empty()) return 0;
    const float start = keys_.front().time;
    const float length = endTime() - start;
    // Keys that span no time leave nothing to repeat, and a single key has no neighbour for
    // `Extrapolate` to read, so both cases are settled here.
    if (length == 0 || (time >= start && time <= endTime())) return EvaluateWithin(time);
    switch (wrap_) {
        // With keys from 2 to 5, a time of 6 is 4 past the start, which wraps to 1 and reads the
        // curve at 3.
        case Wrap::Loop: return EvaluateWithin(start + Math::Repeat(time - start, length));
        case Wrap::PingPong: return EvaluateWithin(start + Math::PingPong(time - start, length));
        case Wrap::Extend: return Extrapolate(time);
        default: return EvaluateWithin(time);
    }
}

float Curve::EvaluateWithin(float time) const {
    // Where keys share a time, the search passes all of them, so the value jumps to that of the
    // last one.
    const auto next = std::ranges::upper_bound(keys_, time, {}, &Key::time);
    if (next == keys_.begin()) return keys_.front().value;
    if (next == keys_.end()) return keys_.back().value;
    return Interpolate(*(next - 1), *next, time);
}

// Needs two keys. An eased edge continues the straight line through its neighbour: "0 1, 10 5,
// extend" has a slope of 0.4 and gives 9 at 20. If both share a time, the stored slope is used,
// which avoids dividing by 0.
float Curve::Extrapolate(float time) const {
    const bool before = time < keys_.front().time;
    const Key& edge = before ? keys_.front() : keys_.back();
    const Key& inner = before ? keys_[1] : keys_[keys_.count() - 2];
    float slope = before ? edge.inTangent : edge.outTangent;
    if (edge.ease && edge.time != inner.time) slope = (edge.value - inner.value) / (edge.time - inner.time);
    return edge.value + slope * (time - edge.time);
}

void ParseText(std::string_view text, Curve& out) {
    text = Strings::Trim(text);
    if (text.empty()) {
        out = Curve();
    } else if (const auto constant = Strings::TryParse<float>(text)) {
        // Two keys rather than one give the constant an end time of 1, which counts towards the
        // length of a clip.
        out = Curve{{0, *constant}, {1, *constant}};
    } else if (const auto ease = TryParseEnum<Ease>(text)) {
        out = Curve(*ease);
    } else {
        auto items = Strings::Split(text, ",");
        const std::string_view last = Strings::Trim(items.back());
        // Has to be read before `pop_back`, since `last` points into the item that this removes.
        const auto wrap = Strings::TryParse<float>(last) ? std::nullopt : TryParseEnum<Curve::Wrap>(last, true);
        if (wrap) items.pop_back();
        List<Curve::Key> keys;
        for (const std::string& item : items) keys.push_back(ParseCurveKey(item));
        out = Curve(std::move(keys), wrap.value_or(Curve::Wrap::Clamp));
    }
}

std::string ToText(const Curve& curve) {
    List<std::string> items;
    for (const Curve::Key& key : curve.keys()) items.push_back(CurveKeyText(key));
    if (curve.wrap() != Curve::Wrap::Clamp) items.push_back(EnumName(curve.wrap()));
    return Strings::Join(items, ", ");
}
