#pragma once

#include "engine/base/Enum.h"

// What a zombie can suffer from. All and None start nothing; Random is drawn when it is applied.
ENUM(ZombieDebuff, All, None, Slowed, Stunned, Frozen, Knocked_Back, Blinded, Bleeding, Sedated, Incapacitated,
     Vulnerable, Taunted, Sleeping, Confused, Zapped, Headbanging, Scared, Swooning, Holdup, Random);

inline constexpr int kZombieDebuffCount = static_cast<int>(ZombieDebuff::Random) + 1;

// One bit for each kind.
using DebuffSet = uint32_t;

template <class... Kinds>
constexpr DebuffSet DebuffBits(Kinds... kinds) {
    return ((DebuffSet{1} << static_cast<int>(kinds)) | ...);
}

inline constexpr DebuffSet kMovementStopDebuffs =
    DebuffBits(ZombieDebuff::Stunned, ZombieDebuff::Frozen, ZombieDebuff::Sleeping, ZombieDebuff::Zapped,
               ZombieDebuff::Headbanging, ZombieDebuff::Swooning, ZombieDebuff::Holdup);
