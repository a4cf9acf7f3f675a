/*
 * Carries out a ground slam in one method, ProcessAbility, which AgentFireState receives as a
 * template argument. It pushes back the zombies nearby, deals melee damage to all of them, starts
 * a taunt routine and may slow the field. The taunt and the slowing have chances of their own from
 * two talents. When the hero state ends, it calls EndAbility before the base class winds up.
 */
#include "abilities/agents/AgentAbility.h"
#include "battle/combat/damage/DamageManager.h"
#include "heroes/stats/AbilityId.h"

// Slams the ground, which throws back the near zombies and hurts them all. Talents may also taunt and slow the field.
class BKSShreveActivatedAbility : public AgentAbility {
public:
    // Comes from the ability's own data and not from a talent node. It also decides how long a
    // taunt lasts.
    float GetBaseDurationTime() const override { return abilityDuration; }

    void ProcessAbility() {
        // The push has a radius but the blow below has none: a zombie 40 away is hurt and stays
        // where it is.
        DamageManager::instance()->KnockbackZombiesFromPosition(&hero(), hero().transform().position(), kPushRadius,
                                                                kPushDistance);
        PlayEffectAt(shockwaveParticles, shockwaveStartPosition);

        AbilityDamageParameter blow =
            SkillUtils::Strike(*this, AbilityTargetType::AllZombies, AbilityDamageType::MeleeDamage,
                               NodeValue(AbilityId::HeroAbility), bloodParticles);
        SkillUtils::ApplyAbilityDamage(blow);
        // Started as a routine, so it can carry on after this method returns, and the slowing
        // below does not wait for it. The zombies it taunts are tracked in tauntedZombies.
        StartRoutine(SkillUtils::TauntAllZombies({.basedOnChance = true,
                                                  .chance = NodeValue(AbilityId::AbilityPowerModifier),
                                                  .targetHero = &hero(),
                                                  .tauntDuration = GetActiveDurationTime()},
                                                 tauntedZombies));

        AbilityDebuffParamter slow = FieldDebuff(ZombieDebuff::Slowed);
        // FieldDebuff fills in the common part. Without these two lines the talent's chance would
        // play no role.
        slow.basedOnChance = true;
        slow.chance = NodeValue(AbilityId::AbilityPowerModifier2);
        SkillUtils::ApplyDebuffToZombie(slow);
    }

    DERIVED_FIELDS(ActivatedAbility, shockwaveParticles, shockwaveStartPosition, bloodParticles, abilityDuration)

private:
    static constexpr float kPushRadius = 35, kPushDistance = 25;

    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;

    Ref<GameObject> shockwaveParticles;
    Vec3 shockwaveStartPosition{};
    Ref<GameObject> bloodParticles;
    float abilityDuration = 0;
};

// Once it is left no more zombies are taunted. Those that are stay so until the use ends.
class BKSShreveAbilityState
    : public AgentFireState<BKSShreveActivatedAbility, &BKSShreveActivatedAbility::ProcessAbility> {
public:
    using FromSetupPose::FromSetupPose;

    void End(HeroState* nextState) override {
        // Placed in End and not at the end of the animation, so that it also runs when the state
        // is left early.
        ability().EndAbility();
        FromSetupPose::End(nextState);
    }
};

// Has to follow the state class, which must be complete before it can be constructed.
std::unique_ptr<ActivatedAbilityHeroState> BKSShreveActivatedAbility::CreateState() {
    return std::make_unique<BKSShreveAbilityState>(hero());
}

REGISTER_COMPONENT(BKSShreveActivatedAbility)
