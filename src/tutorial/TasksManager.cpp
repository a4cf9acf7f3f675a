#include "tutorial/TasksManager.h"

#include "battle/combat/heroes/Hero.h"
#include "heroes/party/Party.h"
#include "heroes/roster/HeroData.h"
#include "heroes/wallet/InventoryManager.h"
#include "missions/model/MissionManager.h"
#include "state/save/GameStateManager.h"
#include "state/startup/GameLoadingManager.h"
#include "state/tuning/GameVars.h"
#include "telemetry/analytics/AnalyticsManager.h"

REGISTER_COMPONENT(TasksManager)

namespace {

FtueTask* TaskAt(int index) {
    const auto* list = GameLoadingManager::instance()->tasks.Find("FTUE");
    return list && index >= 0 && index < list->count() ? (*list)[index].get() : nullptr;
}

bool IsSwitchedOff(const FtueTask* task) {
    if (!task || task->type != "tap_X_zombies") return false;
    // The save asks for its task before a new process has defined the variable.
    return GameVars::enableTappingFTUETask.isDefined() && !GameVars::enableTappingFTUETask.Value();
}

bool AsksForAbsentHero(const FtueTask* task) {
    if (!task || task->type.find("_H") == std::string::npos || Party().empty()) return false;
    return std::ranges::none_of(Party(), [task](Hero* hero) { return hero->data->id().ends_with("_" + task->tag1); });
}

}  // namespace

void TasksManager::Advance(std::string_view type, const GVNumber& amount) {
    FtueTask* task = exists() ? instance()->GetTask(type) : nullptr;
    if (task && !task->IsDone()) task->IncreaseProgress(amount);
}

FtueTask* TasksManager::GetTask(std::string_view type) const {
    FtueTask* task = CurrentTask();
    return task && task->type == type ? task : nullptr;
}

FtueTask* TasksManager::CurrentTask() const {
    return TaskAt(ftueTaskIndex());
}

int TasksManager::ftueTaskIndex() const {
    int index = GameLoadingManager::instance()->ftueTaskIndex;
    while (IsSwitchedOff(TaskAt(index))) ++index;
    return index;
}

void TasksManager::CheckCompletion() {
    if (MissionManager::instance()->IsFTUEMissionActive()) return;
    if (const FtueTask* task = CurrentTask(); task && task->IsDone()) Complete(*task);
    while (AsksForAbsentHero(CurrentTask())) MoveOn();
}

void TasksManager::Complete(const FtueTask& task) {
    AnalyticsManager::instance()->SendFTUETaskStep(ftueTaskIndex() + 1, task.type);
    MoveOn();
    InventoryManager::instance()->AddInventoryItem(ItemIds::kSugarloaf, Math::RoundToInt(task.reward.ToFloat_Unsafe()));
    taskCompleted(task);
}

void TasksManager::MoveOn() {
    GameLoadingManager::instance()->ftueTaskIndex = ftueTaskIndex() + 1;
    GameStateManager::Instance()->RequestSave();
}
