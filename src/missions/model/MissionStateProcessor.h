#pragma once

#include <string>

// Pending(missions)
struct MissionStateProcessor {
    static inline std::string lastCompletedMission;
};
