#pragma once

#include "engine/scene/Component.h"

// Pending(raids): its template is Guilds/RankBonusItem.
class RankBonusItem : public Component {
public:
    void SetupItem(int lowLimit, int highLimit, int rewardValue) { shown = {lowLimit, highLimit, rewardValue}; }

    std::array<int, 3> shown{};
};
