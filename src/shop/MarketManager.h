#pragma once

#include "core/singletons/LoomSingleton.h"

// Pending(shop)
class MarketManager : public LoomSingleton<MarketManager> {
public:
    void RefreshSaveData() {}
};
