#pragma once

#include "battle/combat/weapons/Weapon.h"

// A weapon that strikes: blades, hammers, bats and things that stab.
// Pending(battle)
class MeleeWeapon : public Weapon {
public:
    float GetTimeBetweenShots() override { return Weapon::GetTimeBetweenShots() / 2; }

    DERIVED_FIELDS(Weapon, meleeGrip, damageSource)

    WeaponGripTypeMelee meleeGrip = WeaponGripTypeMelee::cut_heavy;
    // Where the blow lands.
    Ref<Transform> damageSource;

private:
    void FitDesign(std::string_view gripName, float length) override;
};
