#pragma once

#include "engine/base/Enum.h"

// What a zombie can suffer from. All and None start nothing; Random is drawn when it is applied.
ENUM(ZombieDebuff, All, None, Slowed, Stunned, Frozen, Knocked_Back, Blinded, Bleeding, Sedated, Incapacitated,
     Vulnerable, Taunted, Sleeping, Confused, Zapped, Headbanging, Scared, Swooning, Holdup, Random);
