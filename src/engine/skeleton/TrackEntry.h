#pragma once

#include <memory>

#include "engine/base/Errors.h"
#include "engine/scene/Delegate.h"
#include "engine/skeleton/Animation.h"

class TrackEntry;

// A handle to a track entry. It is safe to keep: an entry that has left its track can still be read and written, to no
// effect. Using an empty handle throws.
class TrackRef {
public:
    TrackRef() = default;
    TrackRef(std::nullptr_t) {}
    explicit TrackRef(std::shared_ptr<TrackEntry> entry) : entry(std::move(entry)) {}

    TrackEntry* operator->() const {
        if (!entry) throw GameError("an empty track entry was used");
        return entry.get();
    }
    TrackEntry& operator*() const { return *operator->(); }
    explicit operator bool() const { return entry != nullptr; }
    bool operator==(const TrackRef&) const = default;

private:
    std::shared_ptr<TrackEntry> entry;
};

// What can be heard of one entry, or of all the entries of a skeleton. An entry's own handlers run first.
struct TrackCallbacks {
    // At the next update after it became current, so a handler added just after setting it is in time.
    Event<TrackRef> onStart;
    // Each time it reaches its end.
    Event<TrackRef> onComplete;
    // Once it has been replaced or cleared. From then on it raises no completion or event.
    Event<TrackRef> onEnd;
    Event<TrackRef, const AnimationEvent&> onEvent;
};

// One playing of an animation on a track. One that does not loop holds its last pose until it is replaced.
class TrackEntry : public TrackCallbacks {
public:
    TrackEntry(int track, const Animation* animation) : track_(track), animation_(animation) {}

    int track() const { return track_; }
    // Null for an empty animation.
    const Animation* animation() const { return animation_; }
    std::string_view name() const { return animation_ ? std::string_view(animation_->name()) : ""; }
    float duration() const { return animation_ ? animation_->duration() : 0; }

    // Seconds played, counting on through loops and past the end.
    float time() const { return static_cast<float>(time_); }
    // Jumps there without raising the events on the way.
    void SetTime(float time);
    // The moment of the animation that shows.
    float animationTime() const;
    bool IsComplete() const { return time_ >= duration(); }
    bool hasEnded() const { return ended; }

    bool loop = false;
    // Below 0 it plays backwards, as far as time 0, and raises nothing.
    float timeScale = 1;
    // Its weight against the lower tracks.
    float alpha = 1;
    // Adds to the lower tracks instead of replacing them.
    bool additive = false;
    // Seconds over which it takes over from the entry before it.
    float mixDuration = 0;

private:
    friend class AnimationState;

    float fade() const { return mixTime >= mixDuration ? 1 : mixTime / mixDuration; }

    int track_;
    const Animation* animation_;
    // A double, since an idle loop may play for days.
    double time_ = 0;
    // Events and completions up to this time have been raised. Below 0 until those at time 0 have.
    double raisedUntil = -1;
    float mixTime = 0;
    // While queued: the time of the entry before it at which it starts; 0 for that one's next completion.
    float delay = 0;
    bool justCompleted = false;
    bool ended = false;
};
