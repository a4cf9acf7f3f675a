/*
 * Takes a hero from the fall back into the fight. The die state plays the fall with the death loop
 * queued behind it and reads the remaining time each frame; when that runs out, it hands over to
 * the hero's respawn state. That one has no Update: the end of its single animation sends the hero
 * on to the default state. The two share nothing but the hero, whose dieTime carries the
 * countdown.
 */
#include "battle/combat/heroes/states/DeathHeroStates.h"

#include "battle/abilities/ActivatedAbility.h"
#include "battle/combat/damage/DamageManager.h"
#include "battle/combat/heroes/Hero.h"
#include "battle/combat/heroes/HeroCommon.h"
#include "battle/combat/heroes/HeroRecords.h"
#include "battle/driver/GameTimeManager.h"
#include "battle/driver/LevelManager.h"
#include "battle/effects/EffectsManager.h"
#include "battle/modes/RuleSet.h"
#include "core/events/NotificationCenter.h"
#include "core/pools/PoolManager.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/skeleton/WorldSkeleton.h"
#include "engine/text/WorldLabel.h"
#include "engine/time/Clock.h"

namespace {

constexpr Color kDeadTint{0.3f, 0.3f, 0.3f, 1};
constexpr float kRespawnEffectSeconds = 2;
constexpr float kRespawnPushRange = 35;
constexpr float kRespawnPushDistance = 25;

}  // namespace

DieHeroState::DieHeroState(Hero& hero, int trackIndex)
    : HeroState(hero, trackIndex),
      fallAnimation(skeleton().FindAnimation(_heroAnims->fall)),
      deathAnimation(skeleton().FindAnimation(_heroAnims->death)) {}

void DieHeroState::Begin(HeroState* lastState) {
    HeroState::Begin(lastState);
    _hero->additiveStates.clear();
    // Has to come before the fall and the queued death loop are set, or it would wipe them.
    skeleton().state().SetEmptyAnimations();
    Play(fallAnimation, false);
    skeleton().state().AddAnimation(trackIndex, deathAnimation, true);
    _hero->HideAllWeapons(true);
    _hero->ResetLookAt();
    skeleton().SetColor(kDeadTint);

    // One who arrives dead serves only the rest of the time.
    const bool arrives = !lastState || lastState == _hero->startState || lastState == _hero->walkState;
    // A hero who comes from the walk state with 4 seconds left keeps the old dieTime and waits
    // just those 4. One struck down in a fight starts the full time, and so does one with nothing
    // left.
    if (_hero->GetDieTimeRemaining() == 0 || !arrives) _hero->dieTime = Clock::LocalNow();

    // A death in the middle of an ability still costs its cooldown, which starts once the ability
    // has been interrupted.
    if (_hero->IsAbilityActive()) {
        _hero->ability->Interrupt();
        _hero->ability->StartCooldownTimer();
    }
    _hero->common->reviveText->gameObject().SetActive(true);
    NotificationCenter::PostNotification("HeroDie", "");
}

void DieHeroState::Update(float) {
    const LevelManager& battle = *LevelManager::instance();
    // Where the rules forbid a revival the hero stays down, and the counter is left as it is.
    if (battle.currentGameRules && !battle.currentGameRules->CanRevive()) return;
    // The wave is lost, and whoever got up now would be in it for a second.
    if (battle.isRestarting()) return _hero->common->reviveText->SetText("");
    const float remaining = _hero->GetDieTimeRemaining();
    if (remaining <= 0) return _hero->ChangeState(_hero->respawnState);
    // Scaled first and then cut to a whole number: 2.6 seconds left at a multiplier of 2 show as
    // 5, and the last moments show as 0.
    _hero->common->reviveText->SetText(
        std::to_string(Math::TruncateToInt(remaining * GameTimeManager::speedMultiplier())));
}

// Takes back the counter and the dark tint that Begin set, so a hero who leaves before the
// countdown is over does not keep them.
void DieHeroState::End(HeroState* nextState) {
    HeroState::End(nextState);
    _hero->common->reviveText->SetText("");
    _hero->common->reviveText->gameObject().SetActive(false);
    _hero->Revive();
    skeleton().SetColor(Colors::kWhite);
}

RespawnHeroState::RespawnHeroState(Hero& hero, int trackIndex)
    : HeroState(hero, trackIndex), winAnimation(skeleton().FindAnimation(_heroAnims->win)) {}

void RespawnHeroState::Begin(HeroState* lastState) {
    HeroState::Begin(lastState);
    _hero->HideAllWeapons(true);
    PlayRespawnEffect();
    Play(winAnimation, false)->onComplete.Add({this, [this](TrackRef) { _hero->ChangeToDefaultState(); }});
    DamageManager::instance()->KnockbackNearZombies(_hero, kRespawnPushRange, kRespawnPushDistance);
}

void RespawnHeroState::PlayRespawnEffect() const {
    const Ref<GameObject> effect = PoolManager::Get(_hero->abilityParticles);
    effect->transform().SetPosition(_hero->transform().position());
    // The whole tree of systems is tinted before the start, not just the one handed to PlayEffect.
    for (const Ref<ParticleSystem>& system : effect->GetComponentsInChildren<ParticleSystem>())
        system->startColor = Colors::kYellow;
    EffectsManager::instance()->PlayEffect(effect->GetComponent<ParticleSystem>(), kRespawnEffectSeconds);
}
