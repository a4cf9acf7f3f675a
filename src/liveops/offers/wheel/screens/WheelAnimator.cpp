#include "liveops/offers/wheel/screens/WheelAnimator.h"

#include <numeric>

#include "engine/base/Random.h"
#include "engine/render/RenderTexture.h"
#include "engine/ui/CanvasContents.h"
#include "engine/ui/RawImage.h"
#include "liveops/offers/wheel/WheelModel.h"
#include "liveops/offers/wheel/screens/WheelGenerator.h"
#include "ui/sound/SoundManager.h"

namespace Gravewild::Wheel {

REGISTER_COMPONENT(WheelAnimator)

namespace {

constexpr int kPictureSide = 512;
// Five degrees.
constexpr float kEdgeMargin = 1.f / 72;
// Degrees a second.
constexpr float kFullSpeed = 2000;

}  // namespace

float WheelAnimator::PickStoppingPoint(const List<float>& fractions, int section) {
    const float start = std::accumulate(fractions.begin(), fractions.begin() + section, 0.f);
    const float margin = std::min(kEdgeMargin, fractions[section] / 2);
    return Random::Range(start + margin, start + fractions[section] - margin);
}

void WheelAnimator::OnCreate() {
    sharpTexture = std::make_shared<RenderTexture>(kPictureSide, kPictureSide);
    mat = std::make_shared<Material>("wheel_blend");
    rawImg->SetMaterial(mat);
    rawImg->SetTexture(sharpTexture);
    TurnTo(Random::Range(0.f, 360.f));
    ShowBlurred(false);
}

void WheelAnimator::Refresh(const WheelModel& model) {
    fractions.clear();
    for (int position = 0; position < model.slotCount(); ++position)
        fractions.push_back(model.GetActiveSlot(position).fraction());
    realWheel->GenerateWheel(model);
    UpdateTextures();
}

void WheelAnimator::UpdateTextures() {
    sharpTexture->Clear(Colors::kClear);
    sharpTexture->DrawWith([face = realWheel](Batcher& batcher) {
        if (face) CanvasContents::DrawAlone(face->gameObject(), batcher, Vec2(kPictureSide));
    });
    passesDone = 0;
}

// Each picture is the one before it, blurred once more. All of them at once would be too much for one frame.
bool WheelAnimator::BlurOnceMore() {
    if (passesDone == blurLevels.count()) return false;
    const int pass = passesDone++;
    if (!textures.HasIndex(pass)) textures.push_back(std::make_shared<RenderTexture>(kPictureSide, kPictureSide));
    Material blurMat("wheel_blur");
    blurMat.SetFloat("_Offset", blurLevels[pass]);
    textures[pass]->Clear(Colors::kClear);
    textures[pass]->DrawQuad((pass == 0 ? sharpTexture : textures[pass - 1])->sprite(), Batcher::kWholePicture, {},
                             blurMat);
    return true;
}

void WheelAnimator::SpinToSection(int section) {
    offsetAngle = angle_;
    const float target = 360 * PickStoppingPoint(fractions, section) - offsetAngle;
    totalAngle = 360 * static_cast<float>(totalCompleteSpins) - target;
    spinTimer = animationDuration;
    ChoosePictures(0);
    ShowBlurred(true);
}

void WheelAnimator::OnUpdate() {
    BlurOnceMore();
    if (!IsSpinning() || Time::delta() <= 0) return;
    if (spinTimer <= Time::delta()) return Skip();
    const auto turned = [&] { return spinCurve.Evaluate(1 - spinTimer / animationDuration) * totalAngle; };
    const float before = turned();
    const int sectionBefore = SectionUnderPointer();
    spinTimer -= Time::delta();
    TurnTo(offsetAngle - turned());

    const float velocity = (turned() - before) / Time::delta();
    const float speed = Math::Clamp01(std::abs(velocity) / kFullSpeed);
    ChoosePictures(speed);
    // The wheel turns clockwise, so the pointer meets the sections from the last to the first.
    MovePin(speed, velocity < 0);
    if (SectionUnderPointer() != sectionBefore) SoundManager::instance()->PlaySound("wheel_tick");
}

void WheelAnimator::Skip() {
    if (!IsSpinning()) return;
    spinTimer = 0;
    TurnTo(offsetAngle - totalAngle);
    pin->SetLocalEulerAngles(Vec3(0));
    ShowBlurred(false);
    std::exchange(onSpinComplete, nullptr)();
}

void WheelAnimator::TurnTo(float degrees) {
    angle_ = Math::Repeat(degrees, 360);
    transform().SetLocalEulerAngles({0, 0, angle_});
}

void WheelAnimator::ShowBlurred(bool blurred) {
    realWheel->gameObject().SetActive(!blurred);
    rawImg->gameObject().SetActive(blurred);
}

void WheelAnimator::ChoosePictures(float speed) {
    while (BlurOnceMore()) continue;
    const int faster = thresholds.FindIndex([&](float threshold) { return threshold > speed; });
    const int second = faster < 0 ? textures.count() - 1 : faster;
    const int first = faster < 0 ? second : std::max(0, second - 1);
    mat->SetTexture("_MainTex1", textures[first]);
    mat->SetTexture("_MainTex2", textures[second]);
    mat->SetFloat("_Factor", Math::InverseLerp(thresholds[first], thresholds[second], speed));
}

void WheelAnimator::MovePin(float speed, bool forward) {
    const float heldFor = Math::Lerp(pinMinSlice, pinMaxSlice, speed);
    const float swing = pinCurve.Evaluate(Math::Clamp01(Locate(forward).pastEdge / heldFor)) * pinRotationScale;
    pin->SetLocalEulerAngles({0, 0, forward ? -swing : swing});
}

WheelAnimator::Place WheelAnimator::Locate(bool forward) const {
    float rest = forward ? angle_ : 360 - angle_;
    for (int step = 0; step < fractions.count(); ++step) {
        const int section = forward ? step : fractions.count() - 1 - step;
        if (rest < 360 * fractions[section]) return {section, rest};
        rest -= 360 * fractions[section];
    }
    return {};
}

}  // namespace Gravewild::Wheel
