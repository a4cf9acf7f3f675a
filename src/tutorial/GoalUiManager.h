#pragma once

#include "core/singletons/LoomSingleton.h"

// Pending(tutorial)
class GoalUiManager : public LoomSingleton<GoalUiManager> {
public:
    void CheckForGoalCompletion() {}
};
