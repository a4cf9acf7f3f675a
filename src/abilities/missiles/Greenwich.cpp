/*
 * Launches a ball from the hero's bone for each call that the state forwards, and leaves its
 * flight, damage and debuff to one MoveObject routine. Nothing is prepared beforehand: bone,
 * target, damage and chance are read anew at each swing, so a later ball can go to another zombie.
 * The balls are taken from objectsToRelease and fly independently, so several can be in the air
 * together.
 */
#include "battle/abilities/ForwardingStates.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/driver/LevelManager.h"
#include "battle/zombies/Zombie.h"
#include "engine/skeleton/WorldSkeleton.h"
#include "heroes/stats/AbilityId.h"

// Drives a ball at the strongest zombie with every swing. Each ball hits all whom it passes, once.
class GreenwichActivatedAbility : public ActivatedAbility {
public:
    float GetBaseDurationTime() const override { return abilityTime; }

    void HitTheBall() {
        const Vec3 start = hero().skeleton->GetBone(ballBoneName).worldPosition();
        const Ref<GameObject> ball = objectsToRelease.Take(ballTemplate);
        // Placed before the routine starts, so the ball does not show at some other spot first.
        ball->transform().SetPosition(start);
        // Null when there is no target, in which case the ball flies to kFairway. Otherwise the
        // zombie's position is taken at this moment as a fixed point, so the ball does not follow
        // a zombie that walks on.
        const Zombie* strongestZombie = LevelManager::instance()->AcquireStrongestTarget(&hero());
        constexpr auto kPassed = AbilityTargetType::Continuous_X_Z_Axes_Verification;
        // Damage and debuff both use kPassed, so they go by the box around the moving ball and not
        // by the zombie it was aimed at.
        StartRoutine(SkillUtils::MoveObject({
            .objectToMove = ball,
            .movementType = AbilityObjectMovementType::SpeedBased,
            .startingPosition = start,
            .targetPosition = strongestZombie ? strongestZombie->transform().position() : kFairway,
            .movementSpeed = ballSpeed,
            .hideObjectOnArrival = true,
            .useAnimationCurve = true,
            .ac = animationCurve,
            .acHeightModifier = ballYOffset,
            .applyBehavior = true,
            .applyDamage = true,
            .damageParameter =
                SkillUtils::Strike(*this, kPassed, AbilityDamageType::MeleeDamage,
                                   SkillUtils::TeamConditionedValue(*this, AbilityId::HeroAbility), bloodParticles),
            .applyDebuff = true,
            .debuffParamter = {.debuffToApply = ZombieDebuff::Vulnerable,
                               .targetType = kPassed,
                               .basedOnChance = true,
                               .chance = NodeChance(AbilityId::AbilityPowerModifier),
                               .sourceHero = &hero(),
                               .debuffDuration = GetActiveDurationTime()},
            .positionThresholdOnX = xPositionOffset,
            .positionThresholdOnZ = zPositionOffset,
        }));
    }

    DERIVED_FIELDS(ActivatedAbility, ballTemplate, bloodParticles, ballSpeed, ballYOffset, animationCurve,
                   xPositionOffset, zPositionOffset, abilityTime, ballBoneName)

private:
    // Where the ball goes when there is no zombie.
    static constexpr Vec3 kFairway{50, 5, 0};

    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;
    void CleanupAbility() override { StopAllRoutines(); }

    Ref<GameObject> ballTemplate;
    Ref<GameObject> bloodParticles;
    float ballSpeed = 10;
    // What the curve of the ball's height is multiplied by.
    float ballYOffset = 10;
    // At the default ballYOffset of 10, a curve value of 0.5 makes 5 units of height.
    Curve animationCurve;
    // Half the box that a ball reaches.
    float xPositionOffset = 5;
    float zPositionOffset = 10;
    float abilityTime = 5;
    std::string ballBoneName = "ability_Greenwich";
};

using GreenwichAbilityState = FireForwardingState<GreenwichActivatedAbility, &GreenwichActivatedAbility::HitTheBall>;

std::unique_ptr<ActivatedAbilityHeroState> GreenwichActivatedAbility::CreateState() {
    return std::make_unique<GreenwichAbilityState>(hero());
}

REGISTER_COMPONENT(GreenwichActivatedAbility)
