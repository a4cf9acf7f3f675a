#pragma once

#include "core/singletons/LoomSingleton.h"

// Pending(map)
class MapManager : public LoomSingleton<MapManager> {
public:
    void DisableControls(bool _blockEnableControls) {}
    void EnableControls() {}
};
