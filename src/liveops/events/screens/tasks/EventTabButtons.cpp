/*
 * Runs the daily and weekly tabs of the quest screen. SetUp finds the two active quests, opens one
 * of them in the event container, then keeps both countdowns current once a second. It starts on
 * enable and starts over when events are discovered, keeping the weekly tab if that was open.
 * Choosing a tab shows its event, marks its save as discovered and redraws both badges.
 */
#include "liveops/events/screens/tasks/EventTabButtons.h"

#include "core/locale/Locale.h"
#include "core/time/TimerUtility.h"
#include "engine/text/Label.h"
#include "liveops/events/screens/tasks/EventDescriptionUiContainer.h"
#include "ui/widgets/buttons/TabButton.h"
#include "ui/widgets/decor/Badges.h"

REGISTER_COMPONENT(EventTabButtons)
REGISTER_ACTIONS(EventTabButtons, OnDailyTabPressed, OnWeeklyTabPressed)

namespace {

// Exclusivity leaves one at most.
SharedEvent ActiveQuest(std::string_view tag) {
    for (const auto& [id, event] : EventsManager::GetActiveEvents()) {
        if (event->dependencyTag == tag) return event;
    }
    return nullptr;
}

// Null for a tab with no quest as well as for a quest with no save, so one check covers both.
SharedEventSave SaveOf(const EventTabButtons::Tab& tab) {
    return tab.eventDescriptor ? EventsManager::GetEventSave(tab.eventDescriptor->eventId) : nullptr;
}

void ShowTimeLeft(const EventTabButtons::Tab& tab) {
    const bool ends = SaveOf(tab) && tab.eventDescriptor->scheduleModel.HasEndDate();
    // -1 stands for no countdown. It shares the empty text with a run whose end has passed, while
    // 0 seconds left is still shown.
    const int64_t left = ends ? tab.eventDescriptor->scheduleModel.RemainingSecondsUntilExpire() : -1;
    tab.endsInTextRef->SetText(left < 0 ? ""
                                        : Format("{0} <color=yellow>{1}", Locale::GetString("String_Ends_in"),
                                                 TimerUtility::FormatSeconds(left)));
}

}  // namespace

void EventTabButtons::OnEnable() {
    GlobalCallbacks::OnTaskProgressClaimed.Register(this, &EventTabButtons::OnTaskClaimedCB);
    GlobalCallbacks::OnEventRewardClaimed.Register(this, &EventTabButtons::OnRewardClaimedCB);
    GlobalCallbacks::OnEventsDiscovered.Register(this, &EventTabButtons::OnEventsDiscoveredCB);
    StartRoutine(SetUp(false));
}

void EventTabButtons::OnDisable() {
    GlobalCallbacks::OnTaskProgressClaimed.Unregister(this, &EventTabButtons::OnTaskClaimedCB);
    GlobalCallbacks::OnEventRewardClaimed.Unregister(this, &EventTabButtons::OnRewardClaimedCB);
    GlobalCallbacks::OnEventsDiscovered.Unregister(this, &EventTabButtons::OnEventsDiscoveredCB);
}

void EventTabButtons::OnEventsDiscoveredCB(const List<std::string>&) {
    // SetUp never ends by itself while a quest is active, so the old one must be stopped or two
    // loops would run.
    StopAllRoutines();
    // Compared before SetUp replaces the tab's event, as the container still shows the old run and
    // its id would not match a new one.
    const SharedEvent weekly = weeklyTab.eventDescriptor;
    StartRoutine(SetUp(weekly && weekly->eventId == eventContainer->ActiveEventId()));
}

Routine EventTabButtons::SetUp(bool onWeekly) {
    // The screen's parts are enabled after this component, and a new run's pictures load, within this frame.
    co_await NextFrame();
    dailyTab.eventDescriptor = ActiveQuest(Gravewild::Events::kDailyTag);
    weeklyTab.eventDescriptor = ActiveQuest(Gravewild::Events::kWeeklyTag);
    const bool hasDaily = dailyTab.eventDescriptor != nullptr, hasWeekly = weeklyTab.eventDescriptor != nullptr;
    // With neither quest active there is nothing to show, so the screen closes and the countdown
    // loop is not entered.
    if (!hasDaily && !hasWeekly) co_return eventContainer->CloseEventUi();
    // With a single quest there is nothing to choose between, so both buttons are hidden.
    for (Tab* tab : {&dailyTab, &weeklyTab}) tab->buttonRef->gameObject().SetActive(hasDaily && hasWeekly);
    // Daily is the default. Weekly opens if it was open before or if there is no daily, and only
    // when a weekly quest exists.
    hasWeekly && (onWeekly || !hasDaily) ? OnWeeklyTabPressed() : OnDailyTabPressed();

    while (true) {
        ShowTimeLeft(dailyTab);
        ShowTimeLeft(weeklyTab);
        co_await Seconds(1);
    }
}

void EventTabButtons::OnTabPressed(Tab& tab, Tab& otherTab) {
    const SharedEventSave save = SaveOf(tab);
    // Without a save the press does nothing, and the tab shown before stays selected.
    if (!save) return;
    eventContainer->ShowEventUi(tab.eventDescriptor);
    otherTab.buttonRef->SetState(TabButton::State::Default);
    tab.buttonRef->SetState(TabButton::State::Selected);
    save->SetDiscovered();
    RefreshBadges();
}

void EventTabButtons::RefreshBadges() {
    for (const Tab* tab : {&dailyTab, &weeklyTab}) {
        const SharedEventSave save = SaveOf(*tab);
        // A tab without a save gets 0, which replaces whatever count its badge had from an earlier
        // run.
        tab->somethingToClaim->ShowSomethingToClaim(save ? save->HasSomethingToClaim() : 0);
    }
}
