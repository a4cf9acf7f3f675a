#include "engine/platform/SleepWatch.h"

#include "engine/scene/Engine.h"
#include "engine/time/Clock.h"

SleepWatch::SleepWatch() : lastCheck(Clock::UtcNow()) {}

void SleepWatch::Check() {
    constexpr double kLongestFrameSeconds = 60;
    const DateTime now = Clock::UtcNow();
    const TimeSpan missed = now - std::exchange(lastCheck, now);
    if (Engine::paused() || std::abs(missed.totalSeconds()) < kLongestFrameSeconds) return;
    // Whoever notes the time of the pause has to note when it began.
    Clock::Adjust(-missed);
    Engine::SetPaused(true);
    Clock::Adjust(missed);
    Engine::SetPaused(false);
}
