#pragma once

#include "engine/tween/Tween.h"

class Image;

// Two rings and a burst of sparks that spread out and fade.
class PingAnimation : public Component {
public:
    // The numbers of the first call hold for all later ones.
    void Play(float ringScale, float ringDuration, float particlesScale, float particlesDuration, float secondRingScale,
              float secondRingDuration);

    FIELDS(ring, ring2, particles)

private:
    void OnCreate() override { ShowImages(false); }

    void ShowImages(bool shown);

    Ref<Image> ring;
    Ref<Image> ring2;
    Ref<Image> particles;
    Tween seq;
};
