#include <benchmark/benchmark.h>

#include "LateGame.h"
#include "liveops/events/EventsManager.h"
#include "missions/model/MissionId.h"
#include "missions/model/MissionManager.h"

namespace {

using Gravewild::Events::ETasks;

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

void EventsCountAKill(benchmark::State& state) {
    const EventfulGame game;
    Gravewild::Events::EventSave::TaskEntries counting;
    for (const auto& [id, event] : EventsManager::GetActiveEvents())
        counting.Append(EventsManager::GetEventSave(id)->GetAllTasksOfType(ETasks::ETask_Kill_X_Zombies));
    for (auto _ : state) {
        for (const auto& entry : counting) entry->ProgressVal1.clear();
        EventsManager::PushSaveForType(ETasks::ETask_Kill_X_Zombies);
    }
    state.counters["tasks"] = counting.count();
}
BENCHMARK(EventsCountAKill)->Iterations(5000)->Unit(benchmark::kMicrosecond);

// A daily mission does this at every wave.
void EventsRefresh(benchmark::State& state) {
    const EventfulGame game;
    for (auto _ : state) EventsManager::RefreshEvents();
}
BENCHMARK(EventsRefresh)->Iterations(2000)->Unit(benchmark::kMicrosecond);

}  // namespace
