#include "battle/combat/texts/FloatingText.h"

#include "core/locale/MetagameTMPExtensions.h"
#include "core/pools/PoolManager.h"
#include "engine/render/Camera.h"
#include "engine/text/WorldLabel.h"

REGISTER_COMPONENT(DamageText)
REGISTER_COMPONENT(CombatFeedbackText)

namespace {

constexpr float kDriftBack = 0.5f;
constexpr int kPunchVibrato = 1;
constexpr float kPunchElasticity = 0.1f;
// The end of its life, over which a text makes way for newer ones.
constexpr float kFadingShare = 0.35f;

// From -1 to 1. Steps of the golden ratio keep texts that follow one another far apart.
float NextSide() {
    static float share = 0;
    share = Math::Repeat(share + 0.618034f, 1);
    return 2 * share - 1;
}

}  // namespace

void FloatingText::OnCreate() {
    text = GetComponent<WorldLabel>();
}

void FloatingText::Init(Vec3 position, Look look) {
    sequence.Kill();
    transform().SetPosition(position);
    transform().SetLocalScale(Vec3(look.scale));
    text->SetColor(look.color);
    TextStyle style = text->style();
    style.bold = look.bold;
    text->SetStyle(style);

    const Tween swell = Tween::PunchScale(transform(), Vec3(punch), punchDuration, kPunchVibrato, kPunchElasticity);
    const Vec3 drift{fanOut * NextSide(), heightOffset, kDriftBack};
    const Tween rise = Tween::Move(transform(), position + drift, animationLength);
    sequence = Tween::Sequence(this)
                   .Append(swell.SetEase(Ease::InCubic))
                   .Join(rise.SetEase(Ease::OutCirc))
                   .Insert(animationLength * (1 - kFadingShare), Tween::Fade(text, 0, animationLength * kFadingShare))
                   .OnComplete({this, &FloatingText::Release});
}

void FloatingText::Release() {
    sequence.Kill();
    PoolManager::Release(&gameObject());
}

void DamageText::SetValue(const GVNumber& number) {
    MetagameTMPExtensions::SetGVNumber(*text, number, true);
}

Vec3 CombatFeedbackText::KeepOnScreen(Vec3 position, float scale) const {
    const Camera* camera = Camera::main();
    if (!camera) return position;
    const Vec3 seen = camera->WorldToViewportPoint(position);
    // What happens out of sight is not to be announced at the edge.
    if (seen.x < 0 || seen.x > 1) return position;
    const float halfWidth = text->Measure().x * (scale + punch) / 2;
    const float left = camera->ViewportToWorldPoint({0, seen.y, seen.z}).x + halfWidth;
    const float right = camera->ViewportToWorldPoint({1, seen.y, seen.z}).x - halfWidth;
    position.x = std::max(left, std::min(position.x, right));
    return position;
}

void CombatFeedbackText::SetValue(const std::string& value) {
    text->SetText(value);
}
