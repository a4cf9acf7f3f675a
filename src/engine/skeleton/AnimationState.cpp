/*
 * Keeps the time of the entries on each track and turns what happens to them into notices.
 * Setting, queueing and clearing change the tracks at once, but handlers hear of it only when
 * Update delivers the notices. An update tells the old news, moves time on, shows the layers,
 * tells what the new time brought, and then lets queued entries start. Handlers may change tracks
 * in the midst of this, so delivery runs only where no track is being walked.
 */
#include "engine/skeleton/AnimationState.h"

#include <fmt/format.h>

namespace {

// An animation that is set anew in every frame would otherwise pile up entries that are still fading.
constexpr int kMostFadingEntries = 6;
// Bounds the work of one update at an absurd time scale.
constexpr double kMostLoopsInOneUpdate = 1000;

}  // namespace

void AnimationState::SetData(const SkeletonData* data) {
    ClearTracks();
    data_ = data;
}

const Animation* AnimationState::Named(std::string_view name) const {
    if (!data_) throw GameError(fmt::format("there is no skeleton to play \"{}\" on", name));
    return data_->GetAnimation(name);
}

TrackRef AnimationState::MakeEntry(int track, const Animation* animation, bool loop) const {
    // Checked before the track is touched, so a refused animation leaves what plays as it was. A
    // null one passes as the empty animation.
    if (animation && !(data_ && data_->Fits(*animation))) {
        throw GameError(fmt::format("the animation \"{}\" belongs to another skeleton", animation->name()));
    }
    const TrackRef entry(std::make_shared<TrackEntry>(track, animation));
    entry->loop = loop;
    entry->mixDuration = defaultMix;
    return entry;
}

AnimationState::Track* AnimationState::FindTrack(int index) {
    const auto found = std::ranges::find(tracks, index, &Track::index);
    return found == tracks.end() ? nullptr : &*found;
}

TrackRef AnimationState::GetCurrent(int track) const {
    const auto found = std::ranges::find(tracks, track, &Track::index);
    return found == tracks.end() ? nullptr : found->playing.back();
}

TrackRef AnimationState::SetAnimation(int track, std::string_view name, bool loop) {
    return SetAnimation(track, Named(name), loop);
}

TrackRef AnimationState::SetAnimation(int index, const Animation* animation, bool loop) {
    const TrackRef entry = MakeEntry(index, animation, loop);
    Track* track = FindTrack(index);
    // Inserting at the upper bound keeps the tracks in rising order. The new one has nothing
    // playing until Start, which must follow before anything reads its last entry.
    if (!track) track = &*tracks.insert(std::ranges::upper_bound(tracks, index, {}, &Track::index), Track{index});
    track->queue.clear();
    Start(*track, entry);
    return entry;
}

TrackRef AnimationState::AddAnimation(int track, std::string_view name, bool loop, float delay) {
    return AddAnimation(track, Named(name), loop, delay);
}

TrackRef AnimationState::AddAnimation(int index, const Animation* animation, bool loop, float delay) {
    Track* track = FindTrack(index);
    // On a clear track there is nothing to wait for, so the entry starts at once and the delay is
    // dropped.
    if (!track) return SetAnimation(index, animation, loop);
    const TrackRef entry = MakeEntry(index, animation, loop);
    entry->delay = delay;
    track->queue.push_back(entry);
    return entry;
}

TrackRef AnimationState::SetEmptyAnimation(int track, float mixDuration) {
    const TrackRef entry = SetAnimation(track, nullptr, false);
    entry->mixDuration = mixDuration;
    return entry;
}

TrackRef AnimationState::AddEmptyAnimation(int track, float mixDuration, float delay) {
    const TrackRef entry = AddAnimation(track, nullptr, false, delay);
    entry->mixDuration = mixDuration;
    return entry;
}

void AnimationState::SetEmptyAnimations(float mixDuration) {
    // Every index comes from an existing track, so SetAnimation inserts nothing and the list can
    // be walked meanwhile.
    for (const Track& track : tracks) SetEmptyAnimation(track.index, mixDuration);
}

void AnimationState::ClearTrack(int index) {
    // Only the current entry needs ending; the fading ones were ended when they were replaced.
    if (const TrackRef current = GetCurrent(index)) End(current);
    tracks.RemoveIf([&](const Track& track) { return track.index == index; });
}

void AnimationState::ClearTracks() {
    for (const Track& track : tracks) End(track.playing.back());
    tracks.clear();
}

void AnimationState::Start(Track& track, const TrackRef& entry) {
    // The entry before is ended now but stays in the list to fade out.
    if (!track.playing.empty()) End(track.playing.back());
    // Makes room so that at most six fading entries lie under the new one. The second oldest goes,
    // and the oldest stays at the bottom.
    if (track.playing.count() > kMostFadingEntries) track.playing.RemoveAt(1);
    track.playing.push_back(entry);
    notices.push_back({Notice::Kind::Start, entry});
}

void AnimationState::End(const TrackRef& entry) {
    // The flag makes Deliver drop moments of this entry that still wait, while its End is told.
    entry->ended = true;
    notices.push_back({Notice::Kind::End, entry});
}

void AnimationState::Update(float seconds, const std::function<void(std::span<const PoseLayer>)>& show) {
    // Tells what was set or cleared since the last update, before time moves.
    Deliver();
    for (Track& track : tracks) Advance(track, seconds * timeScale);
    show(Layers());
    // Inside a handler, entries that still have news waiting must not give way to their queues.
    if (delivering) return;

    bool changed = Deliver();
    for (Track& track : tracks) StartQueued(track);
    tracks.RemoveIf([&](const Track& track) {
        const TrackRef& current = track.playing.back();
        // An empty animation that has fully faded in leaves nothing to show, so its track goes,
        // unless something is queued to follow.
        const bool fadedOut = !current->animation() && current->fade() >= 1 && track.queue.empty();
        if (fadedOut) End(current);
        return fadedOut;
    });
    // Must run even if changed is already true, so that starts and ends from the queues are heard
    // in this update.
    changed |= Deliver();
    if (changed) show(Layers());
}

void AnimationState::Advance(Track& track, float seconds) {
    for (const TrackRef& entry : track.playing) {
        // Time stops at 0 when it runs backwards, while the fade below goes forward in either
        // direction.
        entry->time_ = std::max(0.0, entry->time_ + static_cast<double>(seconds) * entry->timeScale);
        entry->mixTime += std::abs(seconds);
    }
    // Searches from the top for an entry that has fully faded in. It covers those below, so they
    // are dropped. The lowest has nothing below it and is not tested.
    for (int i = track.playing.count() - 1; i > 0; --i) {
        if (track.playing[i]->fade() < 1) continue;
        track.playing.erase(track.playing.begin(), track.playing.begin() + i);
        break;
    }
    // Fading entries raise no more events or completions.
    NoticeMoments(track.playing.back());
}

void AnimationState::NoticeMoments(const TrackRef& entry) {
    const double duration = entry->duration(), to = entry->time_;
    const double from = std::exchange(entry->raisedUntil, to);
    if (to <= from) return;
    // The start is left out and the end included, so a moment exactly at the end of one update is
    // not raised again by the next.
    const auto passed = [&](double moment) { return from < moment && moment <= to; };
    const bool loops = entry->loop && duration > 0;
    const double lastLoop = loops ? std::floor(to / duration) : 0;
    // Beginning a loop early is harmless, since passed() sorts out what was already raised. With a
    // duration of 2 and time going from 3.5 to 6.5, the loops 0 to 3 are tried: an event at 1 is
    // raised once, at 5, and completion twice, at 4 and 6.
    const double firstLoop =
        loops ? std::max({0.0, std::floor(from / duration) - 1, lastLoop - kMostLoopsInOneUpdate}) : 0;

    for (double loop = firstLoop; loop <= lastLoop; ++loop) {
        if (const Animation* animation = entry->animation()) {
            for (const AnimationEvent& event : animation->events()) {
                if (passed(loop * duration + event.time)) notices.push_back({Notice::Kind::Named, entry, &event});
            }
        }
        if (!passed(loop * duration + duration)) continue;
        notices.push_back({Notice::Kind::Complete, entry});
        entry->justCompleted = true;
    }
}

void AnimationState::StartQueued(Track& track) {
    const TrackRef current = track.playing.back();
    // Cleared even when nothing is queued, so an entry added later does not take an old completion
    // for a new one.
    const bool justCompleted = std::exchange(current->justCompleted, false);
    if (track.queue.empty()) return;

    const TrackRef next = track.queue.front();
    const bool loops = current->loop && current->duration() > 0;
    // An empty animation counts as over when its mix duration has passed.
    double overshoot = current->time_ - (current->animation() ? current->duration() : current->mixDuration);
    // A looping entry gives way only in the update in which it completes; -1 means wait.
    if (loops) overshoot = justCompleted ? current->animationTime() : -1;
    // A delay overrides this and counts from the start of the current entry.
    if (next->delay > 0) overshoot = current->time_ - next->delay;
    if (overshoot < 0) return;

    // Time is only carried over from an entry that ended in this very update.
    if (justCompleted && current->timeScale > 0) next->time_ += overshoot / current->timeScale * next->timeScale;
    track.queue.RemoveAt(0);
    Start(track, next);
}

// Returns whether there was anything to deliver.
bool AnimationState::Deliver() {
    // An Update called by a handler gets false here, and the loop already running delivers its
    // notices.
    if (delivering || notices.empty()) return false;
    delivering = true;
    for (size_t i = 0; i < notices.size(); ++i) {
        // Moved out because a handler can add notices, which may move the storage. Those are
        // reached too, as the size is read anew.
        const Notice notice = std::move(notices[i]);
        const bool isMoment = notice.kind == Notice::Kind::Complete || notice.kind == Notice::Kind::Named;
        // Start and End are told even for an entry that has ended.
        if (isMoment && notice.entry->ended) continue;
        Tell(*notice.entry, notice);
        Tell(*this, notice);
    }
    notices.clear();
    delivering = false;
    return true;
}

void AnimationState::Tell(TrackCallbacks& callbacks, const Notice& notice) {
    Errors::Guard(notice.entry->name(), [&] {
        switch (notice.kind) {
            case Notice::Kind::Start: return callbacks.onStart(notice.entry);
            case Notice::Kind::Complete: return callbacks.onComplete(notice.entry);
            case Notice::Kind::End: return callbacks.onEnd(notice.entry);
            // The event is set for this kind alone.
            case Notice::Kind::Named: return callbacks.onEvent(notice.entry, *notice.event);
        }
    });
}

// The span looks into a member and holds until the next call. Lower tracks come first, and within
// a track the oldest entry, so the current one lies on top.
std::span<const PoseLayer> AnimationState::Layers() {
    layers.clear();
    for (const Track& track : tracks) {
        for (const TrackRef& entry : track.playing) {
            layers.push_back({entry->animation(), track.index, entry->animationTime(), entry->alpha, entry->fade(),
                              entry->additive});
        }
    }
    return layers;
}
