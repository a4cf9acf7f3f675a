#pragma once

#include "battle/zombies/states/ZombieState.h"

// A riot zombie lets go of its shield, and then attacks.
class DropShieldZombieState : public ZombieState {
public:
    explicit DropShieldZombieState(Zombie& zombie);

    void Begin() override;
    void Update(float dt) override;

private:
    const Animation* dropAnim;
    float timer = 0;
};
