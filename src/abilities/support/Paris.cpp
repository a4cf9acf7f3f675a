/*
 * Grants the squad a damage buff and a borrowed weapon effect, and plays one particle effect where
 * the hero stands. All three start in StartAbility, which BeginForwardingState receives as a
 * template argument. The duration is the plain value of the ability's node, as the damage
 * percentage is a constant here.
 */
#include "battle/abilities/ForwardingStates.h"
#include "battle/abilities/SkillUtils.h"
#include "engine/skeleton/WorldSkeleton.h"
#include "heroes/stats/AbilityId.h"

// Doubles the squad's weapon damage, and lends it the weapon effect of her first enhancement.
class ParisActivatedAbility : public ActivatedAbility {
public:
    float GetBaseDurationTime() const override { return NodeValue(AbilityId::HeroAbility); }

    void StartAbility() {
        // The field takes a percentage on top of the normal damage: 100 gives 1 + 100 / 100, twice
        // the damage.
        SkillUtils::ModifyWeaponDamage(
            {.hero = &hero(), .duration = GetActiveDurationTime(), .damageMultiplier = kDamagePercent});
        SkillUtils::LendWeaponEffect(*this, AbilityId::AbilityPowerModifier);
        // Played once for the hero and not once for each member, and tracked through
        // objectsToRelease.
        SkillUtils::PlayParticleEffects({.effectToPlay = abilityParticle,
                                         .targetPosition = transform().position(),
                                         .usedParticles = &objectsToRelease});
    }

    DERIVED_FIELDS(ActivatedAbility, abilityParticle)

private:
    static constexpr float kDamagePercent = 100;

    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;

    Ref<GameObject> abilityParticle;
};

using ParisAbilityState =
    FromSetupPose<BeginForwardingState<ParisActivatedAbility, &ParisActivatedAbility::StartAbility>>;

std::unique_ptr<ActivatedAbilityHeroState> ParisActivatedAbility::CreateState() {
    return std::make_unique<ParisAbilityState>(hero());
}

REGISTER_COMPONENT(ParisActivatedAbility)
