#pragma once

#include "core/singletons/LoomSingleton.h"

class Mission;

// Pending(events)
class EventsManager : public LoomSingleton<EventsManager> {
public:
    // Of the active events, those whose save has something to claim.
    int CountEventsWithSomethingToClaim() const { return 0; }
    void OnDailyMissionStarted(const Mission& mission) {}
    static bool AreQuestsActive() { return false; }
    // Empty for an item that belongs to no event.
    static std::string GetEventSpecialItemTooltip(std::string_view itemId) { return ""; }

    void OnDailyMissionTimerExpired(const Mission& mission) {}
    void OnDailyMissionCompleted(const Mission& mission) {}
    void OnMissionCashedIn(const Mission& mission) {}
    void OnStoryMissionCompletedByUser(const Mission& mission) {}
    void OnTobMissionCompletedByUser(const Mission& mission) {}
    void OnDailyMissionCompletedByUser(const Mission& mission) {}
};
