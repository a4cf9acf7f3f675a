/*
 * Times the capture of a screen full of sprites. The pictures come from a small sheet held in the
 * code, so none of the game's art is needed. No engine step runs between captures, so each one
 * draws the same scene.
 */
#include <benchmark/benchmark.h>

#include "engine/base/Assets.h"
#include "engine/base/Random.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/render/renderers/SpriteRenderer.h"

namespace {

void AddPicture(const char* name, Vec2 size, Vec3 position, float angle) {
    SpriteRenderer& picture = *GameObject::Create(name)->AddComponent<SpriteRenderer>();
    picture.sprite = Sprite::Get(name);
    picture.size = size;
    picture.transform().SetPosition(position);
    picture.transform().SetEulerAngles({0, 0, angle});
}

// As much as a crowded battle: two screens of scenery and 60 puppets of 20 pieces. It includes reading the frame back.
void DrawBattleSizedFrame(benchmark::State& state) {
    Assets::Provide("art/benchmark.svg", R"(<sheet>
        <svg id="bench_scenery" width="540" height="960"><rect width="540" height="960" fill="#5b3b8c"/></svg>
        <svg id="bench_piece" width="100" height="100"><circle cx="50" cy="50" r="48" fill="#6cc24a"/></svg></sheet>)");
    Sprite::LoadFile("art/benchmark.svg");
    Camera& camera = *GameObject::Create("Camera")->AddComponent<Camera>();
    camera.orthographic = true;
    // Half the screen's height makes one unit as large as one pixel, so scenery of Screen::size()
    // fills the view.
    camera.orthographicSize = Screen::height() / 2.f;
    for (const float z : {200, 201}) AddPicture("bench_scenery", Screen::size(), {0, 0, z}, 0);
    RandomGenerator random;
    for (int piece = 0; piece < 60 * 20; ++piece) {
        // The 1200 pieces of 24 by 32 have an area of 921,600 in a circle of about 196,000, so
        // they lie nearly five deep.
        const Vec3 position(random.InsideUnitCircle() * 250.f, random.Range(10.f, 100.f));
        AddPicture("bench_piece", {24, 32}, position, random.Range(0.f, 360.f));
    }

    // Keeps the work of the first capture, and its draw calls, out of the figures.
    Screen::Capture();
    const int callsBefore = Batcher::drawCalls();
    for (auto _ : state) benchmark::DoNotOptimize(Screen::Capture());
    // The counter is divided by the iterations: 50 calls in 10 iterations show as 5.
    state.counters["drawCalls"] =
        benchmark::Counter(Batcher::drawCalls() - callsBefore, benchmark::Counter::kAvgIterations);
    Engine::Reset();
}
BENCHMARK(DrawBattleSizedFrame)->Unit(benchmark::kMillisecond)->UseRealTime();

}  // namespace
