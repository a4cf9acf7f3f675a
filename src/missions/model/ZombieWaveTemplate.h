#pragma once

#include <string>

#include "core/enums/ZombieTypes.h"
#include "engine/base/OrderedMap.h"

// The base stats of a kind of zombie. Health and damage are factors on those of its wave.
struct ZombieDefinition {
    std::string type;
    float hp = 0;
    float damage = 0;
    float speed = 0;
    float spawnDistMin = 0;
    float spawnDistMax = 0;
};

// What a standard wave or a horde is made of.
struct ZombieWaveTemplate {
    // Each kind's share of the wave's health, as the table gives it.
    OrderedMap<ZombieTypes, float> zombieHealthRelative;
    // 0 to 1.
    OrderedMap<ZombieTypes, float> specialPercent;
    int averageZombiesNumber = 0;
    float bossesHpSlice = 0;
};
