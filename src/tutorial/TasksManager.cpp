#include "tutorial/TasksManager.h"

#include "core/tuning/GameVars.h"
#include "heroes/wallet/InventoryManager.h"
#include "missions/model/MissionManager.h"
#include "state/save/GameStateManager.h"
#include "state/startup/GameLoadingManager.h"
#include "telemetry/analytics/AnalyticsManager.h"

REGISTER_COMPONENT(TasksManager)

namespace {

FtueTask* TaskAt(int index) {
    const auto* list = GameLoadingManager::instance()->tasks.Find("FTUE");
    return list && index >= 0 && index < list->count() ? (*list)[index].get() : nullptr;
}

bool IsSwitchedOff(const FtueTask* task) {
    return task && task->type == "tap_X_zombies" && !GameVars::enableTappingFTUETask.Value();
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
    const FtueTask* task = CurrentTask();
    if (!task || !task->IsDone() || MissionManager::instance()->IsFTUEMissionActive()) return;
    const int completed = ftueTaskIndex() + 1;
    GameLoadingManager::instance()->ftueTaskIndex = completed;
    InventoryManager::instance()->AddInventoryItem(ItemIds::kSugarloaf,
                                                   Math::RoundToInt(task->reward.ToFloat_Unsafe()));
    GameStateManager::Instance()->RequestSave();
    AnalyticsManager::instance()->SendFTUETaskStep(completed, task->type);
    taskCompleted(*task);
}
