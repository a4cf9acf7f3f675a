#include "tutorial/FtueTask.h"

#include "engine/base/Strings.h"
#include "tutorial/TasksManager.h"

void FtueTask::IncreaseProgress(const GVNumber& amount) {
    progres += amount;
    TasksManager::instance()->CheckCompletion();
}

int FtueTask::Target() const {
    return Strings::TryParse<int>(tag2).value_or(0);
}

int FtueTask::Count() const {
    return IsDone() ? Target() : Math::TruncateToInt(progres.ToFloat_Unsafe());
}
