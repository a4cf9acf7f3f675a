#include <benchmark/benchmark.h>

#include "LateGame.h"
#include "engine/render/Screen.h"
#include "engine/scene/Scenes.h"
#include "missions/map/MapManager.h"

namespace {

// From nothing to the legal screen drawn, on a new data folder. Only the first launch of a process finds no picture or
// table cached, so there is one; run it alone for a cold figure.
void LaunchToLegalScreen(benchmark::State& state) {
    constexpr int kMostFrames = 600;
    const TemporaryFolder folder;
    std::optional<Application> application;
    for (auto _ : state) {
        application.emplace(LaunchOptions{.dataFolder = folder.path(), .tutorials = false});
        int frames = 0;
        // The legal screen takes the place of the progress bar.
        while ((!Scenes::Find("LoadingScreen") || Scenes::Find("LoadingScreen/Progress")) && ++frames < kMostFrames)
            Engine::Step();
        if (frames == kMostFrames) state.SkipWithError("the legal screen did not appear");
        benchmark::DoNotOptimize(Screen::Capture());
        state.counters["frames"] = frames;
    }
}
BENCHMARK(LaunchToLegalScreen)->Iterations(1)->UseRealTime()->Unit(benchmark::kMillisecond);

// With a late save, until the map has been drawn behind the loading screen, which then stays up for the rest of its
// `minimumLoadingTime`. The launch that made the save has left the tables and the list of pictures cached.
void LaunchToTheMap(benchmark::State& state) {
    LateGame game;
    game.Quit();
    for (auto _ : state) {
        game.Launch();
        while (!MapManager::exists()) Engine::Step();
        Engine::Step();
        Scenes::Find("LoadingScreen")->SetActive(false);
        benchmark::DoNotOptimize(Screen::Capture());
    }
}
BENCHMARK(LaunchToTheMap)->Iterations(1)->UseRealTime()->Unit(benchmark::kMillisecond);

}  // namespace
