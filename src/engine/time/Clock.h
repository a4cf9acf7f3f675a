#pragma once

#include "engine/time/DateTime.h"

// The device's calendar clock. It follows the system's until it is fixed; from then on only Advance moves it. Safe on
// any thread.
namespace Clock {

DateTime UtcNow();
DateTime LocalNow();

// How far local time is ahead of UTC at that moment.
TimeSpan UtcOffsetAt(DateTime utc);

// Stops the clock at a moment, in a time zone that does not depend on the machine.
void Fix(DateTime utc, TimeSpan utcOffset = {});
// Moves the clock, fixed or running, in either direction.
void Advance(TimeSpan span);
void FollowSystem();

}  // namespace Clock
