#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/tween/Clip.h"

// Plays one clip at a time on its object and those around it. Code names the clip, or sets the triggers and parameters
// that transitions wait for. A disabled animator holds its pose; deactivating its object takes it back to the start.
class Animator : public Component {
public:
    // Starts the clip, unless it is playing already. An unknown name throws, as does that of a trigger or parameter.
    void Play(std::string_view state);
    // Starts it in any case, this far in: 0 is its beginning and 1 its end.
    void Play(std::string_view state, float normalizedTime);
    // Holds the pose.
    void Stop();
    // Jumps within the current clip. The moments that it passes going forward are called in the next frame.
    void Seek(float normalizedTime);

    bool HasState(std::string_view state) const;
    // The name of the current clip, which stays current after its end; empty before the first.
    std::string_view state() const;
    bool playing() const { return playing_; }
    bool IsPlaying(std::string_view state) const { return playing_ && this->state() == state; }
    float normalizedTime() const { return duration_ > 0 ? time / duration_ : 1; }
    // Of the current clip, in seconds at speed 1.
    float duration() const { return duration_; }

    float speed() const { return speed_; }
    void SetSpeed(float speed) { speed_ = speed; }

    // Lasts for one step, or until the end of the clip where a transition waits for that.
    void SetTrigger(std::string_view name);
    void SetBool(std::string_view name, bool value) { SetInteger(name, value); }
    void SetInteger(std::string_view name, int value);
    int GetInteger(std::string_view name) const;

    FIELDS(initialState, speed_, unscaledTime, clips, transitions)

private:
    struct Transition {
        FIELDS(from, to, trigger, parameter, equals, atEnd)

        // Empty for any clip other than `to`.
        std::string from;
        std::string to;
        std::string trigger;
        std::string parameter;
        int equals = 1;
        bool atEnd = false;
    };

    static constexpr int kNoClip = -1;

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnUpdate() override;

    int IndexOf(std::string_view state) const;
    bool Allows(const Transition& transition) const;
    void FollowTransitions();
    void Advance(float seconds);
    // Returns false when a call has played, stopped or hidden this animator.
    bool CallMomentsUpTo(float end);
    void Pose();

    std::string initialState;
    float speed_ = 1;
    bool unscaledTime = false;
    List<Clip> clips;
    List<Transition> transitions;

    OrderedMap<std::string, int> parameters;
    List<std::string> triggers;
    int current = kNoClip;
    bool playing_ = false;
    bool reachedEnd = false;
    float time = 0;
    float duration_ = 0;
    // The moments before this time have been called in this pass of the clip.
    float nextMomentTime = 0;
    unsigned playCount = 0;
};
