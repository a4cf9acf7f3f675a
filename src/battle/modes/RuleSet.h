#pragma once

#include "battle/driver/WaveType.h"
#include "core/numbers/GVNumber.h"

class Mission;

// Pending(battle)
class RuleSet {
public:
    virtual ~RuleSet() = default;

    virtual GVNumber GetZombiesHealth(WaveType waveType, Mission* miss) = 0;
    virtual GVNumber GetZombiesDamage(WaveType waveType, Mission* miss) = 0;
};
