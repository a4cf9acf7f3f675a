#pragma once

#include "core/singletons/LoomSingleton.h"
#include "tutorial/FtueTask.h"

// Walks a new player through the task list "FTUE", one task at a time. The position in the list is saved, and so is the
// progress of the task there.
class TasksManager : public LoomSingleton<TasksManager> {
public:
    // Counts towards the task of that type, while there is one and it is short of its goal.
    static void Advance(std::string_view type, const GVNumber& amount = 1);

    // The active task if it is of that type, or null.
    FtueTask* GetTask(std::string_view type) const;
    // Null once the list is done.
    FtueTask* CurrentTask() const;
    // Pays a task that has reached its target and moves on, past any that asks for a hero who is not in the battle.
    // It does nothing during the first mission.
    void CheckCompletion();
    int ftueTaskIndex() const;

    Event<const FtueTask&> taskCompleted;

private:
    void Complete(const FtueTask& task);
    void MoveOn();
};
