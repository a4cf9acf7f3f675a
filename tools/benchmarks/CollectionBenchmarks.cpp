#include <benchmark/benchmark.h>

#include <optional>

#include "LateGame.h"
#include "engine/render/Screen.h"
#include "heroes/screens/collections/HeroesMenu.h"
#include "heroes/screens/collections/WeaponsMenu.h"
#include "heroes/screens/picker/HeroSelectionScreen.h"
#include "missions/model/MissionId.h"

namespace {

constexpr int kCollectionSize = 500;

WeaponsMenu& FillTheArmoury() {
    const List<std::string> designs = WeaponsManager::instance()->weaponDictionary.Keys();
    for (int owned = InventoryManager::weaponsData().count(); owned < kCollectionSize; ++owned)
        InventoryManager::instance()->CreateNewWeapon(designs[owned % designs.count()], true);
    Engine::Step();
    return *WeaponsMenu::instance();
}

// From the tap to the pixels, with every picture and letter still to be rasterised: run it alone for a cold figure.
void OpenAndDrawAFullCollection(benchmark::State& state) {
    const LateGame game;
    WeaponsMenu& menu = FillTheArmoury();
    Screen::Capture();
    for (auto _ : state) {
        menu.ShowContent();
        Engine::Step();
        benchmark::DoNotOptimize(Screen::Capture());
    }
}
BENCHMARK(OpenAndDrawAFullCollection)->Iterations(1)->UseRealTime()->Unit(benchmark::kMillisecond);

// The same up to the last draw call, waits for the workers included. The hidden window is one pixel large, which
// leaves out the filling that a graphics card would do. Run this one alone too.
void OpenAndSubmitAFullCollection(benchmark::State& state) {
    const LateGame game;
    WeaponsMenu& menu = FillTheArmoury();
    Screen::Refresh();
    for (auto _ : state) {
        menu.ShowContent();
        Engine::Step();
        Screen::Refresh();
    }
}
BENCHMARK(OpenAndSubmitAFullCollection)->Iterations(1)->UseRealTime()->Unit(benchmark::kMillisecond);

// What any later frame of it takes to draw and read back, to set against the one above.
void DrawAFullCollection(benchmark::State& state) {
    const LateGame game;
    FillTheArmoury().ShowContent();
    Engine::Step();
    Screen::Capture();
    for (auto _ : state) benchmark::DoNotOptimize(Screen::Capture());
}
BENCHMARK(DrawAFullCollection)->UseRealTime()->Unit(benchmark::kMillisecond);

// The tap and its frame, without drawing. The first time, the cards have to be made and every power worked out.
void OpenAFullCollectionFirst(benchmark::State& state) {
    std::optional<LateGame> game;
    for (auto _ : state) {
        state.PauseTiming();
        game.emplace();
        WeaponsMenu& menu = FillTheArmoury();
        for (const auto& [id, weapon] : InventoryManager::weaponsData()) weapon->power.Invalidate();
        state.ResumeTiming();
        menu.ShowContent();
        Engine::Step();
    }
    state.counters["items"] = WeaponsMenu::instance()->numberOfCells();
}
BENCHMARK(OpenAFullCollectionFirst)->Iterations(5)->Unit(benchmark::kMillisecond);

void OpenAFullCollectionAgain(benchmark::State& state) {
    const LateGame game;
    WeaponsMenu& menu = FillTheArmoury();
    for (auto _ : state) {
        menu.HideContent();
        menu.ShowContent();
        Engine::Step();
    }
}
BENCHMARK(OpenAFullCollectionAgain)->Unit(benchmark::kMillisecond);

// A frame of a fling that passes the whole list in two seconds. `cells` counts every card that was ever made.
void ScrollAFullCollection(benchmark::State& state) {
    constexpr int kFramesPerPass = 120;
    const LateGame game;
    WeaponsMenu& menu = FillTheArmoury();
    menu.ShowContent();
    ScrollView& list = *menu.GetComponentInChildren<PooledGrid>()->GetComponent<ScrollView>();
    for (auto _ : state) {
        list.SetVerticalPosition(1 - static_cast<float>(Time::frame() % kFramesPerPass) / kFramesPerPass);
        Engine::Step();
    }
    state.counters["cells"] = list.content()->gameObject().childCount();
}
BENCHMARK(ScrollAFullCollection)->Unit(benchmark::kMillisecond);

// The tap and its frame, without drawing, when the player owns every hero.
void OpenTheHeroes(benchmark::State& state) {
    const LateGame game;
    for (auto _ : state) {
        HeroesMenu::instance()->ShowContent();
        Engine::Step();
        HeroesMenu::instance()->HideContent();
    }
}
BENCHMARK(OpenTheHeroes)->Unit(benchmark::kMillisecond);

void OpenThePicker(benchmark::State& state) {
    const LateGame game;
    for (auto _ : state) {
        HeroSelectionScreen::instance()->ShowContent(MissionId::Burlington);
        Engine::Step();
        state.PauseTiming();
        HeroSelectionScreen::instance()->HideContent();
        Engine::Step();
        state.ResumeTiming();
    }
}
BENCHMARK(OpenThePicker)->Iterations(10)->Unit(benchmark::kMillisecond);

}  // namespace
