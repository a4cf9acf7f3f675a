/*
 * Settles all the chances of a use in BeginAbility, then runs the rest in routines. StartAbility
 * sends out the drones one after another and lays the grid, while each drone flies in a Move
 * routine of its own that passes into an endless damage loop. The loops run side by side, so three
 * drones burn a zombie three times a second. The clean-up's StopAllRoutines is what ends them.
 */
#include "battle/abilities/ForwardingStates.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/zombies/Zombie.h"
#include "engine/tween/Animator.h"
#include "heroes/stats/AbilityId.h"
#include "ui/sound/SoundManager.h"

// Calls in drones that lay a laser grid over the field. Each of them burns every zombie once a second.
class ArlingtonActivatedAbility : public ActivatedAbility {
public:
    // Reads the stored result of BeginAbility, since the length depends on a roll and must be the
    // same for each reader during a use.
    float GetBaseDurationTime() const override { return abilityTime; }

    void BeginAbility() {
        SkillUtils::ResetAllWeapons({.basedOnChance = true, .chance = NodeValue(AbilityId::AbilityPowerModifier)});
        applyConfuseEffect = SkillUtils::Roll(NodeChance(AbilityId::AbilityPowerModifier2));
        abilityTime = NodeChance(AbilityId::HeroAbility);
        // Doubles the seconds just read, so it has to come after the line above: 8 becomes 16.
        if (SkillUtils::Roll(NodeChance(AbilityId::AbilityPowerModifier3))) abilityTime *= 2;
        StartRoutine(StartAbility());
    }

    DERIVED_FIELDS(ActivatedAbility, droneTemplate, laserGridVFX, laserGridVFXPosition, numberOfDronesToSpawn,
                   delayBetweenDrones, delayBeforeApplyingDamage, timeToReachDestination, delayBeforeApplyingLaserGrid,
                   droneEndYPosition, droneEndXPosition, droneStartPosition)

private:
    static constexpr float kTickSeconds = 1;

    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;
    void CleanupAbility() override { StopAllRoutines(); }

    Routine StartAbility() {
        // With 3 drones and the other default times, they leave at 0, 0.5 and 1 second. The wait
        // also follows the last one, so the grid appears at about 2, and the burning starts at
        // about 2.5, 3 and 3.5.
        for (int i = 0; i < numberOfDronesToSpawn; ++i) {
            StartRoutine(Move(&objectsToRelease.Take(droneTemplate)->transform()));
            co_await Seconds(delayBetweenDrones);
        }
        co_await Seconds(delayBeforeApplyingLaserGrid);
        objectsToRelease.Take(laserGridVFX)->transform().SetPosition(laserGridVFXPosition);
    }

    Routine Move(Ref<Transform> drone) {
        const Vec3 end{droneEndXPosition, droneEndYPosition, 0};
        for (float elapsed = 0; elapsed < timeToReachDestination;) {
            elapsed += Time::delta();
            // The share is capped at 1, so a long last frame leaves the drone exactly at its end
            // point and not beyond it.
            drone->SetPosition(glm::mix(droneStartPosition, end, std::min(elapsed / timeToReachDestination, 1.0f)));
            co_await NextFrame();
        }
        drone->GetComponent<Animator>()->Play("DroneAnimation_2");
        co_await Seconds(delayBeforeApplyingDamage);
        // Awaited inside Move, so each drone burns only after its own flight and delay.
        co_await IE_ApplyLaserGridDamage();
    }

    // Runs until the clean-up stops it.
    Routine IE_ApplyLaserGridDamage() {
        // Worked out once when the drone starts burning, so later changes to the hero's damage do
        // not reach this loop. A value of 40 gives 0.4 times the base damage.
        const GVNumber damage = GetBaseAbilityDamage(nullptr) * (NodeValue(AbilityId::HeroAbility) / 100);
        const DamageInformation hit =
            SkillUtils::AbilityHit(hero(), damage, {}, {0, -1, 0}, RagdollDamageHint::Ability);
        while (true) {
            DealDamageToZombies(hit);
            co_await Seconds(kTickSeconds);
        }
    }

    void DealDamageToZombies(DamageInformation hit) {
        SoundManager::instance()->PlaySound("ability_laser_grid");
        for (Zombie* zombie : SkillUtils::ZombiesInPlay()) {
            // Looked at again for each zombie, because an earlier hit in the same pass may have
            // changed who is alive.
            if (!SkillUtils::IsAliveInPlay(zombie)) continue;
            zombie->Hit(hit);
            // The roll was made once for the use, so either all burns confuse or none does. Each
            // burn applies the debuff anew.
            if (applyConfuseEffect) zombie->ApplyDebuffStates(ZombieDebuff::Confused, activeDurationTimer, &hero(), 0);
        }
    }

    Ref<GameObject> droneTemplate;
    Ref<GameObject> laserGridVFX;
    Vec3 laserGridVFXPosition{};
    int numberOfDronesToSpawn = 1;
    float delayBetweenDrones = 0.5f;
    float delayBeforeApplyingDamage = 0.5f;
    float timeToReachDestination = 2;
    float delayBeforeApplyingLaserGrid = 0.5f;
    float droneEndYPosition = 0;
    float droneEndXPosition = 0;
    Vec3 droneStartPosition{};
    float abilityTime = 0;
    bool applyConfuseEffect = false;
};

using ArlingtonAbilityState = BeginForwardingState<ArlingtonActivatedAbility, &ArlingtonActivatedAbility::BeginAbility>;

std::unique_ptr<ActivatedAbilityHeroState> ArlingtonActivatedAbility::CreateState() {
    return std::make_unique<ArlingtonAbilityState>(hero());
}

REGISTER_COMPONENT(ArlingtonActivatedAbility)
