/*
 * For each throw the state calls back into the ability, which hands one routine the whole course
 * of the grenade: flight, damage, slow and the two landing effects. Target and damage are settled
 * at the moment of the throw. The grenade and its effects use one pool, which is released in
 * Finish and not when the hero falls.
 */
#include "battle/abilities/SkillUtils.h"
#include "battle/abilities/Throwing.h"
#include "battle/driver/LevelManager.h"
#include "engine/skeleton/WorldSkeleton.h"
#include "heroes/roster/HeroesManager.h"
#include "heroes/stats/AbilityId.h"

// Fires a grenade, or two, whose landing hurts and slows every zombie. Each BKS hero of the squad adds its damage
// again.
class BKSSpokaneActivatedAbility : public ActivatedAbility {
public:
    // Finish stops a flight that is still under way, so this time has to cover the throw, the
    // flight and the delay of the explosion.
    float GetBaseDurationTime() const override { return abilityTime; }

    // Not in the clean-up, since a grenade still lands when the hero has fallen.
    void Finish() override {
        // The routines stop before the pool is released, since one still running could move a
        // grenade that has already been given back.
        StopAllRoutines();
        pooledObjects.Release();
        ActivatedAbility::Finish();
    }

    DERIVED_FIELDS(ActivatedAbility, grenadeTemplate, bloodParticles, timeToReachTarget, grenadeAnimationCurve,
                   impactParticles, explosionParticles, explosionScale, delayBeforeExplosion, abilityTime)

private:
    static constexpr float kArcHeight = 8;

    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override {
        // The callback holds a plain pointer to the ability, so the state must not be used after
        // the ability is gone.
        return std::make_unique<ThrowingAbilityState>(hero(), "ability_BKS_Spokane", [this] { ProcessAbility(); });
    }

    AbilityDamageParameter Blast() {
        const HeroesManager& squad = *HeroesManager::instance();
        // One helping for the grenade itself and one for each hero counted under the tag. With a
        // count of 2, a talent value of 100 becomes 300.
        const auto helpings = static_cast<float>(1 + squad.GetHeroesCountForTag("BKS"));
        AbilityDamageParameter blast =
            SkillUtils::Strike(*this, AbilityTargetType::AllZombies, AbilityDamageType::PrimaryDamage,
                               NodeValue(AbilityId::HeroAbility) * helpings, bloodParticles);
        // Blood effects are tracked in the same pool as the grenade, so Finish releases them
        // together.
        blast.abilityEffectParameter.usedParticles = &pooledObjects;
        blast.applyExtraDamage = true;
        // A hero with this tag in the squad switches the extra damage from the talent's first
        // value to its secondary one.
        blast.extraDamageModifier = squad.GetNumberOfCurrentHerosWithTag("H_112_BKS_Shreve") > 0
                                        ? NodeSecondaryValue(AbilityId::AbilityPowerModifier2)
                                        : NodeValue(AbilityId::AbilityPowerModifier2);
        return blast;
    }

    void ProcessAbility() {
        const Vec3 tip = hero().skeleton->FindBone("bks_spokane_weapon_tip").worldPosition();
        // Chosen once for each throw. The flight and both effects use this same point, so they
        // stay together even if the zombies have moved on by then.
        const Vec3 aim = LevelManager::instance()->AcquireTargetForAOE(true, false);
        // Blast() is evaluated while this record is built, so a change in the squad during the
        // flight doesn't alter the damage. The slow takes its length from a different talent than
        // the extra damage does.
        StartRoutine(SkillUtils::MoveObject({
            .objectToMove = pooledObjects.Take(grenadeTemplate),
            .startingPosition = tip,
            .targetPosition = aim,
            .previousPosition = tip,
            .timeToReachTarget = timeToReachTarget,
            .hideObjectOnArrival = true,
            .updateRotation = true,
            .useAnimationCurve = true,
            .ac = grenadeAnimationCurve,
            .acHeightModifier = kArcHeight,
            .applyBehavior = true,
            .applyDamage = true,
            .damageParameter = Blast(),
            .applyDebuff = true,
            .debuffParamter = {.debuffToApply = ZombieDebuff::Slowed,
                               .sourceHero = &hero(),
                               .debuffDuration = NodeValue(AbilityId::AbilityPowerModifier)},
            .playEffectsOnArrival = true,
            .abilityEffectParameterList =
                {{.effectToPlay = impactParticles, .targetPosition = aim, .usedParticles = &pooledObjects},
                 {.effectToPlay = explosionParticles,
                  .delayBeforePlayingEffect = delayBeforeExplosion,
                  .targetPosition = aim,
                  .particlesScale = explosionScale,
                  .usedParticles = &pooledObjects}},
        }));
    }

    Ref<GameObject> grenadeTemplate;
    Ref<GameObject> bloodParticles;
    float timeToReachTarget = 0;
    Curve grenadeAnimationCurve;
    Ref<GameObject> impactParticles;
    Ref<GameObject> explosionParticles;
    float explosionScale = 8;
    // Holds the explosion back behind the impact effect, which is given no delay.
    float delayBeforeExplosion = 0.05f;
    float abilityTime = 0;
};

REGISTER_COMPONENT(BKSSpokaneActivatedAbility)
