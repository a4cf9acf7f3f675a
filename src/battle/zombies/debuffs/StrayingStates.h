#pragma once

#include "battle/zombies/debuffs/ZombieAdditiveState.h"

// Forgets its target and wanders about the play area.
class ConfusedZombieState : public ZombieAdditiveState {
public:
    explicit ConfusedZombieState(Zombie& zombie) : ZombieAdditiveState(zombie, ZombieDebuff::Confused) {}

    void Begin() override { timer = 0; }
    void Update(float dt) override;
    void End() override;

private:
    float timer = 0;
};

// Runs off the field. When the fear runs out, the parameter is its chance of coming back; otherwise it dies of fright,
// and whoever scared it gets the kill.
class ScaredZombieState : public ZombieAdditiveState {
public:
    explicit ScaredZombieState(Zombie& zombie) : ZombieAdditiveState(zombie, ZombieDebuff::Scared) {}

    void Begin() override { timer = 0; }
    void Update(float dt) override;
    void End() override;

private:
    void Flee();
    void TurnBack();

    float timer = 0;
};
