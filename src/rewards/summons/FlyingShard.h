#pragma once

#include "engine/tween/Tween.h"

class Label;
class PingAnimation;
class Sprite;

// The shards of a reveal on their way to the hero's bar: they glide in, hover, and drop onto the parent object.
class FlyingShard : public Component {
public:
    // Abandons the flight before it, whose `onLanded` is then never called.
    void PlayShardAnimation(const Sprite* shard, int amount, Callback onLanded);

    FIELDS(shardsNumberText, pingShard, defaultShardAnimationPosition, delay, tweenTime)

private:
    void OnDisable() override { flight.Kill(); }
    void Land();

    Ref<Label> shardsNumberText;
    Ref<PingAnimation> pingShard;
    // From the landing place.
    Vec2 defaultShardAnimationPosition{600, 130};
    // Seconds that the prize has the stage to itself.
    float delay = 0.7f;
    float tweenTime = 0.5f;
    Tween flight;
};
