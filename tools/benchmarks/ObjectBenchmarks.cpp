/*
 * Times an engine step with 10,000 objects that either move in their update or host a routine that
 * resumes on the next frame.
 */
#include "Allocations.h"
#include "engine/scene/Component.h"

namespace {

constexpr int kCrowd = 10'000;

class Drifter : public Component {
    void OnUpdate() override { transform().Translate({Time::delta(), 0, 0}); }
};

// Never ends by itself. All the routines add to the same counter, which must outlive them, so the
// caller resets the engine before its local variable goes.
Routine CountFrames(int* frames) {
    while (true) {
        ++*frames;
        co_await NextFrame();
    }
}

void MovingObjects(benchmark::State& state) {
    for (int i = 0; i < kCrowd; ++i) GameObject::Create("Drifter")->AddComponent<Drifter>();
    MeasureWarm(state, [] { Engine::Step(); });
    Engine::Reset();
}
BENCHMARK(MovingObjects)->Unit(benchmark::kMillisecond);

void ResumedRoutines(benchmark::State& state) {
    int frames = 0;
    for (int i = 0; i < kCrowd; ++i) GameObject::Create("Host")->transform().StartRoutine(CountFrames(&frames));
    MeasureWarm(state, [] { Engine::Step(); });
    Engine::Reset();
}
BENCHMARK(ResumedRoutines)->Unit(benchmark::kMillisecond);

}  // namespace
