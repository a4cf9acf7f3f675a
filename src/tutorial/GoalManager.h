#pragma once

#include "core/singletons/LoomSingleton.h"

// Pending(tutorial)
class GoalManager : public LoomSingleton<GoalManager> {
public:
    void TriggerMissionCompletion(std::string_view missionId) {}
};
