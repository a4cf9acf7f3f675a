/*
 * Gives leaping abilities their landing point and an immediate change of pose, and keeps no state
 * between calls.
 */
#include "abilities/charges/Leaping.h"

#include "battle/combat/heroes/Hero.h"
#include "battle/driver/LevelManager.h"
#include "battle/zombies/Zombie.h"
#include "engine/skeleton/WorldSkeleton.h"

Vec3 ChooseLanding(const Hero& hero) {
    const LevelManager& level = *LevelManager::instance();
    const Zombie* strongest = level.AcquireStrongestTarget(&hero);
    return strongest ? strongest->transform().position() : level.AcquireTargetForAOE(true, true);
}

void SnapToCurrentAnimation(const Hero& hero) {
    // Advancing by 0 applies the pose without moving the animation on.
    if (const TrackRef entry = hero.skeleton->state().GetCurrent(0)) entry->mixDuration = 0;
    hero.skeleton->Advance(0);
}
