#pragma once

#include "core/singletons/LoomSingleton.h"

// Pending(map)
class PrestigeManager : public LoomSingleton<PrestigeManager> {
public:
    void ExecutePrestige() {}
};
