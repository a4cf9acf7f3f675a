#pragma once

#include "engine/scene/Component.h"
#include "liveops/events/screens/EventTypes.h"

class EventDescriptionUiContainer;
class Label;
class SomethingToClaimBehavior;
class TabButton;

// The daily and weekly tabs of the quest screen. They load themselves when it opens, and again when a new run begins.
class EventTabButtons : public Component {
public:
    struct Tab {
        FIELDS(buttonRef, endsInTextRef, somethingToClaim)

        Ref<TabButton> buttonRef;
        Ref<Label> endsInTextRef;
        Ref<SomethingToClaimBehavior> somethingToClaim;
        // Null without a quest of its kind.
        SharedEvent eventDescriptor;
    };

    void OnDailyTabPressed() { OnTabPressed(dailyTab, weeklyTab); }
    void OnWeeklyTabPressed() { OnTabPressed(weeklyTab, dailyTab); }

    FIELDS(dailyTab, weeklyTab, eventContainer)

private:
    void OnEnable() override;
    void OnDisable() override;

    Routine SetUp(bool onWeekly);
    void OnTabPressed(Tab& tab, Tab& otherTab);
    void RefreshBadges();
    void OnTaskClaimedCB(TaskModel*) { RefreshBadges(); }
    void OnRewardClaimedCB(const GlobalCallbacks::EventRewardClaimed&) { RefreshBadges(); }
    void OnEventsDiscoveredCB(const List<std::string>&);

    Tab dailyTab, weeklyTab;
    Ref<EventDescriptionUiContainer> eventContainer;
};
