/*
 * Derives the game's time from the device clock and one shared offset, and builds resets,
 * timestamps and countdown texts on it. SetServerDateTime sets the offset; until then it is zero
 * and CurrentTime equals the device's time. The date helpers and the formatting functions work on
 * the values they are given and do not touch the offset themselves.
 */
#include "core/time/TimerUtility.h"

#include "core/locale/Locale.h"
#include "engine/scene/Engine.h"
#include "engine/time/Clock.h"

namespace {

constexpr int kDailyResetHour = 10;
constexpr int kLargeOffsetChangeSeconds = 3600;
constexpr float kFrozenTimeScale = 0.01f;

// Positive when the device is ahead. Device 12:05 and server 12:00 give +5 minutes, which
// CurrentTime subtracts again.
TimeSpan serverTimeUtcOffset;

void ForgetServerTime() {
    serverTimeUtcOffset = {};
}

float Unscaled(float step) {
    // Dividing undoes the engine's scaling: a step of 0.008 at scale 0.5 is 0.016 of real time.
    // The threshold also keeps the divisor away from zero.
    return Time::scale() < kFrozenTimeScale ? 0 : step / Time::scale();
}

}  // namespace

// After an engine reset the clock follows the device again until the server's time is set anew.
ON_ENGINE_RESET(ForgetServerTime)

void TimerUtility::SetServerDateTime(DateTime i_serverTime) {
    // Call this as soon as the server's time arrives, since any delay ends up in the offset.
    serverTimeUtcOffset = Clock::UtcNow() - i_serverTime;
}

int TimerUtility::TimeOffsetSeconds() {
    return Math::TruncateToInt(serverTimeUtcOffset.totalSeconds());
}

DateTime TimerUtility::CurrentTime() {
    return Clock::UtcNow() - serverTimeUtcOffset;
}

int64_t TimerUtility::CurrentTs() {
    return ConvertToTimestamp(CurrentTime());
}

int64_t TimerUtility::LocalTs() {
    return ConvertToTimestamp(Clock::UtcNow());
}

std::string TimerUtility::CurrentTimeFullTimestamp() {
    return GetTimestampWithDecimals(CurrentTime());
}

std::string TimerUtility::GetTimestampWithDecimals(DateTime dateTime) {
    return ToText((dateTime - DateTime::UnixEpoch()).totalSeconds());
}

int64_t TimerUtility::ConvertToTimestamp(DateTime value) {
    return ConvertToTimestamp(value - DateTime::UnixEpoch());
}

int64_t TimerUtility::ConvertToTimestamp(TimeSpan i_timeSpan) {
    // Whole division drops the fraction, so 1.9 seconds become 1.
    return i_timeSpan.ticks() / TimeSpan::kTicksPerSecond;
}

DateTime TimerUtility::ConvertToDateTime(int64_t unixTime) {
    return DateTime::FromUnixSeconds(unixTime);
}

int64_t TimerUtility::GetRoundedTotalSeconds(TimeSpan i_timeSpan) {
    // With 0.2 seconds left this gives 1, so a countdown does not show 0 before the time is up.
    return Math::TruncateToLong(std::ceil(i_timeSpan.totalSeconds()));
}

DateTime TimerUtility::DailyRefresh() {
    return DateTimeExtensions::StartOfRefresh(CurrentTime());
}

DateTime TimerUtility::NextRefreshDate() {
    const DateTime now = CurrentTime();
    const DateTime today = DateTimeExtensions::StartOfRefresh(now);
    // At exactly 10:00 today's reset counts as past, and the result is tomorrow's.
    return now < today ? today : today.AddDays(1);
}

DateTime TimerUtility::BeginningOfDay() {
    return DateTimeExtensions::StartOfDay(CurrentTime());
}

std::string TimerUtility::FormatTimeInterval(TimeSpan interval, bool formatDays) {
    if (formatDays && interval.totalDays() >= 1)
        return Locale::GetString("String_timeleft_days_hours", interval.days(), interval.hours());
    if (interval.totalHours() >= 1) {
        // Uses the total and not the hours part: 30 hours without days must give 30, where hours()
        // would give 6.
        return Locale::GetString("String_timeleft_hour_min", Math::TruncateToInt(interval.totalHours()),
                                 interval.minutes());
    }
    return Locale::GetString("String_timeleft_min_sec", Math::TruncateToInt(interval.totalMinutes()),
                             interval.seconds());
}

std::optional<std::string> TimerUtility::FormatTimeIntervalIfDifferent(TimeSpan interval, TimeSpan previousInterval,
                                                                       bool formatDays) {
    // The new interval picks the units for both spans. From 2:05:11 to 2:05:10 both give (2, 5)
    // and the text stays; from 1:00:00 to 0:59:59 they give (0, 0) and (59, 59).
    const auto shownUnits = [&](TimeSpan span) {
        if (formatDays && interval.totalDays() >= 1) return std::pair(span.days(), span.hours());
        if (interval.totalHours() >= 1) return std::pair(span.hours(), span.minutes());
        return std::pair(span.minutes(), span.seconds());
    };
    if (shownUnits(interval) == shownUnits(previousInterval)) return std::nullopt;
    return FormatTimeInterval(interval, formatDays);
}

std::string TimerUtility::FormatSeconds(int64_t i_seconds, bool i_formatWithDays) {
    return FormatTimeInterval(TimeSpan::FromSeconds(static_cast<double>(i_seconds)), i_formatWithDays);
}

std::string TimerUtility::FormatSecondsDeprecated(int64_t i_seconds, bool i_formatWithDays) {
    if (i_seconds < 0) return "";
    constexpr std::pair<int64_t, char> kUnits[] = {{86400, 'd'}, {3600, 'h'}, {60, 'm'}, {1, 's'}};
    // Starts at hours when days are not wanted, and stops before seconds because a smaller unit is
    // needed at i + 1.
    for (size_t i = i_formatWithDays ? 0 : 1; i + 1 < std::size(kUnits); ++i) {
        const auto [length, letter] = kUnits[i];
        if (i_seconds < length) continue;
        // 90061 seconds are 1 day and 3661 seconds, and 3661 / 3600 = 1, so the text is "1d 1h"
        // and the rest is dropped. 3600 seconds leave 0 and give "1h".
        const int64_t smaller = i_seconds % length / kUnits[i + 1].first;
        return Format(smaller > 0 ? "{0}{1} {2}{3}" : "{0}{1}", i_seconds / length, letter, smaller,
                      kUnits[i + 1].second);
    }
    // Reached below one minute, including "0s".
    return Format("{0}s", i_seconds);
}

DateTime DateTimeExtensions::StartOfDay(DateTime dt) {
    return dt.date();
}

DateTime DateTimeExtensions::StartOfRefresh(DateTime dt) {
    return dt.date().AddHours(kDailyResetHour);
}

DateTime DateTimeExtensions::StartOfWeek(DateTime dt, DayOfWeek startOfWeek) {
    // Adding 7 keeps the remainder from being negative: day 0 with a week starting on day 1 goes
    // back (0 - 1 + 7) % 7 = 6 days. The result is midnight, not the reset hour.
    return dt.date().AddDays(-((static_cast<int>(dt.dayOfWeek()) - static_cast<int>(startOfWeek) + 7) % 7));
}

float TimeUtils::UnscaledDeltaTime() {
    return Unscaled(Time::delta());
}

float TimeUtils::FixedUnscaledDeltaTime() {
    return Unscaled(Time::fixedDelta());
}

void TimerUtilitySaveObject::WatchOffset() {
    const int offset = TimerUtility::TimeOffsetSeconds();
    // Widened to 64 bits so that the difference cannot overflow. Small changes leave the stored
    // offset alone and so add up: from 0, an offset of 2000 is ignored, and 4000 later counts as
    // one jump.
    if (std::abs(int64_t{previousUtcOffset} - offset) <= kLargeOffsetChangeSeconds) return;
    previousUtcOffset = offset;
    ++diffCounter;
}
