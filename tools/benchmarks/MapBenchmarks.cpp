/*
 * Measures an engine step on the map while the view pans. The story missions are marked as
 * finished first, and the unlocked ones are then worked out from that, so the order of these steps
 * matters.
 */
#include <benchmark/benchmark.h>

#include "LateGame.h"
#include "missions/map/Locations.h"
#include "missions/map/MapControl.h"
#include "missions/map/MapManager.h"
#include "missions/map/plates/BaseCityPlate.h"
#include "missions/mines/MiningManager.h"
#include "missions/model/MissionManager.h"

namespace {

// A whole frame without drawing, with every city open and the view moving, so that every plate has to follow.
void PanTheOpenedMap(benchmark::State& state) {
    const LateGame game;
    for (const auto& [id, mission] : MissionManager::instance()->missions)
        mission->save->finished = mission->gameMode() == GameMode::Story && !mission->HardMode();
    MissionManager::instance()->RecalculateUnlockedMissions();
    MiningManager::instance()->RecalculateUnlockedMissions();
    MapManager::instance()->requestCityPlatesUpdate = true;
    // Gives the requested update of the plates a frame of its own before the timing starts.
    Engine::Step();

    const Locations& places = *MapManager::instance()->locationScript;
    for (auto _ : state) {
        // The view runs from 0.3 to 0.699 over 400 frames and then jumps back to 0.3.
        places.mapController->SetPosition(0.3f + 0.001f * static_cast<float>(Time::frame() % 400), 0.5f, false);
        Engine::Step();
    }
    state.counters["plates"] = static_cast<double>(std::ranges::count_if(
        places.cityPlates, [](const auto& plate) { return plate.second->gameObject().activeSelf(); }));
}
BENCHMARK(PanTheOpenedMap)->Unit(benchmark::kMillisecond);

}  // namespace
