#pragma once

#include <memory>
#include <string>

#include "engine/tween/Tween.h"

// The state behind a Tween handle: a stretch of time that drives one motion, or other timelines placed along it.
// Every callback may kill, rewind or restart the timeline that is calling it.
class Timeline {
public:
    Timeline(Component& owner, std::unique_ptr<TweenMotion> motion, float seconds);

    bool alive() const { return !killed && owner; }
    bool complete() const { return position >= endTime(); }
    float duration() const;
    float endTime() const { return delay + duration(); }
    float elapsed() const;

    // Plays on, with callbacks.
    void Advance(float seconds);
    void Complete();
    void Rewind();
    void Kill();
    void Reverse();

    void Insert(float time, std::shared_ptr<Timeline> child);
    void Append(std::shared_ptr<Timeline> child);
    void Join(std::shared_ptr<Timeline> child) { Insert(lastAppendedAt, std::move(child)); }
    void AppendWait(float seconds) { length += seconds; }
    void PrependWait(float seconds);

    const Ref<Component> owner;
    Ease ease = Ease::OutQuad;
    // Takes the place of the ease unless it is empty.
    Curve curve;
    float delay = 0;
    int loops = 1;
    LoopKind loopKind = LoopKind::Restart;
    bool playing = true;
    bool keptAlive = false;
    bool unscaled = false;
    bool nested = false;
    Callback onUpdate;
    Callback onComplete;

private:
    struct Child {
        float time;
        std::shared_ptr<Timeline> timeline;
    };

    static constexpr float kNotStarted = -1;

    void Seek(float time, bool withCallbacks);
    int LoopAt(float time) const;
    bool RunsBackward(int loop) const { return loopKind == LoopKind::Yoyo && loop % 2 == 1; }
    void Show(float loopTime, bool withCallbacks);
    void ShowMotion(float progress);
    void ShowChildren(float loopTime, bool withCallbacks);

    std::unique_ptr<TweenMotion> motion;
    // In order of time.
    List<Child> children;
    // Of one loop.
    float length;
    float lastAppendedAt = 0;
    // Seconds since the start, the delay included.
    float position = kNotStarted;
    bool begun = false;
    bool reversed = false;
    bool killed = false;
    // Goes up whenever the timeline is moved or killed, by which a seek learns that a callback has overtaken it.
    unsigned revision = 0;
};
