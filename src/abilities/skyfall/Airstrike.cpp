/*
 * Turns elapsed time into a count of explosions that are due, and hands a point for each to the
 * caller's function.
 */
#include "abilities/skyfall/Airstrike.h"

#include "battle/driver/LevelManager.h"
#include "engine/base/Random.h"

Routine SweepWithExplosions(float duration, std::function<void(Vec3 point)> explode) {
    constexpr float start = -30;
    constexpr float loopTime = 1;
    constexpr int kExplosionsPerLoop = 10;
    const LevelManager& level = *LevelManager::instance();
    const float end = level.spawnPoint.x;
    const float bottom = level.spawnPoint.z + level.spawnPointDownOffset;
    const float top = level.spawnPoint.z + level.spawnPointUpOffset;

    // Counted in whole explosions, so that no rounding decides where a loop begins.
    int cursor = 0;
    for (float timer = 0; timer < duration; timer += Time::delta()) {
        // A slow frame catches up: at 0.25 s, 2.5 are due, so the cursor runs to 3. The tenth of a
        // loop wraps to 0 and lands at the start.
        while (static_cast<float>(cursor) < timer / loopTime * kExplosionsPerLoop) {
            const float along = static_cast<float>(++cursor % kExplosionsPerLoop) / kExplosionsPerLoop;
            explode({Math::Lerp(start, end, along), 0, Random::Range(bottom, top)});
        }
        co_await NextFrame();
    }
}
