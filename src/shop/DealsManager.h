/*
 * Gives callers a save refresh hook that does nothing yet.
 */
#pragma once

#include "core/singletons/LoomSingleton.h"

// Pending(shop)
class DealsManager : public LoomSingleton<DealsManager> {
public:
    void RefreshSaveData() {}
};
