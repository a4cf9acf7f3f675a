#pragma once

#include "battle/zombies/states/ZombieState.h"

// Stands until it has a target and the way is free.
class WaitingZombieState : public ZombieState {
public:
    explicit WaitingZombieState(Zombie& zombie);

    void Begin() override;
    void Update(float dt) override;

protected:
    double secondsStood() const { return Time::now() - timeCounter; }

    const Animation* idleAnim;

private:
    // The game time at which it began.
    double timeCounter = 0;
};

// Where a zombie starts, and where it is held by a debuff that stops it.
class IdleZombieState : public WaitingZombieState {
public:
    explicit IdleZombieState(Zombie& zombie);

    void Update(float dt) override;
};
