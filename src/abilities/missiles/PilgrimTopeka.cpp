/*
 * Lets the hero throw hay bales for the length of one use, which a roll at its start decides. When
 * the state begins, RollThrows sets that length and names the animation to match. The state then
 * forwards fire to ShootHayCube, which sends one bale off as a routine of its own, with the blow,
 * the knockback and the slowing packed into the parameters of SkillUtils::MoveObject. Cleaning up
 * stops the routines, and with them the flights that are still under way.
 */
#include "battle/abilities/ForwardingStates.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/driver/LevelManager.h"
#include "battle/zombies/Zombie.h"
#include "engine/skeleton/WorldSkeleton.h"
#include "heroes/stats/AbilityId.h"

// Throws a bale at the strongest zombie. It strikes those that it passes, and slows them all when it lands. Talents
// give the chance to throw them back, and of a longer use with more bales.
class PilgrimTopekaActivatedAbility : public ActivatedAbility {
public:
    // Holds what RollThrows last chose, so it is 0 until the first use has begun.
    float GetBaseDurationTime() const override { return abilityTime; }

    // Answers the animation that goes with the length of this use.
    std::string_view RollThrows() {
        // One roll settles both the length and the animation, or the two would run out of step.
        // With the default 1.33 s, a use lasts 1.33 s or 3.99 s.
        const bool longer = SkillUtils::Roll(NodeChance(AbilityId::AbilityPowerModifier2));
        abilityTime = abilityDuration * (longer ? 3 : 1);
        return longer ? "ability_TopekaPilgrim2" : "ability_TopekaPilgrim";
    }

    void ShootHayCube() {
        // The target is read once per throw, so a bale flies to where the zombie stood and does
        // not follow it. With no zombie to aim at, it goes to kDownTheRoad.
        const Zombie* strongest = LevelManager::instance()->AcquireStrongestTarget(&hero());
        StartRoutine(SkillUtils::MoveObject({
            .objectToMove = objectsToRelease.Take(hayCube),
            .startingPosition = hero().skeleton->FindBone("hay_bale_tip").worldPosition(),
            .targetPosition = strongest ? strongest->transform().position() : kDownTheRoad,
            .timeToReachTarget = timeToReachFinalPosition,
            .hideObjectOnArrival = true,
            .applyBehavior = true,
            .applyDamage = true,
            .damageParameter = Blow(),
            .applyDebuff = true,
            .debuffParamter = {.debuffToApply = ZombieDebuff::Slowed,
                               .sourceHero = &hero(),
                               .debuffDuration = NodeDuration(AbilityId::AbilityPowerModifier3),
                               .debuffIndex = 1},
            .positionThresholdOnX = xPositionOffset,
            .positionThresholdOnZ = zPositionOffset,
        }));
    }

    // abilityTime is not listed, since it is worked out anew from abilityDuration at every use.
    DERIVED_FIELDS(ActivatedAbility, hayCube, bloodParticles, impactParticles, xPositionOffset, zPositionOffset,
                   timeToReachFinalPosition, abilityDuration)

private:
    static constexpr Vec3 kDownTheRoad{50, 5, 0};
    static constexpr float kKnockbackDistance = 40;

    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;
    void CleanupAbility() override { StopAllRoutines(); }

    AbilityDamageParameter Blow() {
        AbilityDamageParameter blow =
            SkillUtils::Strike(*this, AbilityTargetType::Continuous_X_Z_Axes_Verification,
                               AbilityDamageType::MeleeDamage, NodeValue(AbilityId::HeroAbility), bloodParticles);
        // The list takes over the effect already in the blow and adds the impact, so that both go
        // with a hit.
        blow.abilityEffectParameterList = {blow.abilityEffectParameter,
                                           {.effectToPlay = impactParticles, .usedParticles = &objectsToRelease}};
        blow.knockbackHitZombie = true;
        blow.abilityKnockBackParameter = {.basedOnChance = true,
                                          .chance = NodeChance(AbilityId::AbilityPowerModifier),
                                          .sourceHero = &hero(),
                                          .distance = kKnockbackDistance};
        return blow;
    }

    Ref<GameObject> hayCube;
    Ref<GameObject> bloodParticles;
    Ref<GameObject> impactParticles;
    // Half the box around the bale in which it strikes.
    float xPositionOffset = 5;
    float zPositionOffset = 15;
    float timeToReachFinalPosition = 1;
    float abilityDuration = 1.33f;
    float abilityTime = 0;
};

class PilgrimTopekaAbilityState
    : public FireForwardingState<PilgrimTopekaActivatedAbility, &PilgrimTopekaActivatedAbility::ShootHayCube> {
public:
    using FireForwardingState::FireForwardingState;

    void Begin(HeroState* lastState) override {
        FireForwardingState::Begin(lastState);
        PlayAlone(ability().RollThrows());
    }
};

std::unique_ptr<ActivatedAbilityHeroState> PilgrimTopekaActivatedAbility::CreateState() {
    return std::make_unique<PilgrimTopekaAbilityState>(hero());
}

REGISTER_COMPONENT(PilgrimTopekaActivatedAbility)
