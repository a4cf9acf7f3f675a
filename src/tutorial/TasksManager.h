#pragma once

#include "core/singletons/LoomSingleton.h"
#include "tutorial/FtueTask.h"

// Pending(tutorial)
class TasksManager : public LoomSingleton<TasksManager> {
public:
    // Counts towards the task of that type, while there is one and it is short of its goal.
    static void Advance(std::string_view type, const GVNumber& amount = 1);

    FtueTask* GetTask(std::string_view type) const { return nullptr; }
};
