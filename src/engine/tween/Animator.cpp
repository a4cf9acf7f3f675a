/*
 * Plays one clip at a time, applying its tracks to the object and calling its moments as their
 * times pass. An update first follows the transitions, then moves the time on, poses, calls
 * moments and, at the end of the clip, loops, goes on to the next clip or stops. Play and Stop
 * change playCount, by which Advance notices that a callback has taken over.
 */
#include "engine/tween/Animator.h"

REGISTER_COMPONENT(Animator)

void Animator::Play(std::string_view state) {
    // Asking again for the state that is playing does not restart it; the overload with a time
    // always does.
    if (!IsPlaying(state)) Play(state, 0);
}

void Animator::Play(std::string_view state, float normalizedTime) {
    // Throws for an unknown name before anything has changed, so the current clip plays on.
    current = IndexOf(state);
    duration_ = clips[current].Duration();
    // Moments before the starting point are skipped, while one exactly on it is still called by
    // the next Advance.
    time = nextMomentTime = Math::Clamp01(normalizedTime) * duration_;
    playing_ = true;
    reachedEnd = false;
    ++playCount;
    Pose();
}

void Animator::Stop() {
    playing_ = false;
    ++playCount;
}

void Animator::Seek(float normalizedTime) {
    if (current == kNoClip) return;
    time = Math::Clamp01(normalizedTime) * duration_;
    // Seeking back makes the moments after the new time due again. Seeking forward leaves the
    // mark, so those jumped over are called by the next Advance.
    nextMomentTime = std::min(nextMomentTime, time);
    Pose();
}

bool Animator::HasState(std::string_view state) const {
    return std::ranges::count(clips, state, &Clip::name) > 0;
}

std::string_view Animator::state() const {
    return current == kNoClip ? std::string_view() : clips[current].name;
}

void Animator::SetTrigger(std::string_view name) {
    if (std::ranges::count(transitions, name, &Transition::trigger) == 0) {
        throw GameError(fmt::format("{} has no trigger \"{}\"", Describe(), name));
    }
    if (!triggers.Contains(name)) triggers.emplace_back(name);
}

void Animator::SetInteger(std::string_view name, int value) {
    if (std::ranges::count(transitions, name, &Transition::parameter) == 0) {
        throw GameError(fmt::format("{} has no parameter \"{}\"", Describe(), name));
    }
    parameters[std::string(name)] = value;
}

int Animator::GetInteger(std::string_view name) const {
    for (const auto& [each, value] : parameters) {
        if (each == name) return value;
    }
    // A parameter never set counts as 0, so a transition that waits for 0 holds from the start.
    return 0;
}

// A misspelt name is reported now, and not when some rare transition is first taken.
void Animator::OnCreate() {
    for (const Clip& clip : clips) {
        if (!clip.next.empty()) IndexOf(clip.next);
    }
    for (const Transition& transition : transitions) {
        if (!transition.from.empty()) IndexOf(transition.from);
        IndexOf(transition.to);
    }
}

void Animator::OnEnable() {
    if (current == kNoClip && !initialState.empty()) Play(initialState);
}

void Animator::OnDisable() {
    // Switching off only this component keeps the clip and its time. When the object itself goes
    // inactive all is reset, and OnEnable begins again with initialState.
    if (gameObject().activeInHierarchy()) return;
    Stop();
    current = kNoClip;
    triggers.clear();
}

void Animator::OnUpdate() {
    FollowTransitions();
    if (playing_) Advance((unscaledTime ? Time::unscaledDelta() : Time::delta()) * speed_);
}

int Animator::IndexOf(std::string_view state) const {
    const int index = clips.FindIndex([&](const Clip& clip) { return clip.name == state; });
    if (index < 0) throw GameError(fmt::format("{} has no clip \"{}\"", Describe(), state));
    return index;
}

bool Animator::Allows(const Transition& transition) const {
    // A trigger may replay a clip that has ended; a parameter, which stays set, would do so for ever.
    const bool isThere = state() == transition.to && (playing_ || transition.trigger.empty());
    // Without a from, a transition leaves any state except a target already reached; with one, it
    // needs exactly that state.
    if (transition.from.empty() ? isThere : transition.from != state()) return false;
    if (!transition.trigger.empty() && !triggers.Contains(transition.trigger)) return false;
    return transition.parameter.empty() || GetInteger(transition.parameter) == transition.equals;
}

void Animator::FollowTransitions() {
    bool waitsForEnd = false;
    for (const Transition& transition : transitions) {
        if (!Allows(transition)) continue;
        // A transition that waits does not hold up those listed after it. The flag comes from the
        // last Advance, so even a looping clip can be left after each round.
        if (transition.atEnd && playing_ && !reachedEnd) {
            waitsForEnd = true;
            continue;
        }
        // Uses up this trigger alone; others stay set for the new state.
        triggers.Remove(transition.trigger);
        return Play(transition.to, 0);
    }
    // Unanswered triggers are dropped so that they don't fire later in another state, unless a
    // transition still needs one at the clip's end.
    if (!waitsForEnd) triggers.clear();
}

void Animator::Advance(float seconds) {
    const Clip& clip = clips[current];
    const float unclamped = time + seconds;
    time = Math::Clamp(unclamped, 0, duration_);
    reachedEnd = unclamped >= duration_;
    const unsigned play = playCount;
    Pose();
    // A moment may have called Play or Stop, and then time and current are no longer this clip's
    // to change.
    if (playCount != play || !CallMomentsUpTo(time) || !reachedEnd) return;

    if (clip.loop && duration_ > 0) {
        // The excess carries over: 1.9 s plus 0.3 s in a 2 s clip gives 0.2 s. Moments up to there
        // are called by the next Advance, which starts from 0.
        time = Math::Repeat(unclamped, duration_);
        nextMomentTime = 0;
        Pose();
    } else if (!clip.next.empty()) {
        Play(clip.next, 0);
    } else {
        playing_ = false;
    }
}

bool Animator::CallMomentsUpTo(float end) {
    const unsigned play = playCount;
    // The mark moves just past the end, so a moment exactly there is not called twice. It moves
    // before the calls, so a Play or Seek inside one is not overwritten.
    const float start = std::exchange(nextMomentTime, std::nextafter(end, std::numeric_limits<float>::max()));
    for (const Clip::Moment& moment : clips[current].moments) {
        if (moment.time >= start && moment.time <= end) moment.call();
        if (playCount != play) return false;
    }
    return true;
}

void Animator::Pose() {
    for (const ClipTrack& track : clips[current].tracks) track.Apply(gameObject(), time);
}
