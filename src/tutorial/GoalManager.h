#pragma once

#include "core/singletons/LoomSingleton.h"

// Pending(tutorial)
class GoalManager : public LoomSingleton<GoalManager> {
public:
    bool HasCompletedGoal() const { return false; }
    void TriggerMissionCompletion(std::string_view missionId) {}
};
