/*
 * Lends two weapon effects and then runs the shared sweep for the length of the use. The state
 * calls StartAbility as it begins; SweepWithExplosions then calls Explode for each point, which
 * plays the effect and the sound and deals area damage. Cleaning up stops the sweep.
 */
#include "abilities/skyfall/Airstrike.h"
#include "battle/abilities/ForwardingStates.h"
#include "battle/abilities/SkillUtils.h"
#include "heroes/stats/AbilityId.h"
#include "ui/sound/SoundManager.h"

// Sweeps the field with blasts of her special weapon's strength, and lends the squad two weapon effects meanwhile.
class MoscowActivatedAbility : public ActivatedAbility {
public:
    float GetBaseDurationTime() const override { return NodeSecondaryValue(AbilityId::HeroAbility); }

    void StartAbility() {
        SkillUtils::LendWeaponEffect(*this, AbilityId::AbilityPowerModifier);
        SkillUtils::LendWeaponEffect(*this, AbilityId::AbilityPowerModifier2);
        // The sweep calls back into this object, so it must not outlive it; CleanupAbility stops
        // it with the use.
        StartRoutine(SweepWithExplosions(GetActiveDurationTime(), [this](Vec3 point) { Explode(point); }));
    }

    DERIVED_FIELDS(ActivatedAbility, explosionParticles, explosionRange)

private:
    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;
    void CleanupAbility() override { StopAllRoutines(); }

    void Explode(Vec3 point) {
        SkillUtils::PlayParticleEffects({.effectToPlay = explosionParticles,
                                         .targetPosition = point,
                                         .attachToBackground = true,
                                         .usedParticles = &objectsToRelease});
        SoundManager::instance()->PlaySound("ability_space_junk");
        // Filled anew for each blast, so the extra damage follows TeamScaledValue as it stands at
        // that moment.
        AbilityDamageParameter blast{
            .targetType = AbilityTargetType::AreaOfEffect,
            .hero = &hero(),
            .damagePosition = point,
            .damageDirection = {0, 1, 0},
            .damageModifier = NodeValue(AbilityId::HeroAbility),
            .abilityDamageType = AbilityDamageType::SpecialDamage,
            .damageRadius = explosionRange,
            .applyExtraDamage = true,
            .extraDamageModifier = SkillUtils::TeamScaledValue(*this, AbilityId::AbilityPowerModifier3),
            .damageSourceType = DamageSourceType::Ability,
            .ragdollDamageHint = RagdollDamageHint::Explosion};
        SkillUtils::ApplyAbilityDamage(blast);
    }

    Ref<GameObject> explosionParticles;
    // With a spawn point at x = 70, neighbouring blasts of a pass are 10 apart on x, so the
    // default radius bridges the gap if their lanes are close.
    float explosionRange = 10;
};

using MoscowAbilityState = BeginForwardingState<MoscowActivatedAbility, &MoscowActivatedAbility::StartAbility>;

std::unique_ptr<ActivatedAbilityHeroState> MoscowActivatedAbility::CreateState() {
    return std::make_unique<MoscowAbilityState>(hero());
}

REGISTER_COMPONENT(MoscowActivatedAbility)
