/*
 * The first step sets up what lasts for the use: the taunt routine, the quicker walk and the
 * weapon effects lent by two talents. The second step deals the damage and can be called
 * repeatedly, since it builds a new record each time and leaves nothing behind in the ability. The
 * state is a template given these two methods, wrapped so that it starts from the setup pose.
 */
#include "battle/abilities/BeginAndFireState.h"
#include "battle/abilities/SkillUtils.h"
#include "engine/skeleton/WorldSkeleton.h"
#include "heroes/stats/AbilityId.h"

// Draws the wave on, a little faster, and strikes the middle of the field at each pass of her cape. The squad's weapons
// gain the effects of two of her talents.
class MadridActivatedAbility : public ActivatedAbility {
public:
    float GetBaseDurationTime() const override { return NodeSecondaryValue(AbilityId::HeroAbility); }

    void StartAbility() {
        // Read once, so the taunt and the haste are given the same length.
        const float seconds = GetActiveDurationTime();
        StartRoutine(SkillUtils::TauntAllZombies({.targetHero = &hero(), .tauntDuration = seconds}, tauntedZombies));
        SkillUtils::ModifyZombieSpeed({.hero = &hero(), .duration = seconds, .speedMultiplier = kHastePercent});
        SkillUtils::LendWeaponEffect(*this, AbilityId::AbilityPowerModifier);
        SkillUtils::LendWeaponEffect(*this, AbilityId::AbilityPowerModifier2);
    }

    // The record's centre stays at the origin.
    void PerformAbilityDamage() {
        AbilityDamageParameter pass =
            SkillUtils::Strike(*this, AbilityTargetType::AreaOfEffect, AbilityDamageType::MeleeDamage,
                               NodeValue(AbilityId::HeroAbility), bloodParticles);
        pass.damageRadius = damageRadius;
        pass.applyExtraDamage = true;
        pass.extraDamageModifier = SkillUtils::TeamScaledValue(*this, AbilityId::AbilityPowerModifier3);
        SkillUtils::ApplyAbilityDamage(pass);
    }

    DERIVED_FIELDS(ActivatedAbility, bloodParticles, damageRadius)

private:
    static constexpr float kHastePercent = 4;

    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;
    // Ends the taunt routine if the use is over before the routine is.
    void CleanupAbility() override { StopAllRoutines(); }

    Ref<GameObject> bloodParticles;
    float damageRadius = 30;
};

using MadridAbilityState =
    FromSetupPose<BeginAndFireState<MadridActivatedAbility, &MadridActivatedAbility::StartAbility,
                                    &MadridActivatedAbility::PerformAbilityDamage>>;

std::unique_ptr<ActivatedAbilityHeroState> MadridActivatedAbility::CreateState() {
    return std::make_unique<MadridAbilityState>(hero());
}

REGISTER_COMPONENT(MadridActivatedAbility)
