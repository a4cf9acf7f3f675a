#pragma once

#include <optional>

#include "engine/base/Enum.h"
#include "engine/time/TimeSpan.h"

ENUM(DateTimeKind, Unspecified, Utc, Local);
ENUM(DayOfWeek, Sunday, Monday, Tuesday, Wednesday, Thursday, Friday, Saturday);

// A moment in the years 1 to 9999, as ticks of 100 nanoseconds since 0001-01-01, and which clock it was read from.
// Comparing and subtracting look at the ticks alone. Whatever would leave the range throws. The default is Min.
//
// Patterns know yyyy, yy, M, MM, MMM, MMMM, d, dd, ddd, dddd, H, HH, h, hh, tt, m, mm, s, ss, f... (digits of the
// fraction), F... (the same without trailing zeros, and without the point before them when none is left) and
// 'quoted text'. Any other character stands for itself.
class DateTime {
public:
    constexpr DateTime() = default;
    explicit DateTime(int64_t ticks, DateTimeKind kind = DateTimeKind::Unspecified);
    DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0,
             DateTimeKind kind = DateTimeKind::Unspecified);

    static constexpr DateTime Min() { return {}; }
    static DateTime Max();
    static DateTime UnixEpoch();
    static DateTime FromUnixSeconds(int64_t seconds);
    static DateTime FromBinary(int64_t binary);
    static int DaysInMonth(int year, int month);

    // Reads ISO 8601 (also with a space for the T) and MM/dd/yyyy HH:mm:ss; the time may be left out. A Z or an offset
    // gives a UTC time.
    static std::optional<DateTime> TryParse(std::string_view text);
    static DateTime Parse(std::string_view text);

    int64_t ticks() const { return ticks_; }
    DateTimeKind kind() const { return kind_; }
    int year() const;
    int month() const;
    int day() const;
    DayOfWeek dayOfWeek() const;
    int hour() const { return timeOfDay().hours(); }
    int minute() const { return timeOfDay().minutes(); }
    int second() const { return timeOfDay().seconds(); }
    int millisecond() const { return timeOfDay().milliseconds(); }
    TimeSpan timeOfDay() const { return TimeSpan(ticks_ % TimeSpan::kTicksPerDay); }
    // The midnight that began this day.
    DateTime date() const { return *this - timeOfDay(); }

    DateTime AddTicks(int64_t ticks) const { return *this + TimeSpan(ticks); }
    DateTime AddSeconds(double seconds) const { return *this + TimeSpan::FromSeconds(seconds); }
    DateTime AddMinutes(double minutes) const { return *this + TimeSpan::FromMinutes(minutes); }
    DateTime AddHours(double hours) const { return *this + TimeSpan::FromHours(hours); }
    DateTime AddDays(double days) const { return *this + TimeSpan::FromDays(days); }
    // A day that the month lacks becomes its last.
    DateTime AddMonths(int months) const;
    DateTime AddYears(int years) const;

    DateTime WithKind(DateTimeKind kind) const { return DateTime(ticks_, kind); }
    // Each takes an unspecified time to be of the other kind, and stops at the ends of the range.
    DateTime ToLocalTime() const;
    DateTime ToUniversalTime() const;
    // An unspecified time counts as UTC. Rounded down.
    int64_t ToUnixSeconds() const;
    int64_t ToUnixMilliseconds() const;
    // The ticks, with the kind in the two highest bits. A local time is stored by its UTC ticks.
    int64_t ToBinary() const;
    std::string ToString(std::string_view pattern = "MM/dd/yyyy HH:mm:ss") const;

    DateTime operator+(TimeSpan span) const { return DateTime((TimeSpan(ticks_) + span).ticks(), kind_); }
    DateTime operator-(TimeSpan span) const { return *this + -span; }
    TimeSpan operator-(DateTime other) const { return TimeSpan(ticks_ - other.ticks_); }
    DateTime& operator+=(TimeSpan span) { return *this = *this + span; }
    DateTime& operator-=(TimeSpan span) { return *this = *this - span; }
    bool operator==(const DateTime& other) const { return ticks_ == other.ticks_; }
    auto operator<=>(const DateTime& other) const { return ticks_ <=> other.ticks_; }

private:
    int64_t ticks_ = 0;
    DateTimeKind kind_ = DateTimeKind::Unspecified;
};

// As DateTime::Parse, but an empty text is the smallest date.
void ParseText(std::string_view text, DateTime& out);
// yyyy-MM-ddTHH:mm:ss.FFFZ, of the value as it is held.
std::string ToText(const DateTime& time);
