/*
 * Reads the system's clocks with stored shifts added, or a held time in their place. UtcNow adds
 * both clockTicks and adjustedTicks but SinceStart only the first, so Advance moves both readings
 * while Adjust moves the calendar alone.
 */
#include "engine/time/Clock.h"

#include <atomic>
#include <chrono>
#include <ctime>
#include <fstream>

namespace {

std::atomic<bool> clockIsFixed = false;
// The time itself while the clock is fixed, and otherwise its lead over the system's.
std::atomic<int64_t> clockTicks = 0;
std::atomic<int64_t> adjustedTicks = 0;
// Read only while the clock is fixed, so FollowSystem can leave it as it was.
std::atomic<int64_t> fixedOffsetTicks = 0;

std::tm SystemLocalTime(DateTime utc) {
    // Forced to Utc, because ToUnixSeconds would first convert a local time, which asks for the
    // offset and comes back here.
    const std::time_t seconds = utc.WithKind(DateTimeKind::Utc).ToUnixSeconds();
    std::tm local{};
    localtime_r(&seconds, &local);
    return local;
}

}  // namespace

DateTime Clock::UtcNow() {
    if (clockIsFixed) return DateTime(clockTicks + adjustedTicks, DateTimeKind::Utc);
    using Ticks = std::chrono::duration<int64_t, std::ratio<1, TimeSpan::kTicksPerSecond>>;
    const auto sinceEpoch = std::chrono::duration_cast<Ticks>(std::chrono::system_clock::now().time_since_epoch());
    return DateTime::UnixEpoch().AddTicks(sinceEpoch.count() + clockTicks + adjustedTicks);
}

Clock::Uptime Clock::SinceStart() {
    if (clockIsFixed) return {"fixed", TimeSpan(clockTicks)};
    static const std::string start = [] {
        std::string id;
        std::getline(std::ifstream("/proc/sys/kernel/random/boot_id"), id);
        return id;
    }();
    std::timespec now{};
    clock_gettime(CLOCK_BOOTTIME, &now);
    // Nanoseconds divided by 100 are ticks.
    return {start, TimeSpan(now.tv_sec * TimeSpan::kTicksPerSecond + now.tv_nsec / 100 + clockTicks)};
}

DateTime Clock::LocalNow() {
    return UtcNow().ToLocalTime();
}

TimeSpan Clock::UtcOffsetAt(DateTime utc) {
    return TimeSpan(clockIsFixed ? fixedOffsetTicks.load()
                                 : SystemLocalTime(utc).tm_gmtoff * TimeSpan::kTicksPerSecond);
}

void Clock::Fix(DateTime utc, TimeSpan utcOffset) {
    clockTicks = utc.ticks();
    fixedOffsetTicks = utcOffset.ticks();
    adjustedTicks = 0;
    // Set last, so that a thread that sees the flag also sees the moment and offset stored before
    // it.
    clockIsFixed = true;
}

void Clock::Advance(TimeSpan span) {
    clockTicks += span.ticks();
}

void Clock::Adjust(TimeSpan span) {
    adjustedTicks += span.ticks();
}

void Clock::FollowSystem() {
    clockIsFixed = false;
    clockTicks = adjustedTicks = 0;
}
