#pragma once

#include "engine/base/Enum.h"

// The icon shown over a hero who has a buff.
ENUM(BuffDisplayType, none, damage, health_up, reload_speed, crit_chance, attack_speed);
