#pragma once

#include "battle/combat/weapons/Weapon.h"

class MeleeWeaponVisuals;

// A weapon that strikes: blades, hammers, bats and things that stab. A blow hits its target, everything in a band
// along the aim, or that band and a disc around the point where it lands.
class MeleeWeapon : public Weapon {
public:
    using Weapon::Fire;
    void Fire(Zombie* target, int idx, bool isAbilityDamage) override;
    // Blows come twice as often as the screens say.
    float GetTimeBetweenShots() override { return Weapon::GetTimeBetweenShots() / 2; }
    float GetHpsForUI() override { return 1 / Weapon::GetTimeBetweenShots(); }
    bool HasTarget(float extraRange) const override;
    bool StillHasTarget(const Zombie* targetToCheck, float extraRange) const override;
    // Poses the hero for a moment, to measure where a circle swing lands.
    void OnEquip() override;
    // Takes the usual range of its damage type.
    void FixRange();

    DERIVED_FIELDS(Weapon, meleeGrip, damageSource, visuals)

    WeaponGripTypeMelee meleeGrip = WeaponGripTypeMelee::cut_heavy;
    // Where the blow lands.
    Ref<Transform> damageSource;
    Ref<MeleeWeaponVisuals> visuals;
    // How far ahead of the hero a circle swing has its centre.
    float cachedCircleRange = 0;

private:
    void FitDesign(const WeaponDataEntry& row, float length) override;
    Vec2 GetGripOffset(const List<Vec2>& meleeOffsets, const List<Vec2>& rangedOffsets) const override;

    // With no target, whether it reaches any zombie.
    bool Reaches(const Zombie* target, float extraRange) const;
    bool Touches(const Zombie& zombie, float extraRange) const;
    void HitDisc(DamageInformation& blow);
    // Spares those that this blow has hit already.
    void HitBand(const Zombie& target, const DamageInformation& blow);
    void PlayImpact(const Zombie& zombie) const;

    // Those that the blow's disc and its band caught.
    List<Ref<Zombie>> hitZombies;
    List<Ref<Zombie>> hitZombies2;
};
