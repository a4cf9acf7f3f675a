/*
 * Finds a move's animation by the way a weapon is held. The constructor looks each name up once,
 * and after that For only indexes two lists.
 */
#include "battle/combat/heroes/states/GripAnimations.h"

#include <fmt/format.h>

#include "battle/combat/weapons/MeleeWeapon.h"
#include "battle/combat/weapons/RangedWeapon.h"
#include "battle/combat/weapons/SpecialWeapon.h"
#include "engine/skeleton/AnimatedSkeleton.h"

// The grip's number is the index, so EnumValues has to yield the grips in order from 0 without
// gaps. A missing animation keeps its place as a null.
GripAnimations::GripAnimations(const AnimatedSkeleton& puppet, std::string_view move) {
    for (const WeaponGripTypeRanged grip : EnumValues<WeaponGripTypeRanged>())
        ranged.push_back(puppet.FindAnimation(fmt::format("ranged_{}_{}", move, EnumName(grip))));
    for (const WeaponGripTypeMelee grip : EnumValues<WeaponGripTypeMelee>())
        melee.push_back(puppet.FindAnimation(fmt::format("melee_{}_{}", move, EnumName(grip))));
}

// A null weapon fails all three casts and gets null. A special weapon borrows the ranged grip it
// is held like.
const Animation* GripAnimations::For(const Weapon* weapon) const {
    if (const auto* gun = dynamic_cast<const RangedWeapon*>(weapon)) return ranged[static_cast<int>(gun->grip)];
    if (const auto* club = dynamic_cast<const MeleeWeapon*>(weapon)) return melee[static_cast<int>(club->meleeGrip)];
    const auto* special = dynamic_cast<const SpecialWeapon*>(weapon);
    const auto grip = special ? special->HeldLike() : std::nullopt;
    return grip ? ranged[static_cast<int>(*grip)] : nullptr;
}
