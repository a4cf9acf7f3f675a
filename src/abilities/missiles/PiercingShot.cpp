/*
 * Takes a missile from the ability's objectsToRelease, sets it at the start and describes its
 * flight, damage and reach; the caller starts the movement and may add to the record first.
 */
#include "abilities/missiles/PiercingShot.h"

#include "battle/abilities/ActivatedAbility.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/driver/LevelManager.h"
#include "battle/zombies/Zombie.h"
#include "engine/base/Random.h"
#include "heroes/stats/AbilityId.h"

ObjectTransporterParamter PiercingShot::Launch(ActivatedAbility& ability) const {
    const Ref<GameObject> missile = ability.objectsToRelease.Take(missileTemplate);
    missile->transform().SetPosition(start);
    // The target is a point fixed now, so the missile does not home. Damage goes by the reach
    // around the missile and not by the zombie picked, who merely gives the direction.
    return {
        .objectToMove = missile,
        .movementType = AbilityObjectMovementType::SpeedBased,
        .startingPosition = start,
        .targetPosition = PickTarget(),
        .movementSpeed = speed,
        .hideObjectOnArrival = true,
        .lookAtTarget = true,
        .updateRotation = true,
        .isArrowRotation = true,
        .applyBehavior = true,
        .applyDamage = true,
        .damageParameter = SkillUtils::Strike(ability, AbilityTargetType::Continuous_X_Z_Axes_Verification,
                                              AbilityDamageType::PrimaryDamage,
                                              ability.NodeValue(AbilityId::HeroAbility), bloodParticles),
        .positionThresholdOnX = reachOnX,
        .positionThresholdOnZ = reachOnZ,
    };
}

Vec3 PiercingShot::PickTarget() const {
    constexpr Vec3 kMiddleOfTheRoad{0, 5, 0};
    const List<Ref<Zombie>>& zombies = LevelManager::instance()->activeZombies;
    // Also keeps Random::Pick from being handed an empty list.
    if (zombies.empty()) return kMiddleOfTheRoad;
    // A zombie standing at height 0 is aimed at 7 units up when aimHeight is 7.
    return Random::Pick(zombies)->transform().position() + Vec3(0, aimHeight, 0);
}
