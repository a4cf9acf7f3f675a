#pragma once

#include "battle/abilities/AbilityParameters.h"

class ActivatedAbility;

// An arrow or a blade that flies straight at a zombie picked at random, and hits each that it passes once. It deals the
// ability node's percentage of the gun's damage.
struct PiercingShot {
    GameObject* missileTemplate = nullptr;
    GameObject* bloodParticles = nullptr;
    Vec3 start{};
    float speed = 0;
    // How high above the zombie's feet it is aimed.
    float aimHeight = 0;
    // Half the box that it reaches.
    float reachOnX = 0;
    float reachOnZ = 0;

    // For SkillUtils::MoveObject; the missile leaves its pool now.
    ObjectTransporterParamter Launch(ActivatedAbility& ability) const;

private:
    Vec3 PickTarget() const;
};
