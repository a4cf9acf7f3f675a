/*
 * Runs the part of a use that goes on after the hero has acted. Engulf fills a damage and a debuff
 * parameter and starts ApplyContinuousAbility, which has ApplyToField hand both to SkillUtils once
 * a frame. The clean-up stops that routine and empties the hit list, so the next use starts with
 * no zombie counted as hit.
 */
#include "abilities/agents/AgentAbility.h"

#include "battle/zombies/Zombie.h"
#include "engine/particles/ParticleSystem.h"
#include "heroes/stats/AbilityId.h"

void AgentAbility::EndAbility() {
    // Routines stop before the objects go back, so that none of them works on a released object.
    CleanupAbility();
    objectsToRelease.Release();
}

void AgentAbility::PlayEffectAt(GameObject* effect, Vec3 position) {
    SkillUtils::PlayParticleEffects(
        {.effectToPlay = effect, .targetPosition = position, .usedParticles = &objectsToRelease});
}

AbilityDebuffParamter AgentAbility::FieldDebuff(ZombieDebuff debuff) const {
    return {.debuffToApply = debuff, .sourceHero = &hero(), .debuffDuration = GetActiveDurationTime()};
}

Routine AgentAbility::ApplyContinuousAbility() {
    for (float secondsLeft = GetActiveDurationTime(); secondsLeft > 0;) {
        // The frame's time comes off first, so the last call gets 0 or less: 0.05 seconds at 0.02
        // a frame give 0.03, 0.01 and -0.01.
        secondsLeft -= Time::delta();
        ApplyToField(secondsLeft);
        co_await NextFrame();
    }
}

float EngulfingAgentAbility::GetBaseDurationTime() const {
    return NodeValue(AbilityId::HeroAbility);
}

void EngulfingAgentAbility::CleanupAbility() {
    AgentAbility::CleanupAbility();
    abilityDamageParameter.hitZombies.clear();
}

void EngulfingAgentAbility::Engulf(ZombieDebuff debuff, AbilityDamageType weapon) {
    // Strike returns a whole new parameter, so the list of zombies already hit is carried over by
    // hand. Without it, a second call in the same use could hurt them again.
    const List<SpawnRef<Zombie>> hitZombies = abilityDamageParameter.hitZombies;
    const float percent = SkillUtils::TeamConditionedValue(*this, AbilityId::AbilityPowerModifier);
    abilityDamageParameter = SkillUtils::Strike(*this, AbilityTargetType::AllZombies, weapon, percent, bloodParticles);
    abilityDamageParameter.hitZombies = hitZombies;
    abilityDebuffParamter = FieldDebuff(debuff);
    StartRoutine(ApplyContinuousAbility());
}

void EngulfingAgentAbility::ApplyToField(float) {
    SkillUtils::ApplyAbilityDamage(abilityDamageParameter);
    SkillUtils::ApplyDebuffToZombie(abilityDebuffParamter);
}
