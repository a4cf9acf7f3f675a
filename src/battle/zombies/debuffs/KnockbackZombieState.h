#pragma once

#include "battle/zombies/debuffs/ZombieAdditiveState.h"

// Slides the zombie along its knockbackOffset for the length of the knock animation, which follows the slide.
class KnockbackZombieState : public ZombieAdditiveState {
public:
    explicit KnockbackZombieState(Zombie& zombie);

    void Begin() override;
    void LateUpdate(float dt) override;
    void End() override;

private:
    const Animation* knockbackForwardAnim;
    const Animation* knockbackBackwardAnim;
    TrackRef track;
    Vec3 start;
    Vec3 offset;
    float slideSeconds = 0;
    float elapsed = 0;
};
