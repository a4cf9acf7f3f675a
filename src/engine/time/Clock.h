#pragma once

#include <string>

#include "engine/time/DateTime.h"

// The device's calendar clock. It follows the system's until it is fixed; from then on only Advance and Adjust
// move it. Safe on any thread.
namespace Clock {

DateTime UtcNow();
DateTime LocalNow();

// The time since the machine started, which goes on through sleep and which nobody can set. Only readings of the same
// start can be compared.
struct Uptime {
    std::string start;
    TimeSpan time;
};
Uptime SinceStart();

// How far local time is ahead of UTC at that moment.
TimeSpan UtcOffsetAt(DateTime utc);

// Stops the clock at a moment, in a time zone that does not depend on the machine.
void Fix(DateTime utc, TimeSpan utcOffset = {});
// Moves the clock, fixed or running, in either direction, as if that time passed.
void Advance(TimeSpan span);
// The same without any time passing, as the player may set it.
void Adjust(TimeSpan span);
void FollowSystem();

}  // namespace Clock
