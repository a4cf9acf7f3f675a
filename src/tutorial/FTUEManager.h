#pragma once

#include "core/singletons/LoomSingleton.h"
#include "tutorial/FtueType.h"

// Pending(tutorial)
class FTUEManager : public LoomSingleton<FTUEManager> {
public:
    // The registry's own table.
    FtueProgress& ftueProgess() const;
    void SkillPointAssigned() {}
    void WeaponUpgraded() {}

    int nbTimesUsedFightBossButton = 0;
};
