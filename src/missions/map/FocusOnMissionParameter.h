#pragma once

#include <memory>

class BaseMission;

// Where the map should look when it comes up.
struct FocusOnMissionParameter {
    std::shared_ptr<BaseMission> missionToFocusOn;
    bool zoomIn = false;
    bool playEffects = false;
};
