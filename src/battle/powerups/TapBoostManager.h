#pragma once

#include "core/singletons/LoomSingleton.h"

// The sparkle under a finger that taps zombies.
class TapBoostManager : public LoomSingleton<TapBoostManager> {
public:
    // In screen pixels.
    void ReceiveTap(Vec2 position);

    FIELDS(tapParticles, flyParticles, receiveParticles, boostedParticles)

private:
    void OnCreate() override;

    Ref<GameObject> tapParticles;
    // These three are optional.
    Ref<GameObject> flyParticles;
    Ref<GameObject> receiveParticles;
    Ref<GameObject> boostedParticles;
};
