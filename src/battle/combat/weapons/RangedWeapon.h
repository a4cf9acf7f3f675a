#pragma once

#include "battle/combat/weapons/Weapon.h"

// A weapon that shoots: guns, bows and launchers.
// Pending(battle)
class RangedWeapon : public Weapon {
public:
    void PlayImpact(Vec3 position) const {}
    DERIVED_FIELDS(Weapon, grip, muzzle)

    WeaponGripTypeRanged grip = WeaponGripTypeRanged::dual;
    // One, or two for dual guns.
    List<Ref<Transform>> muzzle;

private:
    void FitDesign(std::string_view gripName, float length) override;
};
