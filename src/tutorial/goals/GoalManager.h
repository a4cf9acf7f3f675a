#pragma once

#include "core/singletons/LoomSingleton.h"

class Mission;
struct GoalsEntry;

// A goal is New when its turn comes, Active once the player has looked at it, Completed with its mission, and Obsolete
// when that has been announced.
ENUM(EStatus, Incomplete = 0, New = 10, Active = 20, Completed = 30, Obsolete = 40, Invalid = 9000);

// A city on the main road whose rescue opens something.
struct GoalModel {
    // The missions that lead to it, from the first city to its own.
    List<const Mission*> Road() const;

    std::string id;
    EStatus status = EStatus::Incomplete;
    const GoalsEntry* row = nullptr;
};

// Keeps the goals, which the player works toward one at a time.
class GoalManager : public LoomSingleton<GoalManager> {
public:
    // From the table and the saved statuses.
    void LoadGoals();
    // Retires the goals of missions that a save had finished before it knew of them, and opens the next.
    void CatchUp();

    void TriggerMissionCompletion(std::string_view missionId);
    bool HasCompletedGoal() const;
    // These two give null when there is none.
    GoalModel* CompletedGoal();
    GoalModel* CurrentGoal();
    void SetStatus(GoalModel& goal, EStatus status);
    static void RefreshGoalsButton();

    // In the order of their numbers.
    List<GoalModel> goalList;

private:
    void OpenNextGoal();
};
