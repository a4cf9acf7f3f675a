#pragma once

#include "rewards/model/Reward.h"

// Pending(shop)
struct MarketItem {
    std::shared_ptr<Reward> reward;
};

// Pending(shop)
class MarketItemHolder {
public:
    List<std::shared_ptr<MarketItem>> items;
    int saved = -1;
};
