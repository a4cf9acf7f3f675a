/*
 * Runs the map's events button from the moment it is enabled until its screen closes. GetReady is
 * a routine that waits out the tutorial, then missing content, schedule, time and events, and
 * records in eventMenuState what it is waiting for. A press reads that state: when it is AllowMenu
 * the events are refreshed and ShowMenu opens the screen, otherwise a popup explains the obstacle.
 * Badges are drawn when the wait ends and again on callbacks and on closing. ShowDailyEventMenu
 * reuses this path and opens its own object instead.
 */
#include "liveops/events/screens/ShowEventsMenu.h"

#include "core/locale/Locale.h"
#include "engine/ui/widgets/Button.h"
#include "liveops/events/screens/AnimateEventsButton.h"
#include "liveops/events/screens/EventsMenu.h"
#include "missions/map/MapManager.h"
#include "state/startup/GameLoadingManager.h"
#include "tutorial/FTUEManager.h"
#include "ui/popups/PopupReferences.h"
#include "ui/widgets/decor/Badges.h"

REGISTER_COMPONENT(ShowEventsMenu)
REGISTER_COMPONENT(ShowDailyEventMenu)
REGISTER_ACTIONS(ShowEventsMenu, OnShowButtonPressed)

namespace {

// An active event without a save is left out, so callers can use what they get without a null
// check.
List<SharedEventSave> ActiveEventSaves(bool ofQuests) {
    List<SharedEventSave> saves;
    for (const auto& [id, event] : EventsManager::GetActiveEvents()) {
        const SharedEventSave save = EventsManager::GetEventSave(id);
        if (save && event->IsQuest() == ofQuests) saves.push_back(save);
    }
    return saves;
}

}  // namespace

// The daily button is a ShowEventsMenu too, so the search finds both and the component check
// passes over it.
Ref<ShowEventsMenu> ShowEventsMenu::EventsButton() {
    for (const Ref<ShowEventsMenu>& button : Scenes::FindAll<ShowEventsMenu>()) {
        if (!button->GetComponent<ShowDailyEventMenu>()) return button;
    }
    return {};
}

void ShowEventsMenu::OnEnable() {
    GlobalCallbacks::OnTaskProgressed.Register(this, &ShowEventsMenu::OnTaskProgressedCB);
    GlobalCallbacks::OnEventsDiscovered.Register(this, &ShowEventsMenu::OnEventsDiscoveredCB);
    readinessRoutine = StartRoutine(GetReady());
}

void ShowEventsMenu::OnDisable() {
    GlobalCallbacks::OnTaskProgressed.Unregister(this, &ShowEventsMenu::OnTaskProgressedCB);
    GlobalCallbacks::OnEventsDiscovered.Unregister(this, &ShowEventsMenu::OnEventsDiscoveredCB);
    StopAllRoutines();
}

// Both ways the old wait is dropped and the state goes back to None, so IsReady stays false until
// GetReady has run through again. Stopping first keeps two waits from writing the same state.
void ShowEventsMenu::OnPause(bool paused) {
    readinessRoutine.Stop();
    eventMenuState = EventMenuState::None;
    if (!paused && gameObject().activeInHierarchy()) readinessRoutine = StartRoutine(GetReady());
}

Routine ShowEventsMenu::GetReady() {
    using enum EventMenuState;
    using Obstacle = EventsManager::RefreshAllowedState;
    eventMenuState = Blocked_FTUE_ShowEventsPending;
    // The button cannot be pressed during the tutorial wait. After that it can, even while
    // blocked, because a press is how the player learns the reason.
    interactableButton->SetInteractable(false);
    co_await NextFrame();
    co_await Until(
        [] { return FTUEManager::instance()->StepOf(FtueType::EventsTutorial) > FTUE_Step::activateEvents; });
    interactableButton->SetInteractable(true);

    co_await BlockWhile(Obstacle::NoCachedConted, Blocked_No_Content);
    co_await BlockWhile(Obstacle::NoScheduling, Blocked_No_Scheduling);
    co_await BlockWhile(Obstacle::NoValidTime, Blocked_No_Valid_Time);
    eventMenuState = Blocked_No_Events_Active;
    // A virtual check, so the daily button waits for quests and this one for an event that is not
    // a quest.
    co_await Until([this] { return AreActiveEventsValid(); });

    RefreshHasSomethingToClaim();
    RefreshHasNew();
    eventMenuState = AllowMenu;
    // A pause stops the wait but not the animation, so the last one must end here before another
    // starts.
    animationRoutine.Stop();
    if (animateButtonRef) animationRoutine = StartRoutine(animateButtonRef->AnimateButton());
}

// Writes the state only while the obstacle stands. If it is absent at the first check, no frame is
// spent and the earlier state remains.
Routine ShowEventsMenu::BlockWhile(EventsManager::RefreshAllowedState obstacle, EventMenuState state) {
    while (EventsManager::IsRefreshAllowed() == obstacle) {
        eventMenuState = state;
        co_await NextFrame();
    }
}

void ShowEventsMenu::OnShowButtonPressed() {
    if (!IsReady()) return ShowEventButtonError();
    // The minute's refresh may still be to come, and the screen must not open on a run that is over.
    EventsManager::RefreshEvents();
    EventsManager::RefreshSomethingToClaimAllActiveEvents();
    RefreshHasSomethingToClaim();
    ShowMenu();
}

void ShowEventsMenu::ShowEventButtonError() const {
    using enum EventMenuState;
    const auto explain = [](std::string_view key) {
        PopupReferences::instance()->ShowInfoPopup(Locale::GetString("String_event_button_error"),
                                                   Locale::GetString(key));
    };
    switch (eventMenuState) {
        case None: return explain("String_error_events_init");
        case Blocked_FTUE_ShowEventsPending:
        case Blocked_FTUE_FinishTutorialPending: return explain("String_error_event_tutorial");
        case Blocked_No_Scheduling: return explain("String_error_event_no_scheduling");
        case Blocked_No_Content: return explain("String_error_event_no_content");
        case Blocked_No_Events_Active: return explain("String_error_event_no_events");
        case Blocked_No_Valid_Time: PopupReferences::instance()->ShowActionNotAvailableOfflinePopup(); return;
        case AllowMenu: PopupReferences::instance()->ShowInfoPopup("Error", "No error"); return;
    }
}

void ShowEventsMenu::ShowMenu() {
    // Runs before the screen opens, so that the menu is shown after these checks and not before
    // them.
    EventsManager::RetroactiveChecks();
    EventsMenu::instance()->ShowMenu();
    MapManager::instance()->DisableControls(false);
}

void ShowEventsMenu::OnEventMenuClosed() {
    RefreshHasSomethingToClaim();
    RefreshHasNew();
    MapManager::instance()->EnableControls();
}

void ShowEventsMenu::OnEventsDiscoveredCB(const List<std::string>&) {
    // Until the button is ready there is nothing to redraw: GetReady draws both badges itself when
    // its waits end.
    if (!IsReady()) return;
    RefreshHasSomethingToClaim();
    RefreshHasNew();
}

void ShowEventsMenu::RefreshHasSomethingToClaim() {
    somethingToClaimRef->ShowSomethingToClaim(GetNumberOfClaims());
}

void ShowEventsMenu::RefreshHasNew() {
    newLabelRef->ShowNewLabel(GetNumberOfNewEvents() > 0);
}

int ShowEventsMenu::CountClaims(bool ofQuests) {
    int claims = 0;
    for (const SharedEventSave& save : ActiveEventSaves(ofQuests)) claims += save->HasSomethingToClaim();
    return claims;
}

// A waiting journey reward adds one to the events' own count: with it and two saves that report 1
// each, the badge gets 3.
int ShowEventsMenu::GetNumberOfClaims() const {
    return (GameLoadingManager::instance()->HasJourneyRewardClaim() ? 1 : 0) + CountClaims(false);
}

int ShowEventsMenu::GetNumberOfNewEvents() const {
    return static_cast<int>(std::ranges::count(ActiveEventSaves(false), false, &EventSave::IsDiscovered));
}

bool ShowEventsMenu::AreActiveEventsValid() const {
    return std::ranges::any_of(EventsManager::GetActiveEvents(),
                               [](const auto& each) { return !each.second->IsQuest(); });
}

// The map controls turned off here come back in OnEventMenuClosed, which the quest screen calls on
// closing.
void ShowDailyEventMenu::ShowMenu() {
    dailyEventMenu->SetActive(true);
    MapManager::instance()->DisableControls(false);
}
