#include "battle/combat/texts/FloatingText.h"

#include "core/pools/PoolManager.h"
#include "engine/text/WorldLabel.h"
#include "ui/locale/MetagameTMPExtensions.h"

REGISTER_COMPONENT(DamageText)
REGISTER_COMPONENT(CombatFeedbackText)

namespace {

// Away from the camera, so that newer texts lie on top.
constexpr float kDriftBack = 0.5f;
constexpr int kPunchVibrato = 1;
constexpr float kPunchElasticity = 0.1f;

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
    const Tween rise = Tween::Move(transform(), position + Vec3(0, heightOffset, kDriftBack), animationLength);
    sequence = Tween::Sequence(this)
                   .Append(swell.SetEase(Ease::InCubic))
                   .Join(rise.SetEase(Ease::OutCirc))
                   .OnComplete({this, &FloatingText::Release});
}

void FloatingText::Release() {
    sequence.Kill();
    PoolManager::Release(&gameObject());
}

void DamageText::SetValue(const GVNumber& number) {
    MetagameTMPExtensions::SetGVNumber(*text, number, true);
}

void CombatFeedbackText::SetValue(const std::string& value) {
    text->SetText(value);
}
