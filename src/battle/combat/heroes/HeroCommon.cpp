/*
 * Draws a hero's bars and switches its extras on and off, from values that callers supply. A
 * status bar is filled by stretching its picture, the reload bar by widening its fill a whole cell
 * at a time. HideAll turns off the texts and bars, while DisplayAllVisuals switches the shadow and
 * the visuals holder.
 */
#include "battle/combat/heroes/HeroCommon.h"

#include "battle/effects/HealthBarColor.h"
#include "engine/render/renderers/SpriteRenderer.h"
#include "engine/text/WorldLabel.h"

REGISTER_COMPONENT(ReloadBar)
REGISTER_COMPONENT(HeroCommon)

namespace {

constexpr float kWidestReloadBar = 30;
// A size of 0 would mean the picture's own.
constexpr float kEmptyFillWidth = 0.001f;
constexpr float kCameraPitch = 21.239f;
constexpr Vec2 kFullBarScale{59.09f, 0.648f};
constexpr Color kShieldBarColor{0.3f, 0.5f, 1, 0.85f};

void FillStatusBar(SpriteRenderer& bar, float fraction, Color color) {
    // The clamp keeps a fraction such as 1.2 from stretching the bar past its full 59.09.
    bar.transform().SetLocalScale({kFullBarScale.x * Math::Clamp01(fraction), kFullBarScale.y, 1});
    bar.color = color;
}

}  // namespace

void ReloadBar::UpdateBar() {
    const float width = bulletSize.x * totalBullets;
    background->size = {width, bulletSize.y};
    // Only whole cells are shown: 0.57 of 10 cells gives floor(5.7), so 5 are filled.
    fill->size = {std::max(bulletSize.x * std::floor(fillPercent * totalBullets), kEmptyFillWidth), bulletSize.y};
    // Both pictures shrink by one factor so that their cells stay aligned: 10 cells of width 4
    // make 40, scaled by 0.75.
    const Vec3 scale(width > kWidestReloadBar ? kWidestReloadBar / width : 1);
    background->transform().SetLocalScale(scale);
    fill->transform().SetLocalScale(scale);
}

void HeroCommon::OnCreate() {
    gameObject().Find("RotationRoot")->transform().SetLocalEulerAngles({kCameraPitch, 0, 0});
}

void HeroCommon::SetHealthAndShieldBars(float healthPercent, float shieldPercent, bool shieldActive) {
    ShieldBar->gameObject().SetActive(shieldActive);
    FillStatusBar(*HealthBar, healthPercent, HealthBarColor(healthPercent));
    FillStatusBar(*ShieldBar, shieldPercent, kShieldBarColor);
}

void HeroCommon::HideAll() {
    reviveText->gameObject().SetActive(false);
    reloadText->gameObject().SetActive(false);
    HealthBar->gameObject().SetActive(false);
    ShieldBar->gameObject().SetActive(false);
    barFrame->SetActive(false);
    reloadBar->gameObject().SetActive(false);
    buffIndicatorBar->SetActive(false);
}

void HeroCommon::DisplayAllVisuals(bool show) {
    shadowObject->SetActive(show);
    visualsHolder->SetActive(show);
}
