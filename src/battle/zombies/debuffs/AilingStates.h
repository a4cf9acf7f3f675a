#pragma once

#include "battle/zombies/Zombie.h"
#include "battle/zombies/debuffs/ZombieAdditiveState.h"

// Takes the parameter, in percent, off the zombie's speed.
class SlowedZombieState : public ZombieAdditiveState {
public:
    explicit SlowedZombieState(Zombie& zombie) : ZombieAdditiveState(zombie, ZombieDebuff::Slowed) {}

    void Begin() override;
    void End() override;

private:
    std::shared_ptr<ZombieSpeedMultiplier> zombieSpeedMultiplier = std::make_shared<ZombieSpeedMultiplier>();
};

// Takes the parameter, in percent, off the zombie's damage.
class IncapacitatedZombieState : public ZombieAdditiveState {
public:
    explicit IncapacitatedZombieState(Zombie& zombie) : ZombieAdditiveState(zombie, ZombieDebuff::Incapacitated) {}

    void Begin() override { oldDamage = zombie.zombieDamage; }
    void Update(float dt) override;
    void End() override { zombie.zombieDamage = oldDamage; }

private:
    GVNumber oldDamage;
};

// Deals the parameter, in percent of the hero's damage, every second. Unlike any other debuff, it adds up.
class BleedingZombieState : public ZombieAdditiveState {
public:
    explicit BleedingZombieState(Zombie& zombie) : ZombieAdditiveState(zombie, ZombieDebuff::Bleeding) {}

    void Begin() override;
    void Update(float dt) override;
    void RefreshDebuff(float effectParam, Hero* hero) override;

private:
    DamageTicker ticker;
    GVNumber bleedAmount;
};
