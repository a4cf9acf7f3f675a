#pragma once

#include "battle/combat/weapons/Weapon.h"
#include "engine/tween/Curve.h"

// A special weapon that neither shoots nor strikes. Those that do are ranged or melee weapons of the class "Special".
class SpecialWeapon : public Weapon {
public:
    // The grip in which a hero holds it, if the puppets have one like it.
    std::optional<WeaponGripTypeRanged> HeldLike() const { return TryParseEnum<WeaponGripTypeRanged>(EnumName(grip)); }

    DERIVED_FIELDS(Weapon, grip)

    WeaponGripTypeSpecial grip = WeaponGripTypeSpecial::dual;
};

// Throws something that every zombie on the screen goes after for a while. It deals no damage.
class DecoyWeapon : public SpecialWeapon {
public:
    using Weapon::Fire;
    void Fire(Zombie* target, int idx, bool isAbilityDamage) override;
    // Whether there is anyone to lure.
    bool HasTarget(float extraRange) const override;
    float LureSeconds() const { return animationTime + stayOnGroundTime; }

    DERIVED_FIELDS(SpecialWeapon, animationTime, stayOnGroundTime, decoyBulletCurve, decoyBullet)

private:
    void OnDisable() override;
    Routine Move(Vec3 start, Ref<GameObject> decoy, Vec3 end);
    static void Lure(GameObject& decoy);
    static void Withdraw(GameObject& decoy);

    // Seconds in the air, and on the ground.
    float animationTime = 1;
    float stayOnGroundTime = 1;
    // The height of the throw, over 0 to 1.
    Curve decoyBulletCurve;
    Ref<GameObject> decoyBullet;
    List<Ref<GameObject>> thrown;
};
