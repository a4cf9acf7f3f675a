#pragma once

#include "core/singletons/LoomSingleton.h"

class Mission;

// Pending(events)
class EventsManager : public LoomSingleton<EventsManager> {
public:
    void OnDailyMissionStarted(const Mission& mission) {}
    void OnDailyMissionTimerExpired(const Mission& mission) {}
    void OnDailyMissionCompleted(const Mission& mission) {}
    void OnMissionCashedIn(const Mission& mission) {}
    void OnStoryMissionCompletedByUser(const Mission& mission) {}
    void OnTobMissionCompletedByUser(const Mission& mission) {}
    void OnDailyMissionCompletedByUser(const Mission& mission) {}
};
