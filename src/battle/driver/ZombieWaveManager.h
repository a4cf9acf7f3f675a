#pragma once

#include <optional>

#include "battle/driver/WaveType.h"
#include "battle/driver/ZombieWave.h"
#include "core/singletons/LoomSingleton.h"

class Mission;
struct ZombieWaveTemplate;

// Builds a wave: it shares the wave's health out among the kinds that a template names, and adds the special zombies
// and the boss. No mission means the current one, and without that there is no wave.
class ZombieWaveManager : public LoomSingleton<ZombieWaveManager> {
public:
    // With the health and damage of the current stage.
    std::optional<ZombieWave> GetZombieWave(const ZombieWaveTemplate& waveTemplate, Mission* mission,
                                            WaveType wtype) const;
    // The health is that of the whole wave, the damage that of one standard zombie.
    std::optional<ZombieWave> GetZombieWave(const ZombieWaveTemplate& waveTemplate, GVNumber hp, GVNumber damage,
                                            Mission* mission, WaveType wtype) const;
};
