/*
 * Gives callers two bundle hooks that return without doing anything.
 */
#pragma once

#include "core/singletons/LoomSingleton.h"

// Pending(shop)
class BundlesManager : public LoomSingleton<BundlesManager> {
public:
    void RequestRefresh() {}
    void UpdateInvalidBundles() {}
};
