#pragma once

#include "core/singletons/LoomSingleton.h"

struct GoalModel;

// Shows the goals over the map: the one ahead when its button is pressed, and one that has been reached by itself. The
// button of that announcement runs the goal's unlock action, which takes the player to what has opened.
class GoalUiManager : public LoomSingleton<GoalUiManager> {
public:
    void CheckForGoalCompletion();
    void ShowCurrentGoal();

    FIELDS(popupTemplate)

private:
    Routine AnnounceCompletedGoals();

    Ref<GameObject> popupTemplate;
    RoutineHandle announcing;
};
