/*
 * Weakens the zombies and reloads the guns at the start, then slams the ground at the moment of
 * firing. StartAbility and HitTheGround are the begin and fire steps of the state, which adds an
 * End of its own to release the effects left on the victims.
 */
#include "battle/abilities/BeginAndFireState.h"
#include "battle/abilities/SkillUtils.h"
#include "engine/skeleton/WorldSkeleton.h"
#include "heroes/stats/AbilityId.h"

// Slams the ground around him. Talents may first make every zombie vulnerable, and reload the squad's guns.
class IrvineActivatedAbility : public ActivatedAbility {
public:
    float GetBaseDurationTime() const override { return abilityTime; }

    void StartAbility() {
        AbilityDebuffParamter weakness{.debuffToApply = ZombieDebuff::Vulnerable,
                                       .basedOnChance = true,
                                       .chance = NodeChance(AbilityId::AbilityPowerModifier2),
                                       .sourceHero = &hero()};
        // Belongs to the begin step, so that zombies are already vulnerable when the slam lands.
        SkillUtils::ApplyDebuffToZombie(weakness);
        SkillUtils::ResetAllWeapons({.basedOnChance = true, .chance = NodeChance(AbilityId::AbilityPowerModifier)});
    }

    void HitTheGround() {
        const Vec3 position = transform().position();
        AbilityDamageParameter slam =
            SkillUtils::Strike(*this, AbilityTargetType::AreaOfEffect, AbilityDamageType::MeleeDamage,
                               SkillUtils::TeamConditionedValue(*this, AbilityId::HeroAbility), bloodParticles);
        slam.damageRadius = damageRadiusToUse;
        // Both positions are the hero's own, which centres the area on him.
        slam.damageLocation = slam.damagePosition = position;
        SkillUtils::ApplyAbilityDamage(slam);
        // Set at ground level and shifted along x by the offset: with -5, a hero at x 20 gets the
        // particles at 15.
        PlayParticlesInstant(hitParticles, {position.x + effectXOffset, 0, position.z});
    }

    // Takes back the effects on the victims.
    void StopAbility() { objectsToRelease.Release(); }

    DERIVED_FIELDS(ActivatedAbility, abilityTime, damageRadiusToUse, effectXOffset, bloodParticles, hitParticles)

private:
    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;

    float abilityTime = 5;
    float damageRadiusToUse = 35;
    float effectXOffset = -5;
    Ref<GameObject> bloodParticles;
    Ref<GameObject> hitParticles;
};

class IrvineAbilityState
    : public FromSetupPose<BeginAndFireState<IrvineActivatedAbility, &IrvineActivatedAbility::StartAbility,
                                             &IrvineActivatedAbility::HitTheGround>> {
public:
    using FromSetupPose::FromSetupPose;

    void End(HeroState* nextState) override {
        // The base state ends first, and only then are the effects released. This happens
        // whichever state comes next.
        FromSetupPose::End(nextState);
        ability().StopAbility();
    }
};

std::unique_ptr<ActivatedAbilityHeroState> IrvineActivatedAbility::CreateState() {
    return std::make_unique<IrvineAbilityState>(hero());
}

REGISTER_COMPONENT(IrvineActivatedAbility)
