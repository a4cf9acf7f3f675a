/*
 * The fire state makes a single call, and that call does the whole ability in order: the slow, the
 * blow, the impact effect and the taunt. Only the taunt goes on afterwards, as a routine that is
 * given the active duration and the set of taunted zombies.
 */
#include "abilities/agents/AgentAbility.h"
#include "heroes/stats/AbilityId.h"

// Strikes every zombie and draws them to the hero. A talent may slow them too.
class KrampusActivatedAbility : public AgentAbility {
public:
    float GetBaseDurationTime() const override { return NodeSecondaryValue(AbilityId::HeroAbility); }

    void StartAbility() {
        AbilityDebuffParamter slow = FieldDebuff(ZombieDebuff::Slowed);
        // The chance travels inside the record instead of being rolled here, so this call is made
        // on each use, whatever the outcome.
        slow.basedOnChance = true;
        slow.chance = NodeChance(AbilityId::AbilityPowerModifier);
        SkillUtils::ApplyDebuffToZombie(slow);

        AbilityDamageParameter blow =
            SkillUtils::Strike(*this, AbilityTargetType::AllZombies, AbilityDamageType::MeleeDamage,
                               NodeValue(AbilityId::HeroAbility), bloodParticles);
        SkillUtils::ApplyAbilityDamage(blow);
        // The offset shifts the effect along x alone. At its default of 0 the effect plays at the
        // hero's position.
        PlayEffectAt(impactParticles, hero().transform().position() + Vec3(impactVFXOffset, 0, 0));
        StartRoutine(SkillUtils::TauntAllZombies({.targetHero = &hero(), .tauntDuration = GetActiveDurationTime()},
                                                 tauntedZombies));
    }

    DERIVED_FIELDS(ActivatedAbility, bloodParticles, impactParticles, impactVFXOffset)

private:
    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;

    Ref<GameObject> bloodParticles;
    Ref<GameObject> impactParticles;
    float impactVFXOffset = 0;
};

using KrampusAbilityState = AgentFireState<KrampusActivatedAbility, &KrampusActivatedAbility::StartAbility>;

std::unique_ptr<ActivatedAbilityHeroState> KrampusActivatedAbility::CreateState() {
    return std::make_unique<KrampusAbilityState>(hero());
}

REGISTER_COMPONENT(KrampusActivatedAbility)
