#include "liveops/offers/wheel/screens/WheelLightsController.h"

#include "engine/ui/Image.h"
#include "liveops/offers/wheel/screens/WheelAnimator.h"

namespace Gravewild::Wheel {

REGISTER_COMPONENT(WheelBulb)
REGISTER_COMPONENT(WheelLightsController)

namespace {

enum Pattern { kAlternate = 1, kWave, kTwoRunners, kQuarters };

constexpr int kCyclesOfAPattern = 3;
// Of the sockets at the bottom of the ring, which the light reaches least.
constexpr float kDarkestSocket = 0.6f;

}  // namespace

void WheelBulb::Setup(bool broken) {
    isBroken = broken;
    const int shards = broken ? Random::Range(0, brokenImgs.count()) : -1;
    for (int i = 0; i < brokenImgs.count(); ++i) brokenImgs[i]->gameObject().SetActive(i == shards);
    for (Image* whole : {offImg, onImg, glowImg}) whole->gameObject().SetActive(!broken);
}

void WheelBulb::SetIntensity(float value) {
    if (isBroken) return;
    offImg->SetAlpha(1 - value);
    onImg->SetAlpha(value);
    glowImg->SetAlpha(value);
}

bool WheelLightsController::IsLitInPattern(int pattern, float time, int bulb, int count) {
    const float around = static_cast<float>(bulb) / static_cast<float>(count);
    switch (pattern) {
        case kAlternate: return (Math::FloorToInt(time) + bulb) % 2 == 1;
        case kWave: {
            const float lead = std::abs(2 * around - 1) - 2 * time;
            return lead > -1 && lead < 0;
        }
        case kTwoRunners: {
            const int runner = Math::FloorToInt(std::abs(time - 1) * static_cast<float>(count + 1) * 0.5f);
            return bulb == runner || bulb == count - runner;
        }
        default: return (Math::FloorToInt(around * 4) % 2 == 0) == (time < 1);
    }
}

void WheelLightsController::Generate() {
    Cleanup();
    for (int i = 0; i < bulbCount; ++i) {
        const Ref<WheelBulb> bulb = Instantiate(bulbTemplate, &gameObject());
        bulb->Setup(Random::Value() < brokenPercent / 100);
        // The pointer stands in the place of the first.
        bulb->gameObject().SetActive(i > 0);
        bulb->transform().SetLocalEulerAngles({0, 0, AngleOf(i)});
        const float grey = Math::Lerp(1.f, kDarkestSocket, 1 - std::abs(AngleOf(i) - 180) / 180);
        bulb->baseImg->SetColor({grey, grey, grey, 1});
        bulbs.push_back(bulb);
    }
}

void WheelLightsController::Cleanup() {
    DestroyChildren(gameObject());
    bulbs.clear();
}

void WheelLightsController::OnUpdate() {
    const bool spinning = source->IsSpinning();
    if (!spinning) AdvancePattern();
    for (int i = 0; i < bulbs.count(); ++i) {
        bulbs[i]->SetIntensity(spinning
                                   ? spinLightCurve.Evaluate(Math::Repeat(-AngleOf(i) - source->angle(), 360) / 360)
                                   : static_cast<float>(IsLitInPattern(crtAnim, animTimer, i, bulbCount)));
    }
}

void WheelLightsController::AdvancePattern() {
    const float period = crtAnim == kWave ? 1 : 2;
    animTimer += Time::delta();
    if (animTimer <= period) return;
    animTimer -= period;
    if (++animationCycles < kCyclesOfAPattern) return;
    animationCycles = 0;
    for (const int last = crtAnim; crtAnim == last;) crtAnim = Random::Range(kAlternate + 0, kQuarters + 1);
}

}  // namespace Gravewild::Wheel
