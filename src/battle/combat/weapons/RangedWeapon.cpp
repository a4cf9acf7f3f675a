#include "battle/combat/weapons/RangedWeapon.h"

REGISTER_COMPONENT(RangedWeapon)

void RangedWeapon::FitDesign(std::string_view gripName, float length) {
    grip = ParseEnum<WeaponGripTypeRanged>(gripName);
    for (const Ref<Transform>& point : muzzle) point->SetLocalPosition({length, point->localPosition().y, 0});
}
