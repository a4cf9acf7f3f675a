/*
 * Times how a kill reaches the tasks of the active events, and how long a refresh of all events
 * takes, with the set-up of the game left outside both loops.
 */
#include <benchmark/benchmark.h>

#include "EventfulGame.h"

namespace {

using Gravewild::Events::ETasks;

void EventsCountAKill(benchmark::State& state) {
    const EventfulGame game;
    Gravewild::Events::EventSave::TaskEntries counting;
    for (const auto& [id, event] : EventsManager::GetActiveEvents())
        counting.Append(EventsManager::GetEventSave(id)->GetAllTasksOfType(ETasks::ETask_Kill_X_Zombies));
    for (auto _ : state) {
        // Without this, each push would start from the progress left by the one before. The
        // clearing is part of the measured time.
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
