#pragma once

#include "core/singletons/LoomSingleton.h"

// Pending(map)
class MapManager : public LoomSingleton<MapManager> {
public:
    bool IsContentActive() const { return false; }
    void DisableControls(bool _blockEnableControls) {}
    void EnableControls() {}
};
