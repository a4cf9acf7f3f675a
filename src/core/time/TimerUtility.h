#pragma once

#include <optional>
#include <string>

#include "engine/base/Fields.h"
#include "engine/time/DateTime.h"

// The game's one clock: the device's UTC time, corrected by its distance from the server's. Timestamps are Unix
// seconds.
namespace TimerUtility {

void SetServerDateTime(DateTime i_serverTime);
// How far the device runs ahead of the server.
int TimeOffsetSeconds();

DateTime CurrentTime();
int64_t CurrentTs();
// The device's own time, uncorrected.
int64_t LocalTs();
std::string CurrentTimeFullTimestamp();

std::string GetTimestampWithDecimals(DateTime dateTime);
int64_t ConvertToTimestamp(DateTime value);
int64_t ConvertToTimestamp(TimeSpan i_timeSpan);
DateTime ConvertToDateTime(int64_t unixTime);
// Rounded up.
int64_t GetRoundedTotalSeconds(TimeSpan i_timeSpan);

// Today's daily reset, which may still lie ahead.
DateTime DailyRefresh();
DateTime NextRefreshDate();
DateTime BeginningOfDay();

// The two largest units of a countdown, in the player's language.
std::string FormatTimeInterval(TimeSpan interval, bool formatDays = true);
// Nothing when the text would read as it did for the previous interval.
std::optional<std::string> FormatTimeIntervalIfDifferent(TimeSpan interval, TimeSpan previousInterval,
                                                         bool formatDays = true);
std::string FormatSeconds(int64_t i_seconds, bool i_formatWithDays = true);
// "1d 1h", "2m 5s", in no language.
std::string FormatSecondsDeprecated(int64_t i_seconds, bool i_formatWithDays);

// The developer menus' actions are empty.
inline void AdvanceTimeCheat(int64_t i_cheatTimeSeconds) {}

}  // namespace TimerUtility

namespace DateTimeExtensions {

DateTime StartOfDay(DateTime dt);
// The daily reset of that date.
DateTime StartOfRefresh(DateTime dt);
DateTime StartOfWeek(DateTime dt, DayOfWeek startOfWeek);

}  // namespace DateTimeExtensions

// Steps of real time that, unlike the engine's, stand still while the game is frozen.
namespace TimeUtils {

float UnscaledDeltaTime();
float FixedUnscaledDeltaTime();

}  // namespace TimeUtils

struct TimeInterval {
    DateTime start;
    DateTime end;
};

// Counts the large jumps of the device's clock against the server's.
struct TimerUtilitySaveObject {
    // Called for every save.
    void WatchOffset();

    FIELDS(previousUtcOffset, diffCounter)

    int previousUtcOffset = 0;
    int diffCounter = 0;
};
