#pragma once

#include "battle/zombies/Zombie.h"
#include "battle/zombies/debuffs/ZombieAdditiveState.h"

class ParticleSystem;

// A debuff that roots the zombie to the spot and keeps it from attacking. When the last of them ends, the zombie takes
// up what it was doing before the first.
class StoppingZombieState : public ZombieAdditiveState {
public:
    using ZombieAdditiveState::ZombieAdditiveState;

    void Begin() override;
    void Update(float dt) override;
    void End() override;

private:
    std::shared_ptr<ZombieSpeedMultiplier> zombieSpeedMultiplier =
        std::make_shared<ZombieSpeedMultiplier>(ZombieSpeedMultiplier{0});
};

class StunnedZombieState : public StoppingZombieState {
public:
    explicit StunnedZombieState(Zombie& zombie) : StoppingZombieState(zombie, ZombieDebuff::Stunned) {}
};

// Blue, and stiff in the pose that it was caught in.
class FrozenZombieState : public StoppingZombieState {
public:
    explicit FrozenZombieState(Zombie& zombie) : StoppingZombieState(zombie, ZombieDebuff::Frozen) {}

    void Begin() override;
    void End() override;
};

// Stands in an animation of its own, with particles or without.
class SleepingZombieState : public StoppingZombieState {
public:
    explicit SleepingZombieState(Zombie& zombie);

    void Begin() override;
    void End() override;

protected:
    SleepingZombieState(Zombie& zombie, ZombieDebuff kind, std::string ZombieAnimations::*animation,
                        ParticleSystem* particles = nullptr);

private:
    const Animation* idleAnim;
    Ref<ParticleSystem> particles;
};

class HeadbangingZombieState : public SleepingZombieState {
public:
    explicit HeadbangingZombieState(Zombie& zombie)
        : SleepingZombieState(zombie, ZombieDebuff::Headbanging, &ZombieAnimations::headbanging) {}
};

class HoldupZombieState : public SleepingZombieState {
public:
    explicit HoldupZombieState(Zombie& zombie)
        : SleepingZombieState(zombie, ZombieDebuff::Holdup, &ZombieAnimations::holdup) {}
};

class SwooningZombieState : public SleepingZombieState {
public:
    explicit SwooningZombieState(Zombie& zombie);
};
