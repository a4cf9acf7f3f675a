#pragma once

#include "core/singletons/LoomSingleton.h"

enum class NewEventStartedType { RaidLeaderboard, CRUX, DonationsLeaderboard };

// Pending(events)
class NewEventsPopupManager : public LoomSingleton<NewEventsPopupManager> {
public:
    Event<NewEventStartedType> EventStarted;
};
