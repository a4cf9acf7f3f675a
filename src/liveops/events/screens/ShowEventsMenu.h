/*
 * Declares the button that opens the events screen and its variant for quests. The base class owns
 * the wait, the press handling and the error popups. Its protected virtual methods decide what
 * counts as an active event, what the badges count and which screen opens, so a variant changes
 * those and leaves the flow alone.
 */
#pragma once

#include "engine/scene/Component.h"
#include "liveops/events/screens/EventTypes.h"

class AnimateEventsButton;
class Button;
class NewLabelBehavior;
class SomethingToClaimBehavior;

// The map's events button. It waits until there is something to show, and until then a press says what is missing.
class ShowEventsMenu : public Component {
public:
    // GetReady moves through these as its waits pass, and ShowEventButtonError turns the current
    // one into a message. A new value needs a case there.
    enum class EventMenuState {
        None,
        Blocked_FTUE_ShowEventsPending,
        Blocked_FTUE_FinishTutorialPending,
        Blocked_No_Scheduling,
        Blocked_No_Content,
        Blocked_No_Valid_Time,
        Blocked_No_Events_Active,
        AllowMenu
    };

    // Null while the map's bars are hidden.
    static Ref<ShowEventsMenu> EventsButton();

    bool IsReady() const { return eventMenuState == EventMenuState::AllowMenu; }
    void OnShowButtonPressed();
    void OnEventMenuClosed();
    void RefreshHasSomethingToClaim();

    FIELDS(somethingToClaimRef, newLabelRef, interactableButton, animateButtonRef)

protected:
    virtual void ShowMenu();
    virtual int GetNumberOfClaims() const;
    virtual int GetNumberOfNewEvents() const;
    virtual void RefreshHasNew();
    virtual bool AreActiveEventsValid() const;

    // Shared by both buttons: false counts the events that are not quests, true the quests, so
    // neither badge shows the other's claims.
    static int CountClaims(bool ofQuests);

private:
    void OnEnable() override;
    void OnDisable() override;
    void OnPause(bool paused) override;

    Routine GetReady();
    Routine BlockWhile(EventsManager::RefreshAllowedState obstacle, EventMenuState state);
    void ShowEventButtonError() const;
    void OnTaskProgressedCB(const GlobalCallbacks::TaskUniqueId&) { RefreshHasSomethingToClaim(); }
    void OnEventsDiscoveredCB(const List<std::string>&);

    Ref<SomethingToClaimBehavior> somethingToClaimRef;
    Ref<NewLabelBehavior> newLabelRef;
    Ref<Button> interactableButton;
    Ref<AnimateEventsButton> animateButtonRef;

    // Kept apart because a pause stops the wait alone, while GetReady restarts the animation.
    RoutineHandle readinessRoutine, animationRoutine;
    EventMenuState eventMenuState = EventMenuState::None;
};

// The same for the daily and weekly quests.
class ShowDailyEventMenu : public ShowEventsMenu {
public:
    DERIVED_FIELDS(ShowEventsMenu, dailyEventMenu)

private:
    void ShowMenu() override;
    int GetNumberOfClaims() const override { return CountClaims(true); }
    // Empty on purpose of the flow: GetReady and the callbacks still call it, and the quest button
    // then leaves its new label untouched.
    void RefreshHasNew() override {}
    bool AreActiveEventsValid() const override { return EventsManager::AreQuestsActive(); }

    Ref<GameObject> dailyEventMenu;
};
