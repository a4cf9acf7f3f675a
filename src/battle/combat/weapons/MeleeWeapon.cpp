/*
 * Finds whom a melee blow can reach and deals its damage, with the damage type choosing between
 * one target, a band, or a disc followed by a band. The range checks and the blow itself share
 * DamageManager's band test, while a single target is judged by distance alone. A circle weapon
 * must go through OnEquip before it strikes, because the centre of its disc is measured there from
 * the hero's swing. The two hit lists are members that each blow clears and fills again.
 */
#include "battle/combat/weapons/MeleeWeapon.h"

#include "battle/combat/damage/DamageManager.h"
#include "battle/combat/damage/Ground.h"
#include "battle/combat/heroes/Hero.h"
#include "battle/combat/weapons/WeaponVisuals.h"
#include "battle/driver/LevelManager.h"
#include "battle/zombies/Zombie.h"
#include "core/tables/GearTables.h"
#include "core/util/SkeletonUtilities.h"
#include "engine/scene/Templates.h"
#include "engine/skeleton/WorldSkeleton.h"

REGISTER_COMPONENT(MeleeWeapon)

namespace {

// As a share of the length.
constexpr float kStrikingPoint = 0.8f;
constexpr Vec3 kAhead{1, 0, 0};
constexpr int kMeasuringTrack = 10;
constexpr float kGroundImpactSeconds = 2;

}  // namespace

void MeleeWeapon::FitDesign(const WeaponDataEntry& row, float length) {
    meleeGrip = ParseEnum<WeaponGripTypeMelee>(row.Grip_Animation);
    visuals = Templates::Load<MeleeWeaponVisuals>("Weapons/Visuals/" + row.Visuals);
    // The striking point sits at four fifths of the picture's length: a blade 10 long strikes at
    // 8.
    damageSource->SetLocalPosition({length * kStrikingPoint, 0, 0});
}

Vec2 MeleeWeapon::GetGripOffset(const List<Vec2>& meleeOffsets, const List<Vec2>&) const {
    const int index = static_cast<int>(meleeGrip);
    return meleeOffsets.HasIndex(index) ? meleeOffsets[index] : Vec2(0);
}

void MeleeWeapon::FixRange() {
    switch (damageType) {
        case WeaponDamageType::Cone: range = 10; break;
        case WeaponDamageType::Circle: range = 14; break;
        case WeaponDamageType::Single_Target: range = 9; break;
        // This type has no usual melee range, so the one from the table stays.
        case WeaponDamageType::Bullet_SingleTarget: break;
    }
}

// Only circle weapons need the measurement. The swing is set on a track of its own, moved to the
// moment of its FIRE event, and the distance from the hero to the striking point is read from that
// pose.
void MeleeWeapon::OnEquip() {
    if (damageType != WeaponDamageType::Circle) return;
    WorldSkeleton& puppet = *_hero->skeleton;
    if (!puppet.data()) return;
    puppet.state().ClearTrack(kMeasuringTrack);
    const TrackRef swing = puppet.state().SetAnimation(kMeasuringTrack, "melee_attack_" + EnumName(meleeGrip), false);
    const AnimationEvent* landing = swing->animation()->FindEvent("FIRE");
    // Without a mix the swing's pose applies in full at once. A blend from the earlier pose would
    // falsify the measurement.
    swing->mixDuration = 0;
    // A swing that has no FIRE event is measured at its first frame.
    swing->SetTime(landing ? landing->time : 0);
    // Advancing by zero applies the pose without letting any time pass.
    puppet.Advance(0);

    // The weapon has to be moved onto the posed bone first, since damageSource rides on it and is
    // read on the next line.
    _hero->WeaponFollowAttachment(this, puppet.GetSlot(EnumName(meleeGrip)).bone());
    cachedCircleRange = Ground::Distance(_hero->transform().position(), damageSource->position());
    SpineUtilities::ClearTrackAndResetSkeleton(puppet, kMeasuringTrack);
}

bool MeleeWeapon::HasTarget(float extraRange) const {
    return Reaches(nullptr, extraRange);
}

bool MeleeWeapon::StillHasTarget(const Zombie* targetToCheck, float extraRange) const {
    return Reaches(targetToCheck, extraRange);
}

bool MeleeWeapon::Reaches(const Zombie* target, float extraRange) const {
    switch (damageType) {
        case WeaponDamageType::Circle:
            if (DamageManager::TargetCircle(_hero, this, target, extraRange)) return true;
            // A zombie outside the disc may still stand in the band, and Fire strikes both areas,
            // so the check goes on to the band.
            [[fallthrough]];
        case WeaponDamageType::Cone: return DamageManager::TargetRectangle(_hero, this, target, nullptr, extraRange);
        case WeaponDamageType::Single_Target:
            if (target) return Touches(*target, extraRange);
            return std::ranges::any_of(LevelManager::instance()->activeZombies,
                                       [&](const Ref<Zombie>& zombie) { return Touches(*zombie, extraRange); });
        case WeaponDamageType::Bullet_SingleTarget: break;
    }
    return false;
}

bool MeleeWeapon::Touches(const Zombie& zombie, float extraRange) const {
    const float distance = glm::distance(_hero->transform().position(), zombie.transform().position());
    // The gap is measured between the edges of the two bodies. With a range of 9, no extra range
    // and radii of 1 each, the centres must be less than 11 apart.
    return distance - _hero->radius - zombie.radius < range + extraRange;
}

// Without a target only the sound plays, and no ammunition is spent. The count is lowered directly
// and not through UseAmmo, so a blow does not reset the reload counter.
void MeleeWeapon::Fire(Zombie* target, int, bool isAbilityDamage) {
    PlayShootSound();
    if (!target) return;
    --ammoCurrent;
    DamageInformation blow = RollShot(*target, damageSource->position(), kAhead, isAbilityDamage);
    // Cleared for every damage type, because HitBand skips whoever is listed here, and a Cone blow
    // has no disc to refill the list.
    hitZombies.clear();
    switch (damageType) {
        case WeaponDamageType::Single_Target:
            PlayImpact(*target);
            target->Hit(blow);
            break;
        // The disc goes first: it records whom it hit, and the band then strikes only the others.
        case WeaponDamageType::Circle: HitDisc(blow); [[fallthrough]];
        case WeaponDamageType::Cone: HitBand(*target, blow); break;
        case WeaponDamageType::Bullet_SingleTarget: break;
    }
}

void MeleeWeapon::HitDisc(DamageInformation& blow) {
    // The blow is changed in place, so the band that follows also carries the centre of the disc
    // as its position. The centre lies along the x axis, wherever the target stands.
    blow.position = _hero->transform().position() + kAhead * cachedCircleRange;
    DamageManager::instance()->DealDamageAoE(blow, range, &hitZombies);
    for (const Ref<Zombie>& zombie : hitZombies) PlayImpact(*zombie);
    if (visuals) WeaponVisuals::Play(visuals->impactGroundParticles, Ground::Flat(blow.position), kGroundImpactSeconds);
}

void MeleeWeapon::HitBand(const Zombie& target, const DamageInformation& blow) {
    hitZombies2.clear();
    // Unlike the range checks, the blow allows no extra range.
    DamageManager::TargetRectangle(_hero, this, &target, &hitZombies2, 0);
    // By index: a hit can make this weapon strike again.
    for (int i = 0; i < hitZombies2.count(); ++i) {
        const Ref<Zombie> zombie = hitZombies2[i];
        if (hitZombies.Contains(zombie)) continue;
        PlayImpact(*zombie);
        zombie->Hit(blow);
    }
}

void MeleeWeapon::PlayImpact(const Zombie& zombie) const {
    if (visuals) WeaponVisuals::PlayImpact(visuals->impactZombieParticles, zombie.GetAttackPosition(false));
}
