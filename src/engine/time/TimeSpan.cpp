/*
 * Makes spans from fractional counts, adds and subtracts them with saturation, and converts them
 * to and from text. The factories, operator* and ParseText share the rounding in SpanOf. ToText
 * writes plain seconds, the unit that ParseText assumes when none is given.
 */
#include "engine/time/TimeSpan.h"

#include <fmt/format.h>

#include "engine/base/Math.h"
#include "engine/base/Strings.h"

namespace {

TimeSpan SpanOf(double count, int64_t ticksEach) {
    return TimeSpan(Math::RoundToLong(count * static_cast<double>(ticksEach)));
}

}  // namespace

TimeSpan TimeSpan::FromDays(double days) {
    return SpanOf(days, kTicksPerDay);
}

TimeSpan TimeSpan::FromHours(double hours) {
    return SpanOf(hours, kTicksPerHour);
}

TimeSpan TimeSpan::FromMinutes(double minutes) {
    return SpanOf(minutes, kTicksPerMinute);
}

TimeSpan TimeSpan::FromSeconds(double seconds) {
    return SpanOf(seconds, kTicksPerSecond);
}

std::string TimeSpan::ToString() const {
    // Each part carries the sign of the span, so the parts are taken from the absolute value and
    // the sign is written once.
    const TimeSpan length = Abs();
    std::string text = ticks_ < 0 ? "-" : "";
    if (length.days() > 0) text += fmt::format("{}.", length.days());
    text += fmt::format("{:02}:{:02}:{:02}", length.hours(), length.minutes(), length.seconds());
    if (const int64_t fraction = length.ticks_ % kTicksPerSecond) text += fmt::format(".{:07}", fraction);
    return text;
}

TimeSpan TimeSpan::operator+(TimeSpan other) const {
    int64_t sum = 0;
    // A sum overflows only when both signs agree, so the other's sign tells which end was passed.
    if (__builtin_add_overflow(ticks_, other.ticks_, &sum)) return other.ticks_ > 0 ? Max() : Min();
    return TimeSpan(sum);
}

TimeSpan TimeSpan::operator-(TimeSpan other) const {
    int64_t difference = 0;
    // Taking away a negative span overflows upward. Negating Min thus gives Max, and Abs is never
    // negative.
    if (__builtin_sub_overflow(ticks_, other.ticks_, &difference)) return other.ticks_ < 0 ? Max() : Min();
    return TimeSpan(difference);
}

TimeSpan TimeSpan::operator*(double factor) const {
    return SpanOf(factor, ticks_);
}

void ParseText(std::string_view text, TimeSpan& out) {
    // The order matters: "5ms" also ends in "s", which would leave "5m" as the number. The empty
    // unit matches any text and must come last.
    static constexpr std::pair<std::string_view, int64_t> kUnits[] = {
        {"ms", TimeSpan::kTicksPerMillisecond}, {"s", TimeSpan::kTicksPerSecond}, {"m", TimeSpan::kTicksPerMinute},
        {"h", TimeSpan::kTicksPerHour},         {"d", TimeSpan::kTicksPerDay},    {"", TimeSpan::kTicksPerSecond}};
    text = Strings::Trim(text);
    for (const auto& [unit, ticks] : kUnits) {
        if (!text.ends_with(unit)) continue;
        const auto count = Strings::TryParse<double>(text.substr(0, text.size() - unit.size()));
        // Infinity and NaN have no tick count. A bad number ends the search, since a later unit
        // could only misread it.
        if (!count || !std::isfinite(*count)) break;
        out = SpanOf(*count, ticks);
        return;
    }
    Strings::ThrowNotA("length of time (such as 0.5s, 10m, 8h or 3d)", text);
}

std::string ToText(const TimeSpan& span) {
    return fmt::to_string(span.totalSeconds());
}
