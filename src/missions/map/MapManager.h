#pragma once

#include "core/singletons/LoomSingleton.h"

class Mission;

// Pending(map)
class MapManager : public LoomSingleton<MapManager> {
public:
    void RefreshCityPlates() {}
    void SomethingHappensWithRaid(bool raidEnded) {}
    bool requestCityPlatesUpdate = false;
    std::shared_ptr<Mission> finishedMission;
    bool IsContentActive() const { return false; }
    void DisableControls(bool _blockEnableControls) {}
    void EnableControls() {}
};
