#pragma once

#include "engine/scene/Component.h"
#include "liveops/events/screens/EventTypes.h"

class EventsTaskProgressUI;
class ScrollView;

// The list of an event's tasks.
class TaskPanel : public Component {
public:
    // Empty without a save.
    void RefreshTasks(const SharedEventSave& i_eventSave, const List<std::shared_ptr<TaskModel>>& i_eventTasks);
    void ClearTasks();

    FIELDS(TaskEntryObject, scrollView)

private:
    Ref<EventsTaskProgressUI> TaskEntryObject;
    Ref<ScrollView> scrollView;
};
