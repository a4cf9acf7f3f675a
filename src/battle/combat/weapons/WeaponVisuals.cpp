#include "battle/combat/weapons/WeaponVisuals.h"

REGISTER_COMPONENT(RangedWeaponVisuals)
REGISTER_COMPONENT(MeleeWeaponVisuals)
