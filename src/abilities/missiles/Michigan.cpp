/*
 * Fires a volley in which each shot takes the next zombie in turn. StartAbility fills the damage
 * and bleeding records once; ProcessAbility then has AimAtNext write the new target into them
 * before they go into the flight. The turns taken so far, the two records and the muzzle bone are
 * the state shared between shots. CleanupAbility stops the flights, gives back the objects and
 * forgets the turns, so the next use begins with the nearest zombie again.
 */
#include "battle/abilities/ForwardingStates.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/abilities/ZombieLists.h"
#include "battle/driver/LevelManager.h"
#include "battle/zombies/Zombie.h"
#include "engine/render/renderers/TrailRenderer.h"
#include "engine/skeleton/WorldSkeleton.h"
#include "heroes/stats/AbilityId.h"

// Fires rivets at one zombie after another, the nearest first. A rivet may leave its zombie bleeding.
class MichiganActivatedAbility : public ActivatedAbility {
public:
    // Here the node's first value is the duration and its second the damage percentage; the
    // abilities that use PiercingShot have them the other way round.
    float GetBaseDurationTime() const override { return NodeValue(AbilityId::HeroAbility); }

    void StartAbility() {
        // The bone is kept, not its position, so each rivet leaves from where the muzzle is at
        // that shot.
        muzzleBone = hero().skeleton->GetBone("muzzle_bone");
        // Worked out once for the volley: later shots keep this percentage.
        const float percent = SkillUtils::ChanceIfConditionMet(*this, NodeSecondaryValue(AbilityId::HeroAbility));
        damage = SkillUtils::Strike(*this, AbilityTargetType::SingleZombie, AbilityDamageType::SpecialDamage, percent,
                                    bloodParticles);
        bleeding = {.debuffToApply = ZombieDebuff::Bleeding,
                    .targetType = AbilityTargetType::SingleZombie,
                    .basedOnChance = true,
                    .chance = NodeValue(AbilityId::AbilityPowerModifier),
                    .sourceHero = &hero(),
                    .debuffDuration = GetActiveDurationTime()};
    }

    void ProcessAbility() {
        const Vec3 muzzle = muzzleBone.worldPosition();
        const Ref<GameObject> shot = objectsToRelease.Take(rivet);
        shot->transform().SetPosition(muzzle);
        // Done after the move to the muzzle; otherwise the trail of a reused rivet would draw a
        // streak from its last place.
        shot->GetComponentInChildren<TrailRenderer>()->Clear();
        // Has to precede the flight record below, because it sets targetZombie in damage and
        // bleeding.
        const Zombie* target = AimAtNext();
        StartRoutine(SkillUtils::MoveObject({
            .objectToMove = shot,
            .movementType = AbilityObjectMovementType::SpeedBased,
            .startingPosition = muzzle,
            .targetPosition = target ? target->transform().position() : kDownTheRoad,
            .movementSpeed = rivetSpeed,
            .hideObjectOnArrival = true,
            .lookAtTarget = true,
            .updateRotation = true,
            .isArrowRotation = true,
            .applyBehavior = true,
            .applyDamage = true,
            .damageParameter = damage,
            .applyDebuff = target != nullptr,
            .debuffParamter = bleeding,
        }));
        SkillUtils::PlayParticleEffects({.effectToPlay = muzzleParticles,
                                         .usedParticles = &objectsToRelease,
                                         .followTarget = true,
                                         .boneToFollow = muzzleBone,
                                         .targetTransform = &hero().skeleton->transform()});
    }

    // Also as the state is left, so a rivet that is still in the air strikes nothing.
    void CleanupAbility() override {
        // Stopped before the release, as the routines still move the objects that are given back.
        StopAllRoutines();
        objectsToRelease.Release();
        turns.Clear();
    }

    DERIVED_FIELDS(ActivatedAbility, bloodParticles, muzzleParticles, rivet, rivetSpeed)

private:
    static constexpr Vec3 kDownTheRoad{50, 5, 0};

    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;

    // Without a new target the records keep the last one.
    Zombie* AimAtNext() {
        const auto zombies = LevelManager::instance()->GetZombies_OrderByDistance(
            transform().position(), LevelManager::kAllZombies, false, false);
        if (zombies.empty()) return nullptr;
        Zombie* target = turns.TakeNext(zombies);
        if (target) {
            // The hero and both records get the same zombie, so the one she faces is the one who
            // is hit. This has to come before LookAtTarget, which works from the current target.
            hero().currentTarget = damage.targetZombie = bleeding.targetZombie = target;
            hero().LookAtTarget(false);
        }
        // Done after the take, and even if that gave nothing, with the number of zombies now on
        // the field.
        turns.StartOverAt(zombies.count());
        return target;
    }

    Ref<GameObject> bloodParticles;
    Ref<GameObject> muzzleParticles;
    Ref<GameObject> rivet;
    float rivetSpeed = 5;
    AbilityDamageParameter damage;
    AbilityDebuffParamter bleeding;
    ZombieTurns turns;
    BoneRef muzzleBone;
};

using MichiganAbilityState =
    FromSetupPose<VolleyState<MichiganActivatedAbility, &MichiganActivatedAbility::StartAbility,
                              &MichiganActivatedAbility::ProcessAbility, &MichiganActivatedAbility::CleanupAbility>>;

std::unique_ptr<ActivatedAbilityHeroState> MichiganActivatedAbility::CreateState() {
    return std::make_unique<MichiganAbilityState>(hero());
}

REGISTER_COMPONENT(MichiganActivatedAbility)
