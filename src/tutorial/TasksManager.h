#pragma once

#include "core/singletons/LoomSingleton.h"
#include "tutorial/FtueTask.h"

// Pending(tutorial)
class TasksManager : public LoomSingleton<TasksManager> {
public:
    FtueTask* GetTask(std::string_view type) const { return nullptr; }
};
