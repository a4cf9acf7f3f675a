#include "battle/taps/TapIndicator.h"

#include "battle/taps/TappingManager.h"
#include "core/locale/Locale.h"
#include "engine/text/Label.h"
#include "engine/tween/Tween.h"
#include "ui/tooltips/TooltipManager.h"

REGISTER_COMPONENT(TapIndicator)
REGISTER_ACTIONS(TapIndicator, OnShowTooltip)

namespace {

constexpr float kHiddenX = -600;
constexpr float kSlideSeconds = 0.5f;
constexpr Vec3 kTooltipOffset{200, 0, 0};

}  // namespace

void TapIndicator::OnCreate() {
    if (instance) return Destroy(gameObject());
    instance = this;
    content->SetActive(false);
    content->transform().SetLocalPosition({kHiddenX, 0, 0});
}

void TapIndicator::OnUpdate() {
    // Show writes the damage, so a hidden plate has nothing to keep up with.
    if (!content->activeSelf()) return;
    const GVNumber damage = TappingManager::instance()->GetCurrentTapDamage();
    if (damage != cachedDamage) Write(damage);
}

void TapIndicator::Write(const GVNumber& damage) {
    cachedDamage = damage;
    damageText->SetText(damage.ToString());
}

void TapIndicator::Show() {
    if (std::exchange(active, true)) return;
    content->SetActive(true);
    Write(TappingManager::instance()->GetCurrentTapDamage());
    Tween::KillAllOf(content->transform());
    Tween::LocalMoveX(content->transform(), 0, kSlideSeconds);
}

void TapIndicator::Hide() {
    if (!std::exchange(active, false)) return;
    Tween::KillAllOf(content->transform());
    const Callback switchOff{this, [this] { content->SetActive(false); }};
    Tween::LocalMoveX(content->transform(), kHiddenX, kSlideSeconds).OnComplete(switchOff);
}

void TapIndicator::OnShowTooltip() {
    const int percent = Math::RoundToInt(TappingManager::kTapDamageShare * 100);
    TooltipManager::gameplayInstance()->ShowTooltip(Locale::GetString("String_tap_tooltip", percent),
                                                    Locale::GetString("String_tap_damage"),
                                                    transform().TransformPoint(kTooltipOffset));
}
