#pragma once

#include "liveops/events/screens/EventUiLayoutBase.h"
#include "ui/popups/QueueInterface.h"

class Label;
class RewardBadgeList;
class TaskPanel;

// The task layout: the event's points, its rewards along them, and a row for each task.
class EventDescriptionUiContainer : public EventUiLayoutBase {
public:
    void ShowEventUi(SharedEvent event) override;
    void CloseEventUi() override;

    DERIVED_FIELDS(EventUiLayoutBase, EventXpRef, rewardList, taskList)

protected:
    void OnEnable() override;
    void OnDisable() override;
    void ClearAndHide();

private:
    void OnTaskProgressClaimedCB(TaskModel* task);
    void ShowXp();

    Ref<Label> EventXpRef;
    Ref<RewardBadgeList> rewardList;
    Ref<TaskPanel> taskList;
    SharedEventSave eventSave;
};

// The same as a screen of its own, for the quests. Its tabs choose the event.
class DailyWeeklyEventUiContainer : public EventDescriptionUiContainer, public QueueInterface {
public:
    void CloseEventUi() override;

private:
    void OnEnable() override;
};
