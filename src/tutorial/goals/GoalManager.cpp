#include "tutorial/goals/GoalManager.h"

#include "core/tables/TutorialTables.h"
#include "home/LeftSideIconController.h"
#include "missions/model/MissionId.h"
#include "missions/model/MissionManager.h"
#include "state/save/GameStateManager.h"
#include "state/startup/GameLoadingManager.h"
#include "tutorial/goals/GoalsButton.h"

REGISTER_COMPONENT(GoalManager)

namespace {

bool IsAhead(const GoalModel& goal) {
    return goal.status < EStatus::Completed;
}

}  // namespace

List<const Mission*> GoalModel::Road() const {
    List<const Mission*> road;
    const Mission* stop = MissionManager::FindMission(row->Mission_Id);
    for (; stop && stop->missionId() != MissionId::FTUE; stop = MissionManager::instance()->GetLockMission(*stop))
        road.push_back(stop);
    std::ranges::reverse(road);
    return road;
}

void GoalManager::LoadGoals() {
    const auto& saved = GameLoadingManager::instance()->goalsStatus;
    goalList.clear();
    for (const GoalsEntry& row : GoalsData::Get().list)
        goalList.push_back({row.Goal_Id, saved.ValueOr(row.Goal_Id), &row});
    goalList.Sort([](const GoalModel& a, const GoalModel& b) { return a.row->Goal_No < b.row->Goal_No; });
}

void GoalManager::CatchUp() {
    for (GoalModel& goal : goalList) {
        if (IsAhead(goal) && MissionManager::instance()->IsMissionFinished(goal.row->Mission_Id))
            goal.status = EStatus::Obsolete;
    }
    OpenNextGoal();
}

void GoalManager::TriggerMissionCompletion(std::string_view missionId) {
    for (GoalModel& goal : goalList) {
        if (IsAhead(goal) && goal.row->Mission_Id == missionId) SetStatus(goal, EStatus::Completed);
    }
    OpenNextGoal();
}

void GoalManager::OpenNextGoal() {
    if (GoalModel* next = CurrentGoal(); next && next->status == EStatus::Incomplete) next->status = EStatus::New;
    RefreshGoalsButton();
}

bool GoalManager::HasCompletedGoal() const {
    return std::ranges::count(goalList, EStatus::Completed, &GoalModel::status) > 0;
}

GoalModel* GoalManager::CompletedGoal() {
    const auto goal = std::ranges::find(goalList, EStatus::Completed, &GoalModel::status);
    return goal == goalList.end() ? nullptr : &*goal;
}

GoalModel* GoalManager::CurrentGoal() {
    const auto goal = std::ranges::find_if(goalList, IsAhead);
    return goal == goalList.end() ? nullptr : &*goal;
}

void GoalManager::SetStatus(GoalModel& goal, EStatus status) {
    goal.status = status;
    GameStateManager::Instance()->RequestSave();
    RefreshGoalsButton();
}

void GoalManager::RefreshGoalsButton() {
    if (LeftSideIconController::exists()) LeftSideIconController::instance()->goalsButton->UpdateButton();
}
