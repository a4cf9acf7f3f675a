/*
 * Turns a shot into an instant hit, a band of hits or a pooled bullet, and plays the flash, shell,
 * tracer and impact that go with it. A shot at a point becomes a shot at a zombie if one is found
 * there. For a bullet the damage is fixed when it is fired and travels in its record, and
 * BulletArrived finishes the work when it lands. The tracer and the impact take their look from
 * activeVisualEffect, which a shot at a zombie sets anew, so it must be set before they play.
 */
#include "battle/combat/weapons/RangedWeapon.h"

#include "battle/combat/damage/DamageManager.h"
#include "battle/combat/damage/Ground.h"
#include "battle/combat/heroes/Hero.h"
#include "battle/combat/weapons/Bullet.h"
#include "battle/taps/TappingManager.h"
#include "battle/zombies/Zombie.h"
#include "core/pools/PoolManager.h"
#include "core/tables/GearTables.h"
#include "engine/render/renderers/SpriteRenderer.h"
#include "engine/scene/Templates.h"
#include "engine/skeleton/Skin.h"

REGISTER_COMPONENT(RangedWeapon)

namespace {

constexpr int kBulletPoolSize = 10;
constexpr float kMuzzleSeconds = 0.5f;
constexpr float kShellSeconds = 1;
constexpr float kTracerSeconds = 1.5f;
constexpr float kNockedArrowScale = 0.9f;

}  // namespace

void RangedWeapon::OnStart() {
    Weapon::OnStart();
    // The bullets are pooled in advance where a pool manager exists. The prefab comes from
    // visuals, which must be set by then.
    if (PoolManager::exists())
        PoolManager::instance()->CreatePool(&visuals->bulletPrefab->gameObject(), kBulletPoolSize);
}

void RangedWeapon::FitDesign(const WeaponDataEntry& row, float length) {
    grip = ParseEnum<WeaponGripTypeRanged>(row.Grip_Animation);
    visuals = Templates::Load<RangedWeaponVisuals>("Weapons/Visuals/" + row.Visuals);
    // The muzzle moves to the far end of the picture but keeps its own height, so the barrels of a
    // weapon with two stay apart.
    for (const Ref<Transform>& point : muzzle) point->SetLocalPosition({length, point->localPosition().y, 0});
}

Vec2 RangedWeapon::GetGripOffset(const List<Vec2>&, const List<Vec2>& rangedOffsets) const {
    const int index = static_cast<int>(grip);
    return rangedOffsets.HasIndex(index) ? rangedOffsets[index] : Vec2(0);
}

void RangedWeapon::CreateSpineAttachments() {
    Weapon::CreateSpineAttachments();
    // The arrow has its own guard, because the base method returns early once the weapon's picture
    // exists, and this override goes on regardless.
    if (grip != WeaponGripTypeRanged::bow || arrowAttachment) return;
    arrowAttachment = CreateCustomSpineAttachment(*visuals->bulletPrefab->GetComponentInChildren<SpriteRenderer>(true));
    // PlacePictures leaves this attachment alone, so the scale lasts when the weapon's offset is
    // updated.
    arrowAttachment->scale = Vec2(kNockedArrowScale);
}

// Only a Cone weapon looks for zombies here. Single target and bullet weapons report a target
// without looking, and a Circle weapon reports none.
bool RangedWeapon::HasTarget(float) const {
    if (damageType == WeaponDamageType::Cone) return DamageManager::TargetRectangle(_hero, this, nullptr, nullptr, 0);
    return damageType != WeaponDamageType::Circle;
}

void RangedWeapon::Fire(Vec3 targetPosition, int idx) {
    Zombie* zombie = TappingManager::instance()->FindZombieAtPosition(targetPosition, false);
    // The other overload does the whole shot, including its sound and ammunition, so nothing may
    // be played or spent before this point.
    if (zombie) {
        Fire(zombie, idx, false);
        return;
    }
    PlayShootSound();
    DamageInformation shot;
    shot.weaponEffects = GetEffectsWithChances();
    // With no zombie to judge by, the damage is worked out for none, and the effects travel with
    // their chances.
    shot.damage = GetDamage(nullptr);
    SendBullet(idx, nullptr, targetPosition, shot);
    PlayMuzzle(idx);
    PlayShellEffect(idx);
    UseAmmo();
}

void RangedWeapon::Fire(Zombie* target, int idx, bool isAbilityDamage) {
    if (isReloading()) return;
    PlayShootSound();
    // As with a melee blow, a missing target costs no ammunition: only the sound is heard.
    if (!target) return;
    PlayMuzzle(idx);
    PlayShellEffect(idx);
    // The ammunition is spent before the hit, since a hit can make this weapon fire again and that
    // shot must see the lowered count.
    UseAmmo();

    const Vec3 position = target->transform().position();
    const Vec3 direction = Ground::Direction(_hero->transform().position(), position);
    const DamageInformation shot = RollShot(*target, position, direction, isAbilityDamage);
    // Must precede the switch, where both the impact and the tracer read it.
    activeVisualEffect = GetVisualEffectToShow(shot.weaponEffects);
    switch (damageType) {
        case WeaponDamageType::Single_Target:
            PlayImpact(target->GetAttackPosition(false));
            target->Hit(shot);
            break;
        case WeaponDamageType::Cone: HitBand(*target, shot); break;
        case WeaponDamageType::Bullet_SingleTarget:
            SendBullet(idx, target, target->GetAttackPosition(false), shot);
            break;
        case WeaponDamageType::Circle: break;
    }
}

void RangedWeapon::HitBand(const Zombie& target, const DamageInformation& shot) {
    hitZombies.clear();
    DamageManager::TargetRectangle(_hero, this, &target, &hitZombies, 0);
    // By index: a hit can make this weapon fire again.
    for (int i = 0; i < hitZombies.count(); ++i) {
        const Ref<Zombie> zombie = hitZombies[i];
        PlayImpact(zombie->GetAttackPosition(false));
        zombie->Hit(shot);
    }
}

Bullet& RangedWeapon::CreateBullet(int idx) {
    Bullet& bullet = *PoolManager::Get(&visuals->bulletPrefab->gameObject())->GetComponent<Bullet>();
    bullet.transform().SetPosition(GetMuzzlePosition(idx));
    // A pooled bullet still holds the record of its last flight, so the whole record is replaced.
    // It must name this weapon, or the bullet would release itself on its first update.
    bullet.damageInfo = DamageInformation(GVNumber::Zero, _hero, {}, {}, this);
    return bullet;
}

void RangedWeapon::SendBullet(int idx, Zombie* target, Vec3 aim, const DamageInformation& shot) {
    Bullet& bullet = CreateBullet(idx);
    bullet.target = target;
    bullet.damageInfo.damage = shot.damage;
    bullet.damageInfo.weaponEffects = shot.weaponEffects;
    bullet.damageInfo.ragdollDamageHint = shot.ragdollDamageHint;
    // From the hero, since a long barrel can reach past a zombie that is upon him.
    bullet.damageInfo.direction = Ground::Direction(_hero->transform().position(), aim);
    const bool inArc = grip == WeaponGripTypeRanged::bow || grip == WeaponGripTypeRanged::crossbow;
    // The flight is timed from the weapon itself and not from the muzzle. At a bullet speed of
    // 200, a distance of 100 takes half a second, even if the muzzle is nearer.
    bullet.Launch(aim, glm::distance(transform().position(), aim), inArc);
    // Comes after Launch, so the bullet already points along its path when the tracer is attached
    // to it.
    PlayTracer(bullet);
}

void RangedWeapon::BulletArrived(Bullet& bullet) {
    // Read before the base class deals with the bullet, so that the impact plays where it landed,
    // whatever then becomes of the pooled object.
    const Vec3 position = bullet.transform().position();
    Weapon::BulletArrived(bullet);
    PlayImpact(position);
}

bool RangedWeapon::HasMuzzle(int idx) const {
    // A weapon whose visuals list no effects counts as having no muzzle, so its bullets start from
    // the weapon's own position.
    return muzzle.HasIndex(idx) && muzzle[idx] && !visuals->effects.empty();
}

Vec3 RangedWeapon::GetMuzzlePosition(int idx) const {
    return HasMuzzle(idx) ? muzzle[idx]->position() : transform().position();
}

void RangedWeapon::PlayMuzzle(int idx) {
    if (!HasMuzzle(idx)) return;
    GameObject* source = visuals->For(activeVisualEffect)->muzzlePrefab;
    if (GameObject* flash = WeaponVisuals::Play(source, muzzle[idx]->position(), kMuzzleSeconds)) {
        flash->transform().SetRotation(muzzle[idx]->rotation());
    }
}

// The index is ignored: the shell comes from the hand slot that matches the grip of the hero's
// ranged weapon.
void RangedWeapon::PlayShellEffect(int) {
    if (!visuals->shellCasingEffect) return;
    const SlotRef& hand = _hero->gripSlots[static_cast<int>(_hero->rangedWeapon->grip)];
    WeaponVisuals::Play(visuals->shellCasingEffect, hand.bone().worldPosition(), kShellSeconds);
}

void RangedWeapon::PlayTracer(Bullet& bullet) {
    // An effect without a look of its own falls back to None. The change stays, so the impact of
    // this bullet uses the plain look too.
    if (!visuals->effects.HasIndex(static_cast<int>(activeVisualEffect))) activeVisualEffect = WeaponEffectType::None;
    if (visuals->effects.empty()) return;
    GameObject* source = visuals->For(activeVisualEffect)->tracerPrefab;
    if (GameObject* tracer = WeaponVisuals::Play(source, bullet.transform().position(), kTracerSeconds)) {
        bullet.Carry(*tracer);
    }
}

void RangedWeapon::PlayImpact(Vec3 position) const {
    if (const auto* look = visuals->For(activeVisualEffect)) WeaponVisuals::PlayImpact(look->impactPrefab, position);
}
