/*
 * Deals area damage around a bone of the hero's skeleton each time the state fires. Every thrust
 * reads its values afresh, so a change in the team or the talents counts from the next thrust on.
 */
#include "battle/abilities/ForwardingStates.h"
#include "battle/abilities/SkillUtils.h"
#include "engine/skeleton/WorldSkeleton.h"
#include "heroes/stats/AbilityId.h"

// Each thrust strikes all around the point of his halberd, and gives the squad's weapons the effect of his talent.
class LondonActivatedAbility : public ActivatedAbility {
public:
    float GetBaseDurationTime() const override { return NodeSecondaryValue(AbilityId::HeroAbility); }

    void ApplyDamage() {
        AbilityDamageParameter thrust = SkillUtils::Strike(
            *this, AbilityTargetType::AreaOfEffect, AbilityDamageType::PrimaryDamage,
            SkillUtils::ChanceIfConditionMet(*this, NodeValue(AbilityId::HeroAbility)), bloodParticles);
        // Read at the moment of the thrust, so the centre of the damage follows the animation.
        thrust.damagePosition = hero().skeleton->GetBone(spearBoneName).worldPosition();
        thrust.damageRadius = damageRadius;
        thrust.applyExtraDamage = true;
        thrust.extraDamageModifier = SkillUtils::TeamScaledValue(*this, AbilityId::AbilityPowerModifier2);
        // Lent before the damage is dealt, so that the squad's weapons have the effect when the
        // thrust lands.
        SkillUtils::LendWeaponEffect(*this, AbilityId::AbilityPowerModifier);
        SkillUtils::ApplyAbilityDamage(thrust);
    }

    DERIVED_FIELDS(ActivatedAbility, bloodParticles, damageRadius, spearBoneName)

private:
    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;

    Ref<GameObject> bloodParticles;
    float damageRadius = 10;
    // Has no default here, and must name a bone of the skeleton before the first thrust.
    std::string spearBoneName;
};

using LondonAbilityState =
    FromSetupPose<FireForwardingState<LondonActivatedAbility, &LondonActivatedAbility::ApplyDamage>>;

std::unique_ptr<ActivatedAbilityHeroState> LondonActivatedAbility::CreateState() {
    return std::make_unique<LondonAbilityState>(hero());
}

REGISTER_COMPONENT(LondonActivatedAbility)
