/*
 * Bites the zombies at a steady beat for the active duration, and after each bite tries two
 * debuffs, each with the chance of its own talent. The state starts this routine, and shows the
 * snakes separately when the animation's event arrives. Cleanup ends the bites and stops the
 * particles that were collected in pooledObjects.
 */
#include "battle/abilities/ForwardingStates.h"
#include "battle/abilities/SkillUtils.h"
#include "heroes/stats/AbilityId.h"

// Sets snakes on the field: every zombie is bitten once a second, and may become vulnerable or bleed.
class StPatrickActivatedAbility : public ActivatedAbility {
public:
    float GetBaseDurationTime() const override { return NodeSecondaryValue(AbilityId::HeroAbility); }
    void StartAbility() { StartRoutine(IE_ProcessAbility()); }

    // Places the effect at the hero's x, but at a fixed height and depth. It is recorded in
    // pooledObjects, which is how CleanupAbility finds it later.
    void PlaySnakesParticles() {
        SkillUtils::PlayParticleEffects({.effectToPlay = snakeParticles,
                                         .targetPosition = {transform().position().x, 0, kSnakesZ},
                                         .usedParticles = &pooledObjects});
    }

    DERIVED_FIELDS(ActivatedAbility, bloodParticles, snakeParticles)

private:
    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;

    // The snakes that are out slither on.
    void CleanupAbility() override {
        // Ends the bites at once, even when the loop has time left.
        StopAllRoutines();
        pooledObjects.Stop(false);
    }

    Routine IE_ProcessAbility() {
        // Worked out once, so every bite of this run has the same percentage, even if the
        // condition changes meanwhile.
        const float percent = SkillUtils::ChanceIfConditionMet(*this, NodeValue(AbilityId::HeroAbility));
        AbilityDamageParameter bite = SkillUtils::Strike(*this, AbilityTargetType::AllZombies,
                                                         AbilityDamageType::MeleeDamage, percent, bloodParticles);
        bite.allowDamageStacking = true;
        // The first bite comes at once and the end counts too: 5 seconds give six bites, at 5, 4,
        // 3, 2, 1 and 0 left, while 4.5 seconds give five. A duration of 0 still gives one.
        for (float left = GetActiveDurationTime(); left >= 0; left -= kSecondsBetweenBites) {
            SkillUtils::ApplyAbilityDamage(bite);
            RollVenom(ZombieDebuff::Vulnerable, AbilityId::AbilityPowerModifier);
            RollVenom(ZombieDebuff::Bleeding, AbilityId::AbilityPowerModifier2);
            co_await Seconds(kSecondsBetweenBites);
        }
    }

    // Called once per talent after each bite, so one debuff's chance does not depend on the
    // other's. The debuff gets the full active duration and not the time that is left, so one from
    // a late bite can outlast the bites.
    void RollVenom(ZombieDebuff debuff, AbilityId talent) const {
        AbilityDebuffParamter venom{.debuffToApply = debuff,
                                    .basedOnChance = true,
                                    .chance = NodeChance(talent),
                                    .sourceHero = &hero(),
                                    .debuffDuration = GetActiveDurationTime(),
                                    .stackDebuff = true};
        SkillUtils::ApplyDebuffToZombie(venom);
    }

    static constexpr float kSecondsBetweenBites = 1;
    static constexpr float kSnakesZ = -10;

    Ref<GameObject> bloodParticles;
    Ref<GameObject> snakeParticles;
};

class StPatrickAbilityState
    : public BeginForwardingState<StPatrickActivatedAbility, &StPatrickActivatedAbility::StartAbility> {
public:
    using BeginForwardingState::BeginForwardingState;

    void ProcessEvent(TrackRef entry, const AnimationEvent& event) override {
        // The base state sees each event first. The snakes are only an addition to what it does.
        BeginForwardingState::ProcessEvent(entry, event);
        if (event.name == "ABILITY_FX_01_STPATRICK") ability().PlaySnakesParticles();
    }
};

std::unique_ptr<ActivatedAbilityHeroState> StPatrickActivatedAbility::CreateState() {
    return std::make_unique<StPatrickAbilityState>(hero());
}

REGISTER_COMPONENT(StPatrickActivatedAbility)
