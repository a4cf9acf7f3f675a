#pragma once

#include "battle/combat/weapons/Weapon.h"
#include "battle/combat/weapons/WeaponVisuals.h"

// A weapon that shoots: guns, bows and launchers. A shot sends a bullet, hits its target at once, or hits everything
// in a band along the aim.
class RangedWeapon : public Weapon {
public:
    using Weapon::Fire;
    // At the zombie near that point; with none there, the bullet only flies.
    void Fire(Vec3 targetPosition, int idx) override;
    void Fire(Zombie* target, int idx, bool isAbilityDamage) override;
    void BulletArrived(Bullet& bullet) override;
    bool HasTarget(float extraRange) const override;
    void CreateSpineAttachments() override;

    // A pooled bullet at the muzzle, whose record names this weapon and its hero.
    virtual Bullet& CreateBullet(int idx);
    virtual Vec3 GetMuzzlePosition(int idx) const;
    void PlayMuzzle(int idx);
    void PlayShellEffect(int idx);
    void PlayTracer(Bullet& bullet);
    void PlayImpact(Vec3 position) const;

    DERIVED_FIELDS(Weapon, grip, visuals, muzzle)

    WeaponGripTypeRanged grip = WeaponGripTypeRanged::dual;
    Ref<RangedWeaponVisuals> visuals;
    // One, or two for dual guns.
    List<Ref<Transform>> muzzle;

private:
    void OnStart() override;
    void FitDesign(const WeaponDataEntry& row, float length) override;
    Vec2 GetGripOffset(const List<Vec2>& meleeOffsets, const List<Vec2>& rangedOffsets) const override;

    bool HasMuzzle(int idx) const;
    void HitBand(const Zombie& target, const DamageInformation& shot);
    void SendBullet(int idx, Zombie* target, Vec3 aim, const DamageInformation& shot);

    List<Ref<Zombie>> hitZombies;
};
