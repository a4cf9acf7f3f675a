#pragma once

#include "battle/zombies/Zombie.h"

// No hit but an ability's deals it more than a share of its health, before the weapon's bonus and Vulnerable.
class ToughZombie : public Zombie {
public:
    using Zombie::Hit;
    void Hit(DamageInformation damageInfo) override;

private:
    void OnEnable() override;

    // A fraction.
    float maxPercentHealthPerHit = 0.1f;
};
