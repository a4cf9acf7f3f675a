#pragma once

#include <span>
#include <string_view>
#include <vector>

#include "engine/skeleton/SkeletonData.h"
#include "engine/skeleton/TrackEntry.h"

// The animations playing on one skeleton, on numbered tracks of which the higher lie over the lower. It keeps time and
// raises the callbacks, and hands the skeleton its layers; it never poses anything. Callbacks only run inside Update,
// between its steps, so a handler may set, queue and clear whatever it likes.
class AnimationState : public TrackCallbacks {
public:
    // Clears the tracks. Names are looked up in this data.
    void SetData(const SkeletonData* data);

    // Replaces what the track plays and drops its queue. An unknown name throws; a null animation is an empty one.
    TrackRef SetAnimation(int track, std::string_view name, bool loop);
    TrackRef SetAnimation(int track, const Animation* animation, bool loop);
    // Plays once the entry before it has played for `delay` seconds, or with 0 when that one next completes.
    TrackRef AddAnimation(int track, std::string_view name, bool loop, float delay = 0);
    TrackRef AddAnimation(int track, const Animation* animation, bool loop, float delay = 0);
    // An empty animation fades the track out, and then leaves it clear.
    TrackRef SetEmptyAnimation(int track, float mixDuration = 0);
    TrackRef AddEmptyAnimation(int track, float mixDuration = 0, float delay = 0);
    void SetEmptyAnimations(float mixDuration = 0);
    void ClearTrack(int track);
    void ClearTracks();

    // Empty when the track is clear.
    TrackRef GetCurrent(int track) const;

    // Calls `show` with the layers before any callback hears of the new time, and again if the callbacks or the queues
    // changed what plays. A handler may call this too.
    void Update(float seconds, const std::function<void(std::span<const PoseLayer>)>& show);
    std::span<const PoseLayer> Layers();

    float timeScale = 1;
    // The mix duration of new entries.
    float defaultMix = 0.1f;

private:
    struct Track {
        int index = 0;
        // Never empty. The last is the current one, and the others are fading out.
        List<TrackRef> playing;
        List<TrackRef> queue;
    };
    struct Notice {
        enum class Kind { Start, Complete, End, Named } kind;
        TrackRef entry;
        const AnimationEvent* event = nullptr;
    };

    const Animation* Named(std::string_view name) const;
    TrackRef MakeEntry(int track, const Animation* animation, bool loop) const;
    Track* FindTrack(int index);
    void Start(Track& track, const TrackRef& entry);
    void End(const TrackRef& entry);
    void Advance(Track& track, float seconds);
    void NoticeMoments(const TrackRef& entry);
    void StartQueued(Track& track);
    bool Deliver();
    static void Tell(TrackCallbacks& callbacks, const Notice& notice);

    const SkeletonData* data_ = nullptr;
    // In rising order.
    List<Track> tracks;
    std::vector<Notice> notices;
    std::vector<PoseLayer> layers;
    bool delivering = false;
};
