#pragma once

#include "core/enums/ZombieTypes.h"
#include "core/tables/CSVScriptableObject.h"

// A kind of zombie.
struct ZombieDefinitionEntry {
    ZombieTypes ID{};
    std::string Type;
    float HP = 0;
    float Damage = 0;
    float Speed = 0;
    float Spawn_Dist_Min = 0;
    float Spawn_Dist_Max = 0;

    FIELDS(ID, Type, HP, Damage, Speed, Spawn_Dist_Min, Spawn_Dist_Max)
};
struct ZombieDefinitionsData : RowTable<ZombieDefinitionsData, ZombieDefinitionEntry, "ZombieDefinitionsData"> {};

// The share of one kind of zombie in a wave template.
struct WaveDefinitionEntry {
    std::string Wave_ID;
    ZombieTypes Zombie_ID{};
    std::string Zombie_Type;
    float Wave_Percent = 0;
    float Special_Percent = 0;

    FIELDS(Wave_ID, Zombie_ID, Zombie_Type, Wave_Percent, Special_Percent)
};
struct WaveDefinitionsData : RowTable<WaveDefinitionsData, WaveDefinitionEntry, "WaveDefinitionsData"> {};

// A horde template: up to five kinds of zombie with their shares, and its bosses.
struct HordeDefinitionEntry {
    std::string ID;
    int Average_Zombie_Nr = 0;
    ZombieTypes Z1_t{};
    float Z1_ = 0;
    ZombieTypes Z2_t{};
    float Z2_ = 0;
    ZombieTypes Z3_t{};
    float Z3_ = 0;
    ZombieTypes Z4_t{};
    float Z4_ = 0;
    ZombieTypes Z5_t{};
    float Z5_ = 0;
    int Boss_n = 0;
    float Boss_t = 0;

    FIELDS(ID, Average_Zombie_Nr, Z1_t, Keyed("Z1_", Z1_), Z2_t, Keyed("Z2_", Z2_), Z3_t, Keyed("Z3_", Z3_), Z4_t,
           Keyed("Z4_", Z4_), Z5_t, Keyed("Z5_", Z5_), Boss_n, Boss_t)
};
struct HordeDefinitionsData : RowTable<HordeDefinitionsData, HordeDefinitionEntry, "HordeDefinitionsData"> {};
