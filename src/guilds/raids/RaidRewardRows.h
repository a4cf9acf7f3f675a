#pragma once

#include "engine/scene/Component.h"

struct TierData;

// Pending(guilds): its template is Guilds/TierPrizeItem.
class TierPrizeItem : public Component {
public:
    void SetupItem(const TierData& data) {}
};

// Pending(raids): its template is Guilds/RankBonusItem.
class RankBonusItem : public Component {
public:
    void SetupItem(int lowLimit, int highLimit, int rewardValue) { shown = {lowLimit, highLimit, rewardValue}; }

    std::array<int, 3> shown{};
};
