#include "battle/combat/weapons/MeleeWeapon.h"

REGISTER_COMPONENT(MeleeWeapon)

namespace {

// As a share of the length.
constexpr float kStrikingPoint = 0.8f;

}  // namespace

void MeleeWeapon::FitDesign(std::string_view gripName, float length) {
    meleeGrip = ParseEnum<WeaponGripTypeMelee>(gripName);
    damageSource->SetLocalPosition({length * kStrikingPoint, 0, 0});
}
