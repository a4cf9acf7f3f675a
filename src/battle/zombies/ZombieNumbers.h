#pragma once

#include "battle/driver/WaveType.h"
#include "core/numbers/GVNumber.h"
#include "core/singletons/LoomSingleton.h"

class Mission;

// The health and damage of a wave's zombies, from the mission's difficulty curve or from the game mode's rules. No
// mission means the current one. Outside a battle both are 0.
class ZombieNumbers : public LoomSingleton<ZombieNumbers> {
public:
    static constexpr int kCurrentStage = -1;

    GVNumber GetZombiesHealth(WaveType waveType, Mission* mission = nullptr, int stage = kCurrentStage) const;
    GVNumber GetZombiesDamage(WaveType waveType, Mission* mission = nullptr, int stage = kCurrentStage) const;
};
