#pragma once

#include "engine/base/Enum.h"

// The zombies that a talent, buff or trinket ability counts against.
ENUM(EnemyType, All, Debuffed, Selected, Slowed, Stunned, Frozen, Blinded, Bleeding, Sedated, Incapacitated, Sleeping,
     Confused, Zapped, Vulnerable, Headbanging, Scared, Swooning, Holdup);
