#include "tutorial/goals/GoalPopup.h"

#include "core/locale/Locale.h"
#include "core/tables/TutorialTables.h"
#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "missions/model/Mission.h"
#include "tutorial/goals/GoalManager.h"
#include "ui/sprites/SpriteManager.h"
#include "ui/widgets/bars/ProgressBar.h"

REGISTER_COMPONENT(GoalPopup)
REGISTER_ACTIONS(GoalPopup, Go)

void GoalPopup::Show(const GoalModel& goal, Callback action) {
    onGo = std::move(action);
    const GoalsEntry& row = *goal.row;
    const List<const Mission*> road = goal.Road();
    const bool isReached = goal.status == EStatus::Completed;
    // News comes unasked, and a tap meant for the map must not lose it.
    OverlayDismissesPopUp = !isReached;

    title->SetText(Locale::GetString(isReached ? "String_goal_reached" : "String_goal_next"));
    name->SetText(Locale::GetString(row.Goal_Complete_Title));
    description->SetText(isReached ? Locale::GetString(row.Goal_Complete_String)
                                   : Locale::GetString(row.Goal_Hint_String, road.back()->LocalizedLocation()));
    buttonText->SetText(Locale::GetString(isReached ? "String_goal_show" : "String_goal_go"));
    background->SetSprite(SpriteManager::instance()->GetGoalBgSprite(row.Goal_Bg_Image_Name));
    icon->SetSprite(SpriteManager::instance()->GetGoalIconSprite(row.Goal_Hint_Icon_Name));
    progress->SetValueMax(road.count());
    progress->SetValueCurrent(static_cast<int>(std::ranges::count_if(road, &Mission::finished)));
}

void GoalPopup::Go() {
    const Callback action = onGo;
    DisableObject();
    action();
}
