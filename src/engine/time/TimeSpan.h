#pragma once

#include <compare>
#include <cstdint>
#include <limits>
#include <string>
#include <string_view>

// A signed length of time in ticks of 100 nanoseconds. Arithmetic saturates at Min and Max.
class TimeSpan {
public:
    static constexpr int64_t kTicksPerMillisecond = 10'000;
    static constexpr int64_t kTicksPerSecond = 1000 * kTicksPerMillisecond;
    static constexpr int64_t kTicksPerMinute = 60 * kTicksPerSecond;
    static constexpr int64_t kTicksPerHour = 60 * kTicksPerMinute;
    static constexpr int64_t kTicksPerDay = 24 * kTicksPerHour;

    constexpr TimeSpan() = default;
    constexpr explicit TimeSpan(int64_t ticks) : ticks_(ticks) {}

    static constexpr TimeSpan Zero() { return {}; }
    static constexpr TimeSpan Min() { return TimeSpan(std::numeric_limits<int64_t>::min()); }
    static constexpr TimeSpan Max() { return TimeSpan(std::numeric_limits<int64_t>::max()); }
    // These round to the nearest tick.
    static TimeSpan FromDays(double days);
    static TimeSpan FromHours(double hours);
    static TimeSpan FromMinutes(double minutes);
    static TimeSpan FromSeconds(double seconds);

    constexpr int64_t ticks() const { return ticks_; }

    // The parts as a clock shows them. Each has the sign of the span.
    int days() const { return static_cast<int>(ticks_ / kTicksPerDay); }
    int hours() const { return static_cast<int>(ticks_ / kTicksPerHour % 24); }
    int minutes() const { return static_cast<int>(ticks_ / kTicksPerMinute % 60); }
    int seconds() const { return static_cast<int>(ticks_ / kTicksPerSecond % 60); }
    int milliseconds() const { return static_cast<int>(ticks_ / kTicksPerMillisecond % 1000); }

    double totalDays() const { return static_cast<double>(ticks_) / kTicksPerDay; }
    double totalHours() const { return static_cast<double>(ticks_) / kTicksPerHour; }
    double totalMinutes() const { return static_cast<double>(ticks_) / kTicksPerMinute; }
    double totalSeconds() const { return static_cast<double>(ticks_) / kTicksPerSecond; }
    double totalMilliseconds() const { return static_cast<double>(ticks_) / kTicksPerMillisecond; }

    TimeSpan Abs() const { return ticks_ < 0 ? -*this : *this; }
    // [-][d.]hh:mm:ss[.fffffff]
    std::string ToString() const;

    TimeSpan operator+(TimeSpan other) const;
    TimeSpan operator-(TimeSpan other) const;
    TimeSpan operator-() const { return Zero() - *this; }
    TimeSpan operator*(double factor) const;
    TimeSpan& operator+=(TimeSpan other) { return *this = *this + other; }
    TimeSpan& operator-=(TimeSpan other) { return *this = *this - other; }
    auto operator<=>(const TimeSpan&) const = default;

private:
    int64_t ticks_ = 0;
};

// A number of seconds, or a number with one of the units ms, s, m, h and d: "90", "0.5s", "8h".
void ParseText(std::string_view text, TimeSpan& out);
// The number of seconds.
std::string ToText(const TimeSpan& span);
