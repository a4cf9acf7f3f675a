#pragma once

#include "LateGame.h"
#include "liveops/events/EventsManager.h"
#include "missions/model/MissionId.h"
#include "missions/model/MissionManager.h"

// The late game in a week of the ladder that counts kills.
class EventfulGame : LateGame {
public:
    EventfulGame() {
        for (const char* city : {MissionId::Burlington, MissionId::Boston, MissionId::Augusta})
            MissionManager::FindMission(city)->save->finished = true;
        while (!EventsManager::AreEventsUnlocked_FtueHack()) {
            Clock::Advance(TimeSpan::FromSeconds(Engine::kFrameSeconds));
            Engine::Step();
            Workers::Settle();
        }
        EventsManager::RefreshEvents();
        // The schedule has each event's next run, so the ladder's is among them.
        const ScheduleModel& ladder = EventsManager::GetEvent("Event_301_Harvest")->scheduleModel;
        if (ladder.IsActive()) return;
        Clock::Advance(ladder.futureStartDate() - Clock::UtcNow() + TimeSpan::FromMinutes(1));
        EventsManager::RefreshEvents();
    }
};
