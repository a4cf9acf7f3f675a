#pragma once

#include "engine/base/Enum.h"

// What happens in battle to make a talent or a trinket fire. Tables write these names.
ENUM(BuffEventType, none, on_any_kill, on_any_ability, on_any_melee_kill, on_any_special_kill, on_any_zombie_hit,
     on_any_special_ready, on_any_death, on_hero_healed, on_hero_attacked, on_hero_revive, on_any_primary_combat_start,
     on_any_power_combat_start, on_any_melee_combat_start, on_own_ability, on_own_kill, on_own_instakill,
     on_own_melee_kill, on_own_ability_end, on_other_ability_end, on_own_health_below_value, on_own_dodge,
     on_own_special_ready, on_own_crit, on_self_ability_kill, on_self_hit, on_self_healed, on_zombie_knockback,
     on_zombie_hit, on_last_hero_standing, on_boss_kill, on_own_ability_ready, on_own_ranged_kill,
     on_own_primary_combat_start, on_own_power_combat_start, on_own_melee_combat_start, on_other_kill, on_other_ability,
     on_other_ability_male, on_other_ability_female, on_other_health_below_value, on_other_special_ready,
     on_other_melee_kill, on_hero_death, on_other_primary_combat_start, on_other_power_combat_start,
     on_other_melee_combat_start, on_wave_start, on_wave_start_tucson, on_boss_wave_start, on_horde_wave_start,
     on_boss_or_horde_wave_start, on_level_advanced, on_hero_targetted, on_critical_hit);
