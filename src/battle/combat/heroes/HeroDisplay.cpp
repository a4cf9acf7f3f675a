/*
 * Carries a hero's state over to the pictures that HeroCommon holds. CollectBuffIcons must fill
 * buffIcons before UpdateBuffIcons has anything to show. The update methods then read health,
 * shield, special weapon and buffs afresh on each call. Buff messages wait in a queue, and a timer
 * spaces them out so that they do not cover each other.
 */
#include "battle/combat/damage/DamageManager.h"
#include "battle/combat/heroes/Hero.h"
#include "battle/combat/heroes/HeroCommon.h"
#include "battle/combat/weapons/Weapon.h"
#include "engine/render/renderers/SpriteRenderer.h"
#include "heroes/stats/BuffDisplayManager.h"

namespace {

constexpr Color kPowerBarColor{248 / 255.f, 253 / 255.f, 34 / 255.f, 1};
constexpr float kPowerBarEasing = 0.1f;
constexpr double kGlowPulseRate = 3;
constexpr float kBuffIconGap = 0.4f;

}  // namespace

void Hero::CollectBuffIcons() {
    for (const Ref<SpriteRenderer>& icon : common->buffIndicatorBar->GetComponentsInChildren<SpriteRenderer>(true)) {
        // An icon whose name is no BuffDisplayType is left out, and UpdateBuffIcons will not touch
        // it.
        if (const auto type = TryParseEnum<BuffDisplayType>(icon->gameObject().name())) buffIcons[*type] = icon;
    }
}

void Hero::UnregisterBuffMessage(const BuffMessageData&) {
    if (!buffMessageDataQueue.empty()) buffMessageDataQueue.pop_front();
}

void Hero::ShowNextBuffMessage() {
    // The call that uses up the timer still returns, so the next message comes one call later at
    // the earliest.
    if (currentBuffMessageTimer > 0) {
        currentBuffMessageTimer -= Time::delta();
        return;
    }
    if (buffMessageDataQueue.empty()) return;
    const BuffMessageData next = std::move(buffMessageDataQueue.front());
    buffMessageDataQueue.pop_front();
    DamageManager::instance()->SetupCombatMessage(next.message, next.position, next.color, next.emphasize,
                                                  next.duration);
    currentBuffMessageTimer = buffMessageTimer;
}

void Hero::UpdateStatusBars() {
    EnsureCachedValues();
    float shield = 0;
    if (IsShieldActive()) shield = (currentShieldValue / cachedShieldCapacity).ToFloat_Unsafe();
    // Invincibility is drawn as a full shield, even for a hero whose shield is empty or inactive.
    common->SetHealthAndShieldBars(GetPercentHealth(), isInvincible ? 1 : shield, isInvincible || IsShieldActive());
}

void Hero::UpdatePowerWeaponBar() {
    GameObject& bar = common->powerWeaponBar->gameObject();
    const bool shown = specialWeapon && !IsDead();
    bar.SetActive(shown);
    bar.parent()->SetActive(shown);
    if (!shown) return;

    const bool ready = specialWeapon->status == WeaponStatus::Ready;
    // With 3 of 12 seconds left to reload, progress is 1 - 3 / 12 = 0.75. The glow needs exactly
    // 1, which a ready weapon is given directly.
    const float progress = ready ? 1 : 1 - specialWeapon->reloadCounter / specialWeapon->GetReloadTimeFinal();
    common->powerWeaponGlow->gameObject().SetActive(progress == 1);
    const auto pulse = static_cast<float>(std::abs(std::sin(kGlowPulseRate * Time::now())));
    // The sine's absolute value runs from 0 to 1, so the glow's alpha swings between 0.5 and 1.
    common->powerWeaponGlow->color = {1, 1, 1, pulse / 2 + 0.5f};

    Material& material = common->powerWeaponBar->material();
    material.SetFloat("_Cutout", progress);
    // Each call covers a tenth of the remaining way to the bar's colour, so the fade depends on
    // how often this runs.
    material.SetColor("_Color", Math::Lerp(material.GetColor("_Color"), kPowerBarColor, kPowerBarEasing));
}

void Hero::UpdateBuffIcons() {
    common->buffIndicatorBar->SetActive(true);
    float x = 0;
    for (const auto& [type, icon] : buffIcons) {
        const bool shown = BuffDisplayManager::instance()->HasBuff(this, type);
        icon->gameObject().SetActive(shown);
        if (!shown) continue;
        icon->transform().SetLocalPosition({x, 0, 0});
        // Only shown icons move x on, so hidden ones leave no hole: after an icon 2 wide, the next
        // sits at 2.4.
        x += icon->bounds().width + kBuffIconGap;
    }
}
