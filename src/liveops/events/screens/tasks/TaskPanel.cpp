#include "liveops/events/screens/tasks/TaskPanel.h"

#include "engine/ui/widgets/ScrollView.h"
#include "liveops/events/screens/tasks/EventsTaskProgressUI.h"

REGISTER_COMPONENT(TaskPanel)

void TaskPanel::RefreshTasks(const SharedEventSave& i_eventSave, const List<std::shared_ptr<TaskModel>>& i_eventTasks) {
    ClearTasks();
    if (!i_eventSave) return;
    for (const auto& task : i_eventTasks) {
        const Ref<EventsTaskProgressUI> row = Instantiate(TaskEntryObject, &gameObject());
        row->gameObject().SetName(fmt::format("Task{}", task->taskNumber()));
        row->Initialize(i_eventSave, task);
    }
    scrollView->SetVerticalPosition(1);
}

void TaskPanel::ClearTasks() {
    DiscardChildren(gameObject());
}
