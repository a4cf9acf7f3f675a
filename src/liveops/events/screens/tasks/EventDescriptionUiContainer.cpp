/*
 * Shows an event as a list of tasks with its points and reward badges, all drawn from one save
 * fetched in ShowEventUi. A claimed task of the same event updates the points and the badges while
 * the screen is open. ClearAndHide holds the shared part of closing, after which the plain layout
 * refreshes the events menu and the quest screen reports itself closed and returns to the map.
 */
#include "liveops/events/screens/tasks/EventDescriptionUiContainer.h"

#include "engine/text/Label.h"
#include "liveops/events/screens/EventsMenu.h"
#include "liveops/events/screens/ShowEventsMenu.h"
#include "liveops/events/screens/tasks/RewardBadge.h"
#include "liveops/events/screens/tasks/TaskPanel.h"
#include "tutorial/FTUEManager.h"

REGISTER_COMPONENT(EventDescriptionUiContainer)
REGISTER_COMPONENT(DailyWeeklyEventUiContainer)

void EventDescriptionUiContainer::OnEnable() {
    GlobalCallbacks::OnTaskProgressClaimed.Register(this, &EventDescriptionUiContainer::OnTaskProgressClaimedCB);
}

void EventDescriptionUiContainer::OnDisable() {
    GlobalCallbacks::OnTaskProgressClaimed.Unregister(this, &EventDescriptionUiContainer::OnTaskProgressClaimedCB);
}

void EventDescriptionUiContainer::ShowEventUi(SharedEvent event) {
    OpenFrame(event);
    eventSave = EventsManager::GetEventSave(event->eventId);
    ShowXp();
    taskList->RefreshTasks(eventSave, event->TasksByNumber());
    rewardList->RefreshBadges(eventSave, event->rewardsDefinitions);
}

void EventDescriptionUiContainer::ShowXp() {
    // No save shows as 0, and so does a negative total.
    EventXpRef->SetText(XpText(eventSave ? std::max(eventSave->TotalProgress(), 0) : 0));
}

// A claim here can complete a task of another event, whose points are not the ones on this screen.
void EventDescriptionUiContainer::OnTaskProgressClaimedCB(TaskModel* task) {
    if (task->EventId() != ActiveEventId()) return;
    ShowXp();
    rewardList->RefreshXpInBadges();
}

void EventDescriptionUiContainer::ClearAndHide() {
    CloseFrame();
    taskList->ClearTasks();
    rewardList->ClearBadges();
    eventSave = nullptr;
    gameObject().SetActive(false);
}

void EventDescriptionUiContainer::CloseEventUi() {
    ClearAndHide();
    EventsMenu::instance()->RefreshEventMenu();
}

void DailyWeeklyEventUiContainer::OnEnable() {
    EventDescriptionUiContainer::OnEnable();
    // Paired with the OnInterfaceClosed notice in CloseEventUi.
    GlobalCallbacks::OnInterfaceOpen.NotifyAction(this);
}

void DailyWeeklyEventUiContainer::CloseEventUi() {
    // Calls the shared part directly and not the base CloseEventUi, which would refresh the events
    // menu, a different screen from this one.
    ClearAndHide();
    GlobalCallbacks::OnInterfaceClosed.NotifyAction(this);
    // Both buttons: the quests' points also climb the pass.
    for (const Ref<ShowEventsMenu>& button : Scenes::FindAll<ShowEventsMenu>()) button->OnEventMenuClosed();
    FTUEManager::instance()->MapEntered();
}
