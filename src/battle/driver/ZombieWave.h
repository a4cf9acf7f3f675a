#pragma once

#include "core/enums/ZombieTypes.h"
#include "core/numbers/GVNumber.h"
#include "engine/base/List.h"

// One zombie of a built wave.
struct ZombieDef {
    ZombieTypes type{};
    GVNumber hp;
    GVNumber damage;
    // Its distance to the first of the wave; LevelManager scales it by the wave's size.
    float spawnPositionPreference = 0;
    bool isBoss = false;
};

// A wave that is ready to be spawned.
struct ZombieWave {
    GVNumber GetTotalHP() const {
        GVNumber total;
        for (const ZombieDef& zombie : zombies) total += zombie.hp;
        return total;
    }

    List<ZombieDef> zombies;
};
