/*
 * Moves a timeline's position and shows the result, on its motion or on its children. `Advance`,
 * `Complete` and `Rewind` all go through `Seek`, which finds the loop and hands the time within it
 * to `Show`; a sequence then seeks its children in the same way. Callbacks may move or kill the
 * timeline midway, so a seek goes on only while `revision` is still the number it took.
 */
#include "engine/tween/Timeline.h"

Timeline::Timeline(Component& owner, std::unique_ptr<TweenMotion> motion, float seconds)
    : owner(&owner), motion(std::move(motion)), length(seconds > 0 ? seconds : 0) {}

float Timeline::duration() const {
    return loops == Tween::kForever ? std::numeric_limits<float>::infinity() : length * loops;
}

float Timeline::elapsed() const {
    return std::max(position - delay, 0.f);
}

// Dropping loops in pairs keeps the direction of a yoyo: with a length of 1, position 2.5 becomes
// 0.5, and both run forward. Raising the position to 0 keeps the not-started mark of -1 from using
// up a second of the first step.
void Timeline::Advance(float seconds) {
    // An endless timeline forgets whole pairs of loops, so that its clock never loses precision.
    if (loops == Tween::kForever && LoopAt(position) >= 2) position -= 2 * length;
    Seek(std::max(position, 0.f) + seconds, true);
}

// The silent seek also skips the callbacks of children, so only this timeline's own `onComplete`
// is called.
void Timeline::Complete() {
    if (loops == Tween::kForever || complete()) return;
    Seek(endTime(), false);
    onComplete();
}

void Timeline::Rewind() {
    playing = false;
    Seek(kNotStarted, false);
}

void Timeline::Kill() {
    killed = true;
    ++revision;
    for (const Child& child : children) child.timeline->Kill();
}

void Timeline::Reverse() {
    reversed = true;
    // Progress 0 is applied as 1 once reversed, so the object jumps to the far end at once, even
    // before a delay.
    if (motion) ShowMotion(0);
}

void Timeline::Insert(float time, std::shared_ptr<Timeline> child) {
    if (motion) throw GameError("only a sequence can hold other tweens");
    if (child->nested || child.get() == this) throw GameError("a tween can be in one sequence only");
    if (child->loops == Tween::kForever) throw GameError("a sequence cannot hold an endless tween");
    child->nested = true;
    // The child's end is measured now, so its delay and loops have to be set before it is
    // inserted.
    length = std::max(length, time + child->endTime());
    // Children with equal times stay in the order of insertion.
    const auto later = std::ranges::upper_bound(children, time, {}, &Child::time);
    children.insert(later, {time, std::move(child)});
}

void Timeline::Append(std::shared_ptr<Timeline> child) {
    lastAppendedAt = length;
    Join(std::move(child));
}

void Timeline::PrependWait(float seconds) {
    for (Child& child : children) child.time += seconds;
    lastAppendedAt += seconds;
    length += seconds;
}

int Timeline::LoopAt(float time) const {
    if (time < delay) return 0;
    // At the very end the division would give one loop too many: 3 loops of 2 seconds end at 6,
    // and 6 / 2 is 3, but the last index is 2.
    if (time >= endTime()) return loops - 1;
    const int loop = length > 0 ? Math::TruncateToInt((time - delay) / length) : 0;
    return loops == Tween::kForever ? loop : std::min(loop, loops - 1);
}

void Timeline::Seek(float time, bool withCallbacks) {
    const float from = std::exchange(position, std::min(time, endTime()));
    const unsigned seek = ++revision;
    if (!alive() || position == from) return;
    // Start values are shown only when coming back from beyond the delay; a motion still waiting
    // is not touched.
    if (position < delay) {
        if (from >= delay) Show(kNotStarted, false);
        return;
    }

    const int loop = LoopAt(position);
    // A sequence plays each loop to its end, so that none of its calls is missed.
    for (int passed = LoopAt(from); !motion && passed < loop && revision == seek; ++passed) {
        Show(RunsBackward(passed) ? kNotStarted : length, withCallbacks);
        if (loopKind == LoopKind::Restart && revision == seek) Show(kNotStarted, false);
    }
    if (revision != seek) return;

    const float loopTime = complete() ? length : Math::Clamp(position - delay - loop * length, 0, length);
    Show(RunsBackward(loop) ? length - loopTime : loopTime, withCallbacks);
    if (revision == seek && withCallbacks) onUpdate();
    if (revision == seek && withCallbacks && complete()) onComplete();
}

void Timeline::Show(float loopTime, bool withCallbacks) {
    if (!motion) return ShowChildren(loopTime, withCallbacks);
    if (loopTime < 0) return ShowMotion(0);
    // Without a length there is nothing to divide by, and the motion goes straight to its end.
    const float t = length > 0 ? loopTime / length : 1;
    ShowMotion(curve.empty() ? ApplyEase(ease, t) : curve.Evaluate(t * curve.endTime()));
}

void Timeline::ShowMotion(float progress) {
    // `Begin` runs once, before the first `Apply`, and a rewind does not repeat it.
    if (!std::exchange(begun, true)) motion->Begin();
    motion->Apply(reversed ? 1 - progress : progress);
}

void Timeline::ShowChildren(float loopTime, bool withCallbacks) {
    const unsigned seek = revision;
    const auto timeOf = [&](const Child& child) {
        const float end = child.timeline->endTime();
        // A call without length goes from -1 to 0 when its time comes, and that change is what
        // makes it fire.
        return loopTime < child.time ? kNotStarted : loopTime >= child.time + end ? end : loopTime - child.time;
    };
    // Where several children change one value, the earliest has to be undone last and the latest played last.
    for (int index = children.count() - 1; index >= 0 && revision == seek; --index) {
        const Child child = children[index];
        if (timeOf(child) < child.timeline->position) child.timeline->Seek(timeOf(child), false);
    }
    for (int index = 0; index < children.count() && revision == seek; ++index) {
        // The copy keeps the child alive if a callback changes the list.
        const Child child = children[index];
        if (timeOf(child) > child.timeline->position) child.timeline->Seek(timeOf(child), withCallbacks);
    }
}
