/*
 * Converts between ticks and calendar dates with the calendar of std::chrono. The constructors
 * check the range, so arithmetic that leaves it throws, while the conversions between local time
 * and UTC clamp first. Those conversions ask Clock for the offset and therefore follow the zone of
 * a fixed clock.
 */
#include "engine/time/DateTime.h"

#include <algorithm>
#include <chrono>

#include <fmt/format.h>

#include "engine/base/Errors.h"
#include "engine/time/Clock.h"

namespace {

constexpr int64_t kDaysBeforeUnixEpoch = 719'162;
constexpr int64_t kUnixEpochTicks = kDaysBeforeUnixEpoch * TimeSpan::kTicksPerDay;
constexpr int64_t kLastTick = 3'652'059 * TimeSpan::kTicksPerDay - 1;
constexpr int kLastYear = 9999;
constexpr int kKindShift = 62;
// The last tick is about 3.2e18 and 2^62 about 4.6e18, so ticks never reach the two bits that hold
// the kind.
constexpr int64_t kTickBits = (int64_t{1} << kKindShift) - 1;

[[noreturn]] void ThrowOutOfYears() {
    throw GameError("the date lies outside the years 1 to 9999");
}

std::chrono::year_month_day CalendarDayOf(int64_t ticks) {
    return std::chrono::sys_days(std::chrono::days(ticks / TimeSpan::kTicksPerDay - kDaysBeforeUnixEpoch));
}

DateTime ShiftWithinRange(DateTime time, TimeSpan shift, DateTimeKind kind) {
    return DateTime(std::clamp<int64_t>(time.ticks() + shift.ticks(), 0, kLastTick), kind);
}

}  // namespace

DateTime::DateTime(int64_t ticks, DateTimeKind kind) : ticks_(ticks), kind_(kind) {
    if (ticks < 0 || ticks > kLastTick) ThrowOutOfYears();
}

DateTime::DateTime(int year, int month, int day, int hour, int minute, int second, DateTimeKind kind) : kind_(kind) {
    const bool isTime = hour >= 0 && hour < 24 && minute >= 0 && minute < 60 && second >= 0 && second < 60;
    // DaysInMonth itself throws for a bad year or month, so the arithmetic below sees only real
    // dates.
    if (!isTime || day < 1 || day > DaysInMonth(year, month)) {
        throw GameError(fmt::format("{}-{}-{} {}:{}:{} is no date", year, month, day, hour, minute, second));
    }
    const int64_t days = std::chrono::sys_days(std::chrono::year(year) / month / day).time_since_epoch().count();
    // Days are negative before 1970, which the epoch's ticks make up for. 1970-01-02 01:00 has 1
    // day, hence 25 hours or 90000 seconds after the epoch.
    ticks_ = kUnixEpochTicks + (((days * 24 + hour) * 60 + minute) * 60 + second) * TimeSpan::kTicksPerSecond;
}

DateTime DateTime::Max() {
    return DateTime(kLastTick);
}

DateTime DateTime::UnixEpoch() {
    return DateTime(kUnixEpochTicks, DateTimeKind::Utc);
}

DateTime DateTime::FromUnixSeconds(int64_t seconds) {
    int64_t ticks = 0;
    // An unchecked product could wrap round to a date that looks valid.
    if (__builtin_mul_overflow(seconds, TimeSpan::kTicksPerSecond, &ticks)) ThrowOutOfYears();
    return UnixEpoch().AddTicks(ticks);
}

DateTime DateTime::FromBinary(int64_t binary) {
    const int64_t ticks = binary & kTickBits;
    // Local sets the highest bit, which makes the number negative. What remains are UTC ticks, so
    // the local time depends on the zone of the reader.
    if (binary < 0) return DateTime(ticks, DateTimeKind::Utc).ToLocalTime();
    return DateTime(ticks, static_cast<DateTimeKind>(binary >> kKindShift));
}

int DateTime::DaysInMonth(int year, int month) {
    if (year < 1 || year > kLastYear) ThrowOutOfYears();
    if (month < 1 || month > 12) throw GameError(fmt::format("there is no month {}", month));
    return static_cast<int>(static_cast<unsigned>((std::chrono::year(year) / month / std::chrono::last).day()));
}

int DateTime::year() const {
    return static_cast<int>(CalendarDayOf(ticks_).year());
}

int DateTime::month() const {
    return static_cast<int>(static_cast<unsigned>(CalendarDayOf(ticks_).month()));
}

int DateTime::day() const {
    return static_cast<int>(static_cast<unsigned>(CalendarDayOf(ticks_).day()));
}

DayOfWeek DateTime::dayOfWeek() const {
    // The calendar begins on a Monday.
    return static_cast<DayOfWeek>((ticks_ / TimeSpan::kTicksPerDay + 1) % 7);
}

DateTime DateTime::AddMonths(int months) const {
    // Counts months from year 0. 2024-01-31 plus one month is 24289, which gives year 2024 and
    // remainder 1, so February, and the day drops to 29. A total under 12 gives year 0 or less,
    // which DaysInMonth rejects before it looks at the month.
    const int64_t total = int64_t{year()} * 12 + month() - 1 + months;
    const int newYear = static_cast<int>(total / 12);
    const int newMonth = static_cast<int>(total % 12) + 1;
    return DateTime(newYear, newMonth, std::min(day(), DaysInMonth(newYear, newMonth)), 0, 0, 0, kind_) + timeOfDay();
}

DateTime DateTime::AddYears(int years) const {
    // Keeps the product within an int. A shift of 9999 years leaves the range from any date, so
    // clamped values still throw.
    return AddMonths(std::clamp(years, -kLastYear, kLastYear) * 12);
}

DateTime DateTime::ToLocalTime() const {
    if (kind_ == DateTimeKind::Local) return *this;
    return ShiftWithinRange(*this, Clock::UtcOffsetAt(*this), DateTimeKind::Local);
}

DateTime DateTime::ToUniversalTime() const {
    if (kind_ == DateTimeKind::Utc) return *this;
    // The offset depends on the answer, which matters in the hours around a change to or from summer time.
    const DateTime guess = ShiftWithinRange(*this, -Clock::UtcOffsetAt(WithKind(DateTimeKind::Utc)), DateTimeKind::Utc);
    // With +1 in winter, +2 in summer and the change at 01:00 UTC, local 01:30 on that day first
    // reads as 01:30 UTC and gets +2. The guess is then 23:30 the day before, whose +1 gives the
    // right 00:30 UTC.
    return ShiftWithinRange(*this, -Clock::UtcOffsetAt(guess), DateTimeKind::Utc);
}

int64_t DateTime::ToUnixSeconds() const {
    const DateTime utc = kind_ == DateTimeKind::Local ? ToUniversalTime() : *this;
    // Divides before subtracting, as both counts are positive and so round down. One tick before
    // 1970 gives -1, where dividing the difference would give 0.
    return utc.ticks_ / TimeSpan::kTicksPerSecond - kUnixEpochTicks / TimeSpan::kTicksPerSecond;
}

int64_t DateTime::ToUnixMilliseconds() const {
    return ToUnixSeconds() * 1000 + millisecond();
}

int64_t DateTime::ToBinary() const {
    const int64_t ticks = kind_ == DateTimeKind::Local ? ToUniversalTime().ticks_ : ticks_;
    return ticks | static_cast<int64_t>(static_cast<uint64_t>(kind_) << kKindShift);
}
