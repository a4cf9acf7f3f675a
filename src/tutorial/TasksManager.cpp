#include "tutorial/TasksManager.h"

#include "engine/base/Strings.h"

REGISTER_COMPONENT(TasksManager)

void TasksManager::Advance(std::string_view type, const GVNumber& amount) {
    FtueTask* task = exists() ? instance()->GetTask(type) : nullptr;
    if (task && task->progres < GVNumber(Strings::Parse<int>(task->tag2))) task->IncreaseProgress(amount);
}
