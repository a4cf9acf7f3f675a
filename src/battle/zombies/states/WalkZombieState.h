#pragma once

#include "engine/base/Math.h"

// Pending(battle)
class WalkZombieState {
public:
    bool shouldRun = false;
    Vec3 runDestination;
};
