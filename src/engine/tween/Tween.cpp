/*
 * Implements the handles that start, shape and control tweens, and the step that plays them. A
 * handle holds its timeline weakly, while `rootTimelines` or a parent sequence owns it; changes go
 * through `With`, which does nothing once the timeline is dead. A new tween begins as a root and
 * leaves the list after a sequence has taken it in. `StepTweens` advances the roots, kills the
 * finished ones unless they are kept alive, and then clears the list.
 */
#include "engine/tween/Tween.h"

#include "engine/tween/Timeline.h"

namespace {

// Every timeline that is not inside a sequence, oldest first. Only StepTweens takes any out.
List<std::shared_ptr<Timeline>> rootTimelines;

// Leaves out the timelines that the visits themselves make.
template <class Visit>
void ForEachRoot(Visit visit) {
    // Visits may add roots and so move the list's storage, which is why this goes by index and
    // holds a pointer of its own. Nested timelines stay listed until the next clearing and are
    // passed over here, or they would be stepped twice.
    for (int index = 0, count = rootTimelines.count(); index < count; ++index) {
        const std::shared_ptr<Timeline> timeline = rootTimelines[index];
        if (timeline->alive() && !timeline->nested) visit(*timeline);
    }
}

// Completion is tested after the callbacks have run, so a tween that restarted itself in
// `onComplete` lives on.
void KillIfSpent(Timeline& timeline) {
    if (timeline.complete() && !timeline.keptAlive) timeline.Kill();
}

void CompleteRoot(Timeline& timeline) {
    timeline.Complete();
    KillIfSpent(timeline);
}

void StepTimeline(Timeline& timeline) {
    // A tween that is kept alive rests here at its end until it is rewound.
    if (!timeline.playing || timeline.complete()) return;
    Component& owner = *timeline.owner;
    try {
        timeline.Advance(timeline.unscaled ? Time::unscaledDelta() : Time::delta());
        KillIfSpent(timeline);
    } catch (const std::exception& error) {
        // Killing it keeps the error from returning in each frame, and catching it here lets the
        // other tweens go on.
        timeline.Kill();
        Errors::Report("a tween of " + owner.Describe(), error.what());
    }
}

void StepTweens() {
    ForEachRoot(StepTimeline);
    // Removal waits until the walk is over, because the walk relies on fixed indices.
    rootTimelines.RemoveIf([](const auto& timeline) { return !timeline->alive() || timeline->nested; });
}

}  // namespace

FRAME_SYSTEM(Animation, 0, StepTweens)
ON_ENGINE_RESET(Tween::KillAll)

std::shared_ptr<Timeline> Tween::Lock() const {
    // A timeline that was killed, or whose owner is gone, may still be in the list, so a
    // successful lock alone does not prove it alive.
    std::shared_ptr<Timeline> locked = timeline.lock();
    return locked && locked->alive() ? locked : nullptr;
}

template <class Change>
Tween Tween::With(Change change) const {
    // A callback may overwrite this handle.
    const Tween self = *this;
    // The locked pointer keeps the timeline in existence while its own callbacks run.
    if (const auto locked = Lock()) change(*locked);
    return self;
}

Tween Tween::Launch(std::shared_ptr<Timeline> timeline) {
    Tween tween;
    // The handle takes its weak reference before the pointer is moved into the list.
    tween.timeline = timeline;
    rootTimelines.push_back(std::move(timeline));
    return tween;
}

Tween Tween::Custom(Owner owner, std::unique_ptr<TweenMotion> motion, float seconds) {
    return Launch(std::make_shared<Timeline>(*owner.ref, std::move(motion), seconds));
}

Tween Tween::Sequence(Owner owner) {
    // Without a motion the timeline accepts children, and its length of 0 grows as they are
    // inserted.
    return Custom(owner, nullptr, 0);
}

Tween Tween::Call(Owner owner, Callback callback) {
    // An empty sequence completes on the first step that moves it, so the callback runs then, or
    // at its place within another sequence.
    return Sequence(owner).OnComplete(std::move(callback));
}

Tween Tween::Append(Tween tween) const {
    return With([&](Timeline& sequence) {
        // A dead tween is skipped and takes up no time in the sequence.
        if (const auto child = tween.Lock()) sequence.Append(child);
    });
}

Tween Tween::Join(Tween tween) const {
    return With([&](Timeline& sequence) {
        if (const auto child = tween.Lock()) sequence.Join(child);
    });
}

Tween Tween::Insert(float time, Tween tween) const {
    return With([&](Timeline& sequence) {
        // Times below 0 are raised because a sequence shows -1 to mean not started, and a child
        // placed before that would count as begun.
        if (const auto child = tween.Lock()) sequence.Insert(std::max(time, 0.f), child);
    });
}

Tween Tween::AppendWait(float seconds) const {
    return With([&](Timeline& sequence) { sequence.AppendWait(std::max(seconds, 0.f)); });
}

Tween Tween::PrependWait(float seconds) const {
    return With([&](Timeline& sequence) { sequence.PrependWait(std::max(seconds, 0.f)); });
}

Tween Tween::AppendCall(Callback callback) const {
    // `Call` makes a root, and `Append` nests it at once, before any step could run it on its own.
    // If this sequence is dead, the call is not created at all.
    return With([&](Timeline& sequence) { Append(Call(sequence.owner, std::move(callback))); });
}

Tween Tween::InsertCall(float time, Callback callback) const {
    return With([&](Timeline& sequence) { Insert(time, Call(sequence.owner, std::move(callback))); });
}

Tween Tween::SetEase(Ease ease) const {
    // The curve is cleared first, since one with keys would take precedence over the ease.
    return SetEase(Curve()).With([&](Timeline& self) { self.ease = ease; });
}

Tween Tween::SetEase(Curve curve) const {
    return With([&](Timeline& self) { self.curve = std::move(curve); });
}

Tween Tween::SetDelay(float seconds) const {
    return With([&](Timeline& self) { self.delay = std::max(seconds, 0.f); });
}

Tween Tween::SetLoops(int count, LoopKind kind) const {
    return With([&](Timeline& self) {
        // Any negative count means endless, and 0 is raised to 1, so a finite tween has at least
        // one loop.
        self.loops = count < 0 ? kForever : std::max(count, 1);
        self.loopKind = kind;
    });
}

Tween Tween::From() const {
    return With([](Timeline& self) { self.Reverse(); });
}

Tween Tween::KeepAlive() const {
    return With([](Timeline& self) { self.keptAlive = true; });
}

Tween Tween::Unscaled() const {
    // The flag is read where roots are stepped; inside a sequence a tween follows the clock of the
    // sequence.
    return With([](Timeline& self) { self.unscaled = true; });
}

Tween Tween::OnUpdate(Callback callback) const {
    return With([&](Timeline& self) { self.onUpdate = std::move(callback); });
}

Tween Tween::OnComplete(Callback callback) const {
    return With([&](Timeline& self) { self.onComplete = std::move(callback); });
}

Tween Tween::Play() const {
    return With([](Timeline& self) { self.playing = true; });
}

Tween Tween::Pause() const {
    return With([](Timeline& self) { self.playing = false; });
}

Tween Tween::Rewind() const {
    return With([](Timeline& self) { self.Rewind(); });
}

Tween Tween::Restart() const {
    // `Rewind` also pauses, so `Play` has to come second.
    return Rewind().Play();
}

void Tween::Complete() const {
    With(CompleteRoot);
}

void Tween::Kill() const {
    With([](Timeline& self) { self.Kill(); });
}

bool Tween::active() const {
    return Lock() != nullptr;
}

bool Tween::playing() const {
    const auto locked = Lock();
    return locked && locked->playing && !locked->complete();
}

bool Tween::IsDone() const {
    const auto locked = Lock();
    // A dead or empty handle counts as done, so waiting on a tween that was killed comes to an
    // end.
    return !locked || locked->complete();
}

float Tween::elapsed() const {
    const auto locked = Lock();
    return locked ? locked->elapsed() : 0;
}

float Tween::duration() const {
    const auto locked = Lock();
    return locked ? locked->duration() : 0;
}

void Tween::KillAllOf(Owner target) {
    ForEachRoot([&](Timeline& each) {
        // Compares the owners of roots only; a tween inside a sequence is killed along with that
        // sequence.
        if (each.owner == target.ref) each.Kill();
    });
}

void Tween::CompleteAllOf(Owner target) {
    ForEachRoot([&](Timeline& each) {
        // Endless tweens have no end to go to and play on.
        if (each.owner == target.ref) CompleteRoot(each);
    });
}

void Tween::KillAll() {
    // Only marks the timelines as killed; the next `StepTweens` takes them out of the list.
    ForEachRoot([](Timeline& each) { each.Kill(); });
}
