/*
 * Times writing a late game to its file and reading it back, where the reading relies on the save
 * that LateGame's constructor makes.
 */
#include <benchmark/benchmark.h>

#include "LateGame.h"

namespace {

void SaveALateGame(benchmark::State& state) {
    const LateGame game;
    for (auto _ : state) LateGame::Save();
}
BENCHMARK(SaveALateGame)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(100);

void LoadALateGame(benchmark::State& state) {
    const LateGame game;
    for (auto _ : state) {
        // A failed load may be quick, so it must not pass for a good time.
        if (GameStateManager::Instance()->LoadFromFile() != GameStateManager::LoadResult::Loaded) {
            state.SkipWithError("the save was not read");
        }
    }
    state.counters["gear"] = InventoryManager::weaponsData().count() + TrinketsManager::trinketCollection.count();
}
BENCHMARK(LoadALateGame)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(100);

}  // namespace
