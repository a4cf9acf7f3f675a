#pragma once

#include "core/singletons/LoomSingleton.h"

// Pending(map)
class MissionFinishedMenu : public LoomSingleton<MissionFinishedMenu> {
public:
    void ShowMissionFinished() {}
};
