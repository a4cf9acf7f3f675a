#pragma once

#include "battle/combat/damage/DamageInformation.h"

// Pending(battle)
class Bullet : public Component {
public:
    DamageInformation damageInfo;
};
