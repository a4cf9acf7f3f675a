#pragma once

#include <cstdint>

#include "engine/base/Math.h"

namespace Crux {

// What one run has come to.
struct RunResult {
    // Each part is cut to a whole number by itself.
    int64_t heroScore() const { return Math::TruncateToLong(heroKillScore); }
    int64_t weaponScore() const { return Math::TruncateToLong(weaponKillScore); }
    int64_t killScore() const { return Math::TruncateToLong(specialTypeKillScore); }
    int64_t total() const { return totalZombieKillScore + heroScore() + weaponScore() + killScore(); }

    int64_t totalZombieKillScore = 0;
    double heroKillScore = 0, weaponKillScore = 0, specialTypeKillScore = 0;
    int zombieKills = 0, bossKills = 0;
    // The knuckles and the gold bullets that were dropped.
    int crux1count = 0, crux2count = 0;
};

}  // namespace Crux
