#pragma once

#include "core/singletons/LoomSingleton.h"
#include "engine/time/DateTime.h"

class Mission;

// Pending(map): the zeppelin that opens the speed-up window.
class OfflineProgressionManager : public LoomSingleton<OfflineProgressionManager> {
public:
    bool CanShowSideIcon() const { return false; }
    // The seconds that an offline wave takes when it begins at that time.
    static float GetOfflinePaceForTimestamp(DateTime time, const Mission& mission);
};
