#pragma once

#include "engine/base/Random.h"
#include "engine/scene/Component.h"
#include "engine/tween/Curve.h"

class Image;

namespace Gravewild::Wheel {

class WheelAnimator;

// One bulb of the ring. A broken one stays dark.
class WheelBulb : public Component {
public:
    void Setup(bool broken);
    void Break() { Setup(true); }
    // From 0 to 1.
    void SetIntensity(float value);

    FIELDS(brokenImgs, offImg, onImg, glowImg, baseImg)

    Ref<Image> baseImg;

private:
    List<Ref<Image>> brokenImgs;
    Ref<Image> offImg, onImg, glowImg;
    bool isBroken = false;
};

// The ring of bulbs around the wheel, anticlockwise from the top. Its light runs with a spin, and plays patterns at
// rest.
class WheelLightsController : public Component {
public:
    // Patterns count from 1, and `time` is seconds into a cycle.
    static bool IsLitInPattern(int pattern, float time, int bulb, int count);

    void Generate();
    void Cleanup();

    FIELDS(bulbTemplate, bulbCount, brokenPercent, source, spinLightCurve)

private:
    void OnUpdate() override;
    void AdvancePattern();
    float AngleOf(int bulb) const { return 360.f / static_cast<float>(bulbCount) * static_cast<float>(bulb); }

    Ref<WheelBulb> bulbTemplate;
    int bulbCount = 16;
    float brokenPercent = 0;
    Ref<WheelAnimator> source;
    // Over the share of a turn by which a bulb trails the wheel.
    Curve spinLightCurve;

    List<Ref<WheelBulb>> bulbs;
    float animTimer = 0;
    int animationCycles = 0;
    int crtAnim = 1;
};

}  // namespace Gravewild::Wheel
