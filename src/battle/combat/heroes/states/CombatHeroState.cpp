/*
 * Gives combat states their shared means of choosing a target and timing attacks. The target lives
 * on the hero, so a choice made here is seen by its other states and weapons.
 */
#include "battle/combat/heroes/states/CombatHeroState.h"

#include "battle/abilities/ActivatedAbility.h"
#include "battle/combat/heroes/Hero.h"
#include "battle/combat/weapons/Weapon.h"
#include "battle/driver/LevelManager.h"
#include "battle/zombies/Zombie.h"
#include "engine/skeleton/WorldSkeleton.h"

CombatHeroState::CombatHeroState(Hero& hero, int trackIndex)
    : HeroState(hero, trackIndex), idleAnimation(skeleton(), "idle"), fireAnimation(skeleton(), "attack") {}

namespace {

// A wave that is cleared away leaves its zombies switched off, not dead.
bool IsStanding(Zombie* zombie) {
    return zombie && zombie->gameObject().activeInHierarchy() && !zombie->IsDead();
}

}  // namespace

void CombatHeroState::AcquireTarget() const {
    _hero->currentTarget = LevelManager::instance()->AcquireTarget(_hero);
}

void CombatHeroState::ReplaceStaleTarget() const {
    Zombie* target = _hero->currentTarget;
    // A target too far along x is replaced even while it stands. The search may find none, so the
    // target can be null afterwards.
    if (!IsStanding(target) || target->transform().position().x > LevelManager::instance()->minPositionForTarget)
        AcquireTarget();
}

void CombatHeroState::PreferFollowTarget() const {
    // A followed zombie that has fallen leaves the current target as it was.
    if (IsStanding(_hero->followTarget)) _hero->currentTarget = _hero->followTarget;
}

bool CombatHeroState::HitsCountAsAbility() const {
    return _hero->IsAbilityActive() && _hero->ability->normalHitsCountAsAbility;
}

TrackRef CombatHeroState::PlayWithin(const Animation* attack, float length, float period) const {
    const TrackRef track = Play(attack, false);
    // Attacks are only sped up, never slowed: a length of 1 in a period of 0.5 plays at double
    // speed.
    if (period > 0 && period < length) track->timeScale = length / period;
    // Short attacks would be over before they had faded in.
    track->mixDuration = std::min(track->mixDuration, period / 4);
    return track;
}

bool CombatHeroState::KeepsWaitingForReach(Weapon& weapon, float dt) {
    // Time adds up only while a target is within the threshold range, and the timer is not reset
    // here.
    if (!weapon.HasTarget(meleeThresholdRange)) return false;
    meleeTimer += dt;
    return meleeTimer <= meleeThresholdTime;
}
