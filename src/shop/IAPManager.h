#pragma once

#include "core/singletons/LoomSingleton.h"

// Pending(shop)
class IAPManager : public LoomSingleton<IAPManager> {
public:
    void BundlesLoaded() {}
    Routine Init() { co_return; }
};
