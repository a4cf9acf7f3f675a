/*
 * Puts weapons into a hero's hands and turns its aim. CollectGripSlots must run first, since
 * equipping looks up slots by grip number. SwapWeapon leads to an instant change or to the swap
 * state, and EquipWeaponInstant clears the slots before it fills the right one. Aiming works apart
 * from this: a world point is seen through the camera, brought into the hero's space, limited in
 * angle and given to the aim bone.
 */
#include "battle/combat/heroes/Hero.h"
#include "battle/combat/heroes/states/SwapWeaponState.h"
#include "battle/combat/weapons/MeleeWeapon.h"
#include "battle/combat/weapons/RangedWeapon.h"
#include "battle/combat/weapons/SpecialWeapon.h"
#include "battle/driver/LevelManager.h"
#include "battle/taps/TappingManager.h"
#include "battle/zombies/Zombie.h"
#include "engine/render/Camera.h"
#include "engine/skeleton/WorldSkeleton.h"

namespace {

constexpr Vec2 kRestingAim{25.456f, 6.9736f};
constexpr float kAimLimitDegrees = 35;
constexpr float kAimEasing = 0.2f;

void ShowInSlot(const SlotRef& slot, std::shared_ptr<const Attachment> attachment) {
    // A puppet may lack a slot, which is then skipped. A null attachment empties the slot.
    if (slot) slot.SetAttachment(std::move(attachment));
}

void PlaceAtBone(Transform& transform, const BoneRef& bone) {
    transform.SetPosition(bone.worldPosition());
    transform.SetLocalEulerAngles({0, 0, bone.skeletonRotation()});
}

// Where a point, kept within the picture, is seen on the upright plane through `origin`.
Vec3 SeenOnPlane(const Camera& camera, Vec3 point, Vec3 origin) {
    const Vec2 onScreen = glm::clamp(Vec2(camera.WorldToScreenPoint(point)), Vec2(0), camera.pixelSize());
    const Ray ray = camera.ScreenPointToRay(onScreen);
    // If the ray misses the plane, the distance is 0 and the ray's own start is returned.
    return ray.GetPoint(Plane{{0, 0, -1}, origin}.Raycast(ray).value_or(0));
}

}  // namespace

void Hero::CollectGripSlots(AnimatedSkeleton& puppet, List<SlotRef>& gripSlots, List<SlotRef>& meleeGripSlots,
                            SlotRef& arrowSlot) {
    gripSlots.clear();
    // A slot that is not found is still added, because each grip's number is used as its index in
    // the list.
    for (const WeaponGripTypeRanged grip : EnumValues<WeaponGripTypeRanged>())
        gripSlots.push_back(puppet.FindSlot(grip == WeaponGripTypeRanged::dual ? "handgun" : EnumName(grip)));
    // The second gun's slot comes last, after the grips, so that back() finds it.
    gripSlots.push_back(puppet.FindSlot("handgun2"));
    arrowSlot = puppet.FindSlot("arrow");
    meleeGripSlots.clear();
    for (const WeaponGripTypeMelee grip : EnumValues<WeaponGripTypeMelee>())
        meleeGripSlots.push_back(puppet.FindSlot(EnumName(grip)));
}

bool Hero::IsHeldForStabbing(const Weapon& weapon) {
    return weapon.id == "W_R_HDG_L_23";
}

void Hero::SpineEquipWeapon(const List<SlotRef>& gripSlots, const List<SlotRef>& meleeGripSlots,
                            const SlotRef& arrowSlot, Weapon* weapon) {
    // Pictures are made at the first equipping and reused afterwards.
    if (!weapon->attachment) weapon->CreateSpineAttachments();
    // Tested before the weapon's class, since a ranged weapon with this id would otherwise land in
    // a gun slot.
    if (IsHeldForStabbing(*weapon)) {
        ShowInSlot(meleeGripSlots[static_cast<int>(WeaponGripTypeMelee::stab)], weapon->attachment);
    } else if (const auto* ranged = dynamic_cast<RangedWeapon*>(weapon)) {
        ShowInSlot(gripSlots[static_cast<int>(ranged->grip)], weapon->attachment);
        if (ranged->grip == WeaponGripTypeRanged::bow) ShowInSlot(arrowSlot, weapon->arrowAttachment);
        if (ranged->grip == WeaponGripTypeRanged::dual) ShowInSlot(gripSlots.back(), weapon->attachment2);
    } else if (const auto* melee = dynamic_cast<MeleeWeapon*>(weapon)) {
        ShowInSlot(meleeGripSlots[static_cast<int>(melee->meleeGrip)], weapon->attachment);
    } else if (const auto* special = dynamic_cast<SpecialWeapon*>(weapon)) {
        if (const auto grip = special->HeldLike()) ShowInSlot(gripSlots[static_cast<int>(*grip)], weapon->attachment);
    }
}

void Hero::HideAllWeapons(bool cancelSwap) {
    currentWeapon = nullptr;
    if (cancelSwap) swapWeapon->CancelSwap();
    for (const SlotRef& slot : gripSlots) ShowInSlot(slot, nullptr);
    for (const SlotRef& slot : gripSlotsMelee) ShowInSlot(slot, nullptr);
    ShowInSlot(arrowSlot, nullptr);
}

void Hero::EquipWeaponInstant(Weapon* weapon) {
    // Clears every slot first, or the old weapon would stay visible beside one with another grip.
    // A running swap is not cancelled.
    HideAllWeapons(false);
    currentWeapon = weapon;
    if (weapon) SpineEquipWeapon(gripSlots, gripSlotsMelee, arrowSlot, weapon);
}

void Hero::SwapWeapon(Weapon* weapon) {
    // The weapon already in hand is shown again at once, which refreshes its picture without a
    // swap.
    if (weapon == currentWeapon.get()) return EquipWeaponInstant(weapon);
    // Set before the state is added, so that the swap knows its weapon when it begins.
    nextWeapon = weapon;
    AddState(swapWeapon);
}

void Hero::RefreshWeapons() {
    if (!currentWeapon) return;
    // The class of the weapon in hand picks the slot, so a newly assigned weapon of that class
    // takes its place.
    if (currentWeapon->weaponClass == "Special") return SwapWeapon(specialWeapon);
    if (currentWeapon->weaponClass == "Ranged") return SwapWeapon(rangedWeapon.get());
    SwapWeapon(meleeWeapon.get());
}

void Hero::WeaponFollowAttachment(Weapon* wep, const BoneRef& bone) {
    const auto* ranged = dynamic_cast<RangedWeapon*>(wep);
    // Dual guns are two objects under one weapon, each following its own bone, so they cannot be
    // placed as one.
    if (!ranged || ranged->grip != WeaponGripTypeRanged::dual) return PlaceAtBone(wep->transform(), bone);
    PlaceAtBone(wep->gameObject().Find("Gun1")->transform(), bone);
    PlaceAtBone(wep->gameObject().Find("Gun2")->transform(), gripSlots.back().bone());
}

GVNumber Hero::GetCurrentDamage(Zombie* enemy) {
    // With empty hands the ranged weapon's damage stands in, so that weapon must exist.
    return currentWeapon ? currentWeapon->GetDamage(enemy) : rangedWeapon->GetDamage(enemy);
}

void Hero::FireSpecialAndReduceCooldown(float value) {
    if (!specialWeapon) return;
    currentTarget = LevelManager::instance()->AcquireTarget(this);
    // Ensures one round for the extra shot. Without a target the round stays unused, but the
    // cooldown is still cut.
    if (specialWeapon->ammoCurrent < 1) ++specialWeapon->ammoCurrent;
    if (currentTarget) specialWeapon->Fire(currentTarget.get(), 0, false);
    // A value of 25 turns a counter of 8 into 6.
    specialWeapon->reloadCounter *= 1 - value / 100;
}

void Hero::LookAtTarget(Vec3 pos, float angleLimit) {
    const Camera* camera = Camera::main();
    if (!camera) return;
    Vec2 aim = transform().InverseTransformPoint(SeenOnPlane(*camera, pos, transform().position()));
    const float angle = DegreesOf(aim);
    if (std::abs(angle) > angleLimit) {
        // Only the direction is limited, and the distance stays: 50 degrees under a limit of 35
        // becomes 35, and -50 becomes -35.
        const float limit = std::copysign(angleLimit, angle) * Math::kDegToRad;
        aim = Vec2(std::cos(limit), std::sin(limit)) * glm::length(aim);
    }
    aimBone.SetLocalPosition(aim * skeleton->scale());
}

void Hero::LookAtTarget(bool aimForHead) {
    if (!currentTarget) return;
    const std::optional<Vec3> tapped = TappingManager::DirectTarget();
    // A tapped point wins over the target, but only while there is a target. Each call moves a
    // fifth of the way: from 0 towards 10 it reaches 2, then 3.6.
    lookAtTarget =
        Math::Lerp(lookAtTarget, tapped ? *tapped : currentTarget->GetAttackPosition(aimForHead), kAimEasing);
    LookAtTarget(lookAtTarget, kAimLimitDegrees);
}

void Hero::ResetLookAt() {
    aimBone.SetLocalPosition(kRestingAim);
}
