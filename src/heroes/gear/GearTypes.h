#pragma once

#include <string>
#include <string_view>

#include "engine/base/Enum.h"

// A hero's slots.
ENUM(WeaponType, eMelee, eRanged, eSpecial);
ENUM(TrinketType, TrinketType_1, TrinketType_2, TrinketType_3, Invalid = -1);

// What the collections filter weapons by: a class or a family.
ENUM(WeaponsType, Ranged, Power, Melee, Assault, Axe, Bow, Club, DualHandgun, Handgun, HeavyMelee, Rifles, Shotgun, SMG,
     Sword);

ENUM(RibbonType, None, Raid);

inline constexpr WeaponType kWeaponSlots[] = {WeaponType::eMelee, WeaponType::eRanged, WeaponType::eSpecial};
inline constexpr TrinketType kTrinketSlots[] = {TrinketType::TrinketType_1, TrinketType::TrinketType_2,
                                                TrinketType::TrinketType_3};

// The slot of the class "Melee", "Ranged" or "Special". Any other text counts as melee.
inline WeaponType WeaponSlotOf(std::string_view weaponClass) {
    if (weaponClass == "Ranged") return WeaponType::eRanged;
    return weaponClass == "Special" ? WeaponType::eSpecial : WeaponType::eMelee;
}

struct WeaponId {
    std::string modelId;
    int instanceId = 0;
};
