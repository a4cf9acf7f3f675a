#pragma once

#include <string>

#include "engine/time/TimeSpan.h"

// Pending(shop)
class BundleModel {
public:
    // The id of its product in the store.
    std::string StoreProductId() const { return ""; }

    std::string bundleId;
    TimeSpan duration;
};
