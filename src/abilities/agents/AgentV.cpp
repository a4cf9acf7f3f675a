/*
 * Rolls for a reload, then hands the whole drop to one SkillUtils::DropItem routine. A single
 * parameter describes the object, its clip, the damage, the impact effect and the knockback. The
 * saucer and the impact particles both go through objectsToRelease, so they are given back
 * together, and the inherited clean-up stops a drop that is still running.
 */
#include "abilities/agents/AgentAbility.h"
#include "heroes/stats/AbilityId.h"

// Drops a saucer on the middle of the road. It hurts every zombie, throws them back, and may reload the squad's guns.
class AgentVActivatedAbility : public AgentAbility {
public:
    // A fixed length from the ability's data, where the other agents read theirs from a talent
    // node. It has to leave time for the whole drop, since the clean-up stops the routine.
    float GetBaseDurationTime() const override { return abilityDuration; }

    void DropUFO() {
        // This roll stands apart from the drop: the saucer falls and does damage whether or not
        // the weapons are reset.
        SkillUtils::ResetAllWeapons({.basedOnChance = true, .chance = NodeChance(AbilityId::AbilityPowerModifier)});
        // The strike is built here, while the argument is put together, so its percentage is the
        // one that holds at the fire event and not at the impact.
        StartRoutine(SkillUtils::DropItem({
            .objectToDrop = objectsToRelease.Take(ufoTemplate),
            .animName = animationName,
            .animSpeed = kAnimationSpeed,
            .timeBeforeHidingObject = timeBeforeHidingUFO,
            .applyDamageOnDrop = true,
            .abilityDamageParameter =
                SkillUtils::Strike(*this, AbilityTargetType::AllZombies, AbilityDamageType::PrimaryDamage,
                                   SkillUtils::TeamConditionedValue(*this, AbilityId::HeroAbility), bloodParticles),
            .playEffectsOnDrop = true,
            .abilityEffectParameter = {.effectToPlay = impactParticles,
                                       .delayBeforePlayingEffect = timeBeforePlayingImpactEffect,
                                       .attachToBackground = true,
                                       .usedParticles = &objectsToRelease},
            .knockbackZombies = true,
            .knockbackDistance = kPushRadius,
        }));
    }

    DERIVED_FIELDS(ActivatedAbility, ufoTemplate, abilityDuration, bloodParticles, impactParticles, timeBeforeHidingUFO,
                   timeBeforePlayingImpactEffect, animationName)

private:
    static constexpr float kPushRadius = 35;

    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;

    Ref<GameObject> ufoTemplate;
    float abilityDuration = 0;
    Ref<GameObject> bloodParticles;
    Ref<GameObject> impactParticles;
    float timeBeforeHidingUFO = 0;
    float timeBeforePlayingImpactEffect = 0;
    std::string animationName;
};

using AgentVAbilityState = AgentFireState<AgentVActivatedAbility, &AgentVActivatedAbility::DropUFO>;

std::unique_ptr<ActivatedAbilityHeroState> AgentVActivatedAbility::CreateState() {
    return std::make_unique<AgentVAbilityState>(hero());
}

REGISTER_COMPONENT(AgentVActivatedAbility)
