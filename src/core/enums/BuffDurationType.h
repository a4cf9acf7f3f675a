#pragma once

#include "engine/base/Enum.h"

// How long a buff lasts. A permanent talent or trinket ability needs no buff: it counts all the time.
ENUM(BuffDurationType, permanent, timer, while_ability_active, during_current_wave, during_current_stage,
     until_target_change, until_crit, until_dodge, until_kill, until_upgrade, until_levelup, once, until_alive);
