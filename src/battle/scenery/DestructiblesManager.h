#pragma once

#include "core/singletons/LoomSingleton.h"

// Pending(battle)
class DestructiblesManager : public LoomSingleton<DestructiblesManager> {
public:
    void Cleanup() {}
};
