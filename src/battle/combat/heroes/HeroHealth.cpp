/*
 * Keeps a hero's health and shield, from the saved fractions through hits and healing to death and
 * revival. The maxima are cached and depend on skills; valueCached tells whether they hold, and
 * recomputing them rescales the current values. Hit passes a blow through immunity, dodge and
 * shield before LoseHealth takes the rest and calls Die at zero. Death lasts from dieTime for the
 * revive time, which GetDieTimeRemaining counts down. Skill buffs are raised along the way, and
 * their place in the order matters.
 */
#include "battle/abilities/ActivatedAbility.h"
#include "battle/combat/damage/DamageManager.h"
#include "battle/combat/heroes/Hero.h"
#include "battle/combat/heroes/HeroCommon.h"
#include "battle/driver/GameTimeManager.h"
#include "battle/driver/LevelManager.h"
#include "battle/effects/EffectsManager.h"
#include "battle/zombies/Zombie.h"
#include "core/events/NotificationCenter.h"
#include "core/locale/Locale.h"
#include "core/pools/PoolManager.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/skeleton/WorldSkeleton.h"
#include "engine/time/Clock.h"
#include "heroes/roster/HeroesManager.h"
#include "heroes/stats/SkillsManager.h"
#include "missions/model/MissionManager.h"
#include "state/tuning/GameVars.h"
#include "tutorial/FTUEManager.h"
#include "ui/sound/SoundManager.h"

namespace {

constexpr float kMaxReviveCutPercent = 98;
constexpr float kMaxDamageReduction = 0.9f;
constexpr float kEffectSeconds = 3;
constexpr float kDodgeTextSeconds = 0.9f;
constexpr float kFlashRed = 0.75f;
constexpr float kFlashSeconds = 0.2f;

// While the first mission holds the player at the fallen boss.
bool IsTutorialHoldingBattle() {
    // The tutorial is consulted only while its mission is active, so later battles never count as
    // held.
    if (!MissionManager::instance()->IsFTUEMissionActive()) return false;
    const FTUEManager& ftue = *FTUEManager::instance();
    return ftue.blocked && ftue.ftueProgess().ValueOr(FtueType::FtueMission) == FTUE_Step::bossKilled;
}

// It follows its anchor without becoming a child, since a pooled copy must not be destroyed with the hero.
void PlayHeroEffect(GameObject* effect, const Ref<Transform>& anchor) {
    if (!effect) return;
    const Ref<GameObject> copy = PoolManager::Get(effect);
    copy->transform().SetPosition(anchor->position());
    EffectsManager::instance()->AddFollowTransforms({&copy->transform(), anchor, {}});
    EffectsManager::instance()->PlayEffect(copy->GetComponent<ParticleSystem>(), kEffectSeconds);
}

// What is below 0, or not a number, counts as 0.
GVNumber Refilled(const GVNumber& value, const GVNumber& maximum, float percent) {
    // A full refill returns the maximum itself and skips the arithmetic. Otherwise 25 percent of
    // 200 on top of 40 gives 90, and on top of -30 gives 50.
    if (percent == 100) return maximum;
    return std::min((value > GVNumber::Zero ? value : GVNumber::Zero) + maximum * (percent / 100), maximum);
}

}  // namespace

void Hero::InitializeFromHeroData() {
    // This must come first: the saved fractions need the new maxima, and they overwrite whatever
    // current values the recalculation left.
    RecalculateCachedValues();
    currentHealth = cachedMaxHealth * data->healthPercent();
    currentShieldValue = cachedShieldCapacity * data->shieldPercent();
    dieTime = data->dieTime();
}

void Hero::RecalculateCachedValues() {
    // The fraction is taken before the maximum changes, so 50 of 100 becomes 100 of 200. With no
    // maximum yet, the hero counts as full.
    const GVNumber healthRatio = cachedMaxHealth > GVNumber::Zero ? currentHealth / cachedMaxHealth : 1;
    cachedMaxHealth =
        SkillsManager::ApplyTotalMultiplyingIncreaseOnBaseValue(data->GetMaxHealth(), this, AbilityId::HeroHealth);
    currentHealth = cachedMaxHealth * healthRatio;

    // A shield without an earlier capacity starts empty, whereas health starts full.
    const GVNumber shieldRatio = cachedShieldCapacity > GVNumber::Zero ? currentShieldValue / cachedShieldCapacity : 0;
    // Capacity builds on the new maximum health: 1000 with a total of 50 gives 1500.
    cachedShieldCapacity = cachedMaxHealth * (1 + Total(AbilityId::HeroBuffProtection) / 100);
    currentShieldValue = cachedShieldCapacity * shieldRatio;

    isInvincible = Total(AbilityId::HeroInvincibility) > 0;
    valueCached = true;
    const float reviveCut = std::min(Total(AbilityId::HeroAuraReviveFaster), kMaxReviveCutPercent);
    // A wait of 300 seconds with a cut of 25 becomes 225. The cap of 98 leaves at least 2 percent,
    // here 6 seconds.
    cachedReviveTime = HeroesManager::instance()->stayDeadForXSeconds * (1 - reviveCut / 100);
    chanceToTauntZombies = Total(AbilityId::HeroAuraTaunt);
    chanceToRepelZombies = Total(AbilityId::IgnoreHero);
}

void Hero::EnsureCachedValues() {
    if (!valueCached) RecalculateCachedValues();
}

GVNumber Hero::GetMaxHealth() {
    EnsureCachedValues();
    return cachedMaxHealth;
}

GVNumber Hero::GetShieldCapacity() {
    EnsureCachedValues();
    return cachedShieldCapacity;
}

// Recomputing keeps the fraction, so a stale maximum gives the same answer.
float Hero::GetPercentHealth() const {
    return cachedMaxHealth > GVNumber::Zero ? (currentHealth / cachedMaxHealth).ToFloat_Unsafe() : 1;
}

bool Hero::IgnoresHits() const {
    return isInvincible || (IsAbilityActive() && ability->immuneDuringAbility) || IsTutorialHoldingBattle();
}

void Hero::Hit(GVNumber damage, Zombie* hitSource) {
    if (IgnoresHits()) return;
    // This also holds when both are null, so a hero without a target looks for one when hit. A
    // followed target is dropped in favour of a newly acquired one.
    if (currentTarget.get() == followTarget.get()) {
        currentTarget = LevelManager::instance()->AcquireTarget(this);
        followTarget = nullptr;
    }

    // Read before the buffs below are created, so a buff that this hit sets off cannot change its
    // own dodge roll.
    const float dodgeChance = Total(AbilityId::HeroDodge);
    lastZombieToAttackHeroes = hitSource;
    SkillsManager::instance()->CreateBuffsForEvent(BuffEventType::on_hero_attacked, nullptr, false, this);
    SkillsManager::instance()->CreateBuffsForEvent(BuffEventType::on_self_hit, this);
    // A dodge ends the hit here, before shield, health, flash and hit sound.
    if (Random::Value() < dodgeChance / 100) return Dodge(hitSource);

    // A weak blow is raised to a share of maximum health: with 1000 health and a share of 0.02, a
    // hit of 5 counts as 20.
    damage = std::max(damage, cachedMaxHealth * GameVars::GetZombieMinimumDamagePercent());
    if (IsShieldActive()) {
        // A shield of 50 takes a hit of 30 whole and keeps 20, and the hero neither flashes nor
        // makes a sound.
        if (currentShieldValue >= damage) {
            currentShieldValue -= damage;
            return;
        }
        // The shield is emptied and only the excess goes on: 10 of shield against 30 leaves 20 for
        // health.
        damage -= std::exchange(currentShieldValue, GVNumber::Zero);
    }
    LoseHealth(damage);
}

void Hero::Dodge(Zombie* hitSource) {
    DamageManager::instance()->ShowCombatFeedback(Locale::GetString("String_dodge"), GetHitBonePosition(),
                                                  Colors::kYellow, false, kDodgeTextSeconds, false, nullptr);
    SkillsManager& skills = *SkillsManager::instance();
    skills.CheckExpireBuffsForDuration(BuffDurationType::until_dodge, this);
    skills.CreateBuffsForEvent(BuffEventType::on_own_dodge, this);
    // The attacker may be null, and then only the hero's own dodge buffs are created.
    if (hitSource) skills.CreateDebuffsForZombieEvent(hitSource, BuffEventType::on_own_dodge, this);
}

void Hero::LoseHealth(GVNumber damage) {
    const float oldRatio = GetPercentHealth();
    // Unlike the other mechanics, this one is a fraction.
    const float reduction = Total(AbilityId::DamageReduction);
    // The cap lets at least a tenth of the damage through, so a reduction of 1.5 works like 0.9.
    if (reduction > 0) damage *= 1 - std::min(reduction, kMaxDamageReduction);
    currentHealth -= damage;

    // A hero who is already dead must not die again, or the death buffs would be raised twice.
    // Health may sink below zero here, which Refilled later counts as zero.
    if (currentHealth > GVNumber::Zero || IsDead()) {
        SkillsManager::instance()->CreateBuffsForHealthDropEvent(this, oldRatio, GetPercentHealth());
        FlashHit();
    } else {
        Die();
    }
    SoundManager::instance()->PlayHeroHitSound();
}

void Hero::Die() {
    // First, so that a talent which revives at the moment of death leaves the hero the health that it gave.
    currentHealth = GVNumber::Zero;
    // No ability holds a hero upright.
    forcedState = nullptr;
    ChangeState(dieState);
    SkillsManager& skills = *SkillsManager::instance();
    skills.CreateBuffsForEvent(BuffEventType::on_hero_death, this, false, this);
    skills.CreateBuffsForEvent(BuffEventType::on_any_death, nullptr, false, this);
    // Asked after the death buffs, so the count reflects what they have done. With nobody left, no
    // event is raised.
    const List<Ref<Hero>> living = HeroesManager::instance()->GetLivingHeroes();
    if (living.count() == 1) skills.CreateBuffsForEvent(BuffEventType::on_last_hero_standing, living[0]);
}

void Hero::FlashHit() {
    const auto show = [this](float red) { skeleton->material().SetColor("_ColorOverride", {red, 0, 0, 0}); };
    // The tween is built on the first hit and kept alive, so that later hits can restart it
    // instead of stacking new ones.
    if (!hitFeedbackTweener)
        hitFeedbackTweener = Tween::Float(this, kFlashRed, 0, kFlashSeconds, show).SetEase(Ease::OutCubic).KeepAlive();
    // Sets the red at once, without waiting for the tween's first step.
    show(kFlashRed);
    hitFeedbackTweener.Restart();
}

void Hero::Heal(float percentHeal, bool playParticle) {
    if (playParticle) PlayHeroEffect(common->healParticles, common->healAnchor);
    SkillsManager::instance()->CreateBuffsForEvent(BuffEventType::on_hero_healed, nullptr, false, this);
    SkillsManager::instance()->CreateBuffsForEvent(BuffEventType::on_self_healed, this, false, this);
    // The buffs above come first, so if they leave the cached values stale, the refill is measured
    // against the new maximum.
    EnsureCachedValues();
    currentHealth = Refilled(currentHealth, cachedMaxHealth, percentHeal);
}

void Hero::RestoreShield(float percentRestore) {
    // GetShieldCapacity also refreshes the cache, which lets the refill below read the field
    // directly.
    if (IsDead() || GetShieldCapacity() == GVNumber::Zero) return;
    PlayShieldVFX();
    currentShieldValue = Refilled(currentShieldValue, cachedShieldCapacity, percentRestore);
}

void Hero::PlayShieldVFX() {
    if (common) PlayHeroEffect(common->shieldParticles, common->shieldAnchor);
}

float Hero::GetReviveTime() {
    EnsureCachedValues();
    const float speed = GameTimeManager::speedMultiplier();
    // A battle at double speed halves a wait of 60 to 30. At speed 0 the plain time is used, which
    // avoids dividing by zero.
    return speed == 0 ? cachedReviveTime : cachedReviveTime / speed;
}

float Hero::GetDieTimeRemaining() {
    // The minimum date marks a hero who is not waiting to revive.
    if (dieTime == DateTime::Min()) return 0;
    // Nobody waits longer because the clock was set back.
    dieTime = std::min(dieTime, Clock::LocalNow());
    // The difference is zero or negative: 45 seconds after death with a revive time of 60, 15
    // remain.
    const auto remaining = static_cast<float>((dieTime - Clock::LocalNow()).totalSeconds() + GetReviveTime());
    // Clearing dieTime makes this happen once. This call still returns the negative rest, and
    // later ones return 0.
    if (remaining < 0) {
        dieTime = DateTime::Min();
        InitializeHealth();
    }
    return remaining;
}

void Hero::Revive() {
    // Cleared before health is set up, so that the next use of the cached values works them out
    // anew.
    valueCached = false;
    InitializeHealth();
    NotificationCenter::PostNotification("HeroRevived", this);
    SkillsManager::instance()->CreateBuffsForEvent(BuffEventType::on_hero_revive, nullptr, false, this);
}
