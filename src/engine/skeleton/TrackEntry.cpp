/*
 * Jumps an entry to a time, and wraps or clamps that time to the animation's length.
 */
#include "engine/skeleton/TrackEntry.h"

void TrackEntry::SetTime(float time) {
    time_ = std::max(0.f, time);
    // A jump to 0 leaves what lies at time 0 still to be raised.
    raisedUntil = time_ > 0 ? time_ : -1;
}

float TrackEntry::animationTime() const {
    const double length = duration();
    return static_cast<float>(loop && length > 0 ? std::fmod(time_, length) : std::min(time_, length));
}
