/*
 * Works out the value of a timeline at a given time, and finds an animation's events by name.
 */
#include "engine/skeleton/Animation.h"

// Needs at least one key, in rising order of time. Of several keys at the same time, the last
// wins.
Vec4 ChannelKeys::Sample(float time) const {
    const Key* from = keys.data();
    const Key* const last = from + keys.size() - 1;
    if (time < from->time) return from->value;
    while (from != last && from[1].time <= time) ++from;
    // The ease of the later key rules the stretch before it. With a linear one, keys of 0 at time
    // 0 and 10 at time 2 give 2.5 at time 0.5.
    if (from == last || !from[1].ease) return from->value;
    const Key& to = from[1];
    return Math::LerpUnclamped(from->value, to.value,
                               ApplyEase(*to.ease, (time - from->time) / (to.time - from->time)));
}

const AnimationEvent* Animation::FindEvent(std::string_view name) const {
    const int index = events_.FindIndex([&](const AnimationEvent& event) { return event.name == name; });
    return index < 0 ? nullptr : &events_[index];
}
