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

// From -1 to 1 in both directions. These steps keep any few turns that follow one another far apart.
Vec2 PlaceOfTurn(int turn) {
    constexpr glm::dvec2 kStep{0.7548776662, 0.5698402910};
    return 2.0 * glm::fract(kStep * static_cast<double>(turn)) - 1.0;
}

// The middle, if the span is too short to keep that margin at both ends.
float KeepWithin(float x, Vec2 span, float margin) {
    return span.y - span.x < 2 * margin ? (span.x + span.y) / 2 : std::clamp(x, span.x + margin, span.y - margin);
}

}  // namespace

void FloatingText::OnCreate() {
    text = GetComponent<WorldLabel>();
}

void FloatingText::Init(Vec3 position, Look look) {
    sequence.Kill();
    transform().SetLocalScale(Vec3(look.scale));
    text->SetColor(look.color);
    TextStyle style = text->style();
    style.bold = look.bold;
    text->SetStyle(style);

    const Path path = PathFrom(position, look.scale);
    transform().SetPosition(path.start);
    const Tween swell = Tween::PunchScale(transform(), Vec3(punch), punchDuration, kPunchVibrato, kPunchElasticity);
    const Tween rise = Tween::Move(transform(), path.end, animationLength);
    sequence = Tween::Sequence(this)
                   .Append(swell.SetEase(Ease::InCubic))
                   .Join(rise.SetEase(Ease::OutCirc))
                   .Insert(animationLength * (1 - kFadingShare), Tween::Fade(text, 0, animationLength * kFadingShare))
                   .OnComplete({this, &FloatingText::Release});
}

FloatingText::Path FloatingText::PathFrom(Vec3 position, float scale) {
    const Vec2 spread = fanOut * PlaceOfTurn(NextTurn());
    Path path{position, position + Vec3(0, heightOffset + spread.y, kDriftBack)};
    const Camera* camera = Camera::main();
    if (!camera) return path;

    const Vec3 seen = camera->WorldToViewportPoint(position);
    const Vec2 screen{camera->ViewportToWorldPoint({0, seen.y, seen.z}).x,
                      camera->ViewportToWorldPoint({1, seen.y, seen.z}).x};
    const float halfWidth = text->Measure().x * (scale + punch) / 2;
    // What happens out of sight is not to be announced at the edge.
    if (position.x + halfWidth < screen.x || position.x - halfWidth > screen.y) return path;

    // The whole fan moves away from an edge, or its texts would pile up there.
    path.start.x = KeepWithin(position.x, screen, halfWidth);
    path.end.x = KeepWithin(position.x + drift, screen, halfWidth + fanOut.x) + spread.x;
    path.end.x = KeepWithin(path.end.x, screen, halfWidth);
    return path;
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
