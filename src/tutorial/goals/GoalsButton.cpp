/*
 * Shows the goal button once a goal is ahead and Burlington has been started, with the icon from
 * the goal's row.
 */
#include "tutorial/goals/GoalsButton.h"

#include "core/tables/TutorialTables.h"
#include "engine/ui/Image.h"
#include "missions/model/MissionId.h"
#include "missions/model/MissionManager.h"
#include "tutorial/goals/GoalManager.h"
#include "ui/sprites/SpriteManager.h"

REGISTER_COMPONENT(GoalsButton)

void GoalsButton::UpdateButton() {
    const GoalModel* goal = GoalManager::instance()->CurrentGoal();
    const Mission* firstCity = MissionManager::FindMission(MissionId::Burlington);
    const bool isShown = goal && firstCity && firstCity->StartedAtLeastOnce();
    gameObject().SetActive(isShown);
    // Past this point the goal can't be null.
    if (!isShown) return;
    icon->SetSprite(SpriteManager::instance()->GetGoalIconSprite(goal->row->Goal_Hint_Icon_Name));
    // GoalUiManager::ShowCurrentGoal sets the status to Active, which removes the mark at the next
    // update.
    newMark->SetActive(goal->status == EStatus::New);
}
