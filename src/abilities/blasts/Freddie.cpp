/*
 * Ties four laser beams to bones of the hero and turns them all on one zombie at a time. The state
 * resets the pose, begins, and then has the beams taken out and the routine started. The routine
 * burns the first living zombie it has not visited in this round, holds the beams there for a
 * while and goes on to the next. Meanwhile the late update keeps the beams' origins on the bones,
 * until the clean-up stops the routine and empties the list.
 */
#include "battle/abilities/ActivatedAbilityHeroState.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/driver/LevelManager.h"
#include "battle/effects/ParticleMovers.h"
#include "battle/zombies/Zombie.h"
#include "engine/skeleton/WorldSkeleton.h"
#include "heroes/stats/AbilityId.h"

// Four lasers that visit the zombies in play one after another, and may blind them.
class FreddieActivatedAbility : public ActivatedAbility {
public:
    float GetBaseDurationTime() const override { return NodeChance(AbilityId::HeroAbility); }

    void BeginAbility() const {
        hero().skeleton->state().ClearTrack(0);
        hero().skeleton->SetBonesToSetupPose();
    }

    void ProcessAbility() {
        SpawnLasers();
        StartRoutine(ApplyContinuousAbility());
    }

    DERIVED_FIELDS(ActivatedAbility, laserParticle, bloodParticles, impactParticles, laserDurationOnTarget)

private:
    struct Laser {
        Ref<ParticlesGotoTarget> beam;
        BoneRef bone;
    };

    // Done late in the frame, so that the beams start from where the frame's updates have left the
    // bones.
    void OnLateUpdate() override { UpdateLaserHeadPosition(); }
    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;

    void CleanupAbility() override {
        StopAllRoutines();
        // The beams were taken through objectsToRelease; this list only refers to them. Emptying
        // it keeps the late update from moving them after the use.
        spawnedLasers.clear();
    }

    void SpawnLasers() {
        for (const char* bone : {"laser_01", "laser_02", "laser_03", "laser_04"}) {
            spawnedLasers.push_back({objectsToRelease.Take(laserParticle)->GetComponent<ParticlesGotoTarget>(),
                                     hero().skeleton->GetBone(bone)});
        }
        // Places the new beams at once instead of leaving them astray until the next late update.
        UpdateLaserHeadPosition();
    }

    void UpdateLaserHeadPosition() const {
        for (const auto& [beam, bone] : spawnedLasers) beam->transform().SetPosition(bone.worldPosition());
    }

    void SetLasersTarget(Vec3 target, bool forceStopSystem) const {
        for (const Laser& laser : spawnedLasers) {
            // When the beams are stopped the target is ignored, so callers may pass an empty one.
            laser.beam->ForceStartEffect(!forceStopSystem);
            if (!forceStopSystem) laser.beam->SetTargetPosition(target);
        }
    }

    // Runs until the clean-up stops it.
    Routine ApplyContinuousAbility() {
        List<SpawnRef<Zombie>> hitZombies;
        while (true) {
            // Counted before the burn, which may kill a zombie and shorten the active list.
            const int waveSize = LevelManager::instance()->activeZombies.count();
            if (Zombie* zombie = FirstInPlayExcept(hitZombies)) {
                hitZombies.push_back(zombie);
                Burn(*zombie);
                co_await Seconds(laserDurationOnTarget);
            } else {
                SetLasersTarget({}, true);
            }
            // A round ends when as many were burned as were active: with 3 active, the third burn
            // clears the list. If one of the 3 is not yet in play, the beams go dark after two
            // burns until it comes in or the active list shrinks to 2.
            if (hitZombies.count() >= waveSize) hitZombies.clear();
            // Gives up the frame even when there is no target; without it the endless loop would
            // never hand back control.
            co_await NextFrame();
        }
    }

    static Zombie* FirstInPlayExcept(const List<SpawnRef<Zombie>>& excluded) {
        for (Zombie* zombie : LevelManager::instance()->activeZombies) {
            if (SkillUtils::IsAliveInPlay(zombie) && !excluded.Contains(zombie)) return zombie;
        }
        return nullptr;
    }

    void Burn(Zombie& zombie) {
        // Taken before the hit, so that the impact shows where the zombie stood when the beams
        // reached it.
        const Vec3 position = zombie.transform().position();
        SetLasersTarget(position, false);
        AbilityDamageParameter damage =
            SkillUtils::Strike(*this, AbilityTargetType::SingleZombie, AbilityDamageType::PrimaryDamage,
                               SkillUtils::TeamConditionedValue(*this, AbilityId::HeroAbility), bloodParticles);
        AbilityDebuffParamter blindness{.debuffToApply = ZombieDebuff::Blinded,
                                        .targetType = AbilityTargetType::SingleZombie,
                                        .basedOnChance = true,
                                        .chance = NodeChance(AbilityId::AbilityPowerModifier),
                                        .sourceHero = &hero()};
        SkillUtils::HitAndDebuff(zombie, damage, blindness);
        SkillUtils::PlayParticleEffects(
            {.effectToPlay = impactParticles, .targetPosition = position, .usedParticles = &objectsToRelease});
    }

    Ref<GameObject> laserParticle;
    Ref<GameObject> bloodParticles;
    Ref<GameObject> impactParticles;
    float laserDurationOnTarget = 0;
    List<Laser> spawnedLasers;
};

class FreddieAbilityState : public AbilityState<FreddieActivatedAbility> {
public:
    using AbilityState::AbilityState;

    void Begin(HeroState* lastState) override {
        // The old animation and pose must go before the base state begins, or they could show
        // through the ability's own.
        ability().BeginAbility();
        AbilityState::Begin(lastState);
        ability().ProcessAbility();
    }
};

std::unique_ptr<ActivatedAbilityHeroState> FreddieActivatedAbility::CreateState() {
    return std::make_unique<FreddieAbilityState>(hero());
}

REGISTER_COMPONENT(FreddieActivatedAbility)
