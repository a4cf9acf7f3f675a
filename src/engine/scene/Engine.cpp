/*
 * Drives the frame: it advances the clock, then runs loads, systems, hooks and routines in a fixed
 * order. Systems and reset handlers are kept in tables that registration fills; RunPhase goes
 * through the systems of one phase, and Reset calls the handlers after scenes and routines have
 * been cleared. Pause and focus are flags whose changes are broadcast to components. Step does not
 * look at them, so the owner of the loop has to choose between Step and StepPaused.
 */
#include "engine/scene/Engine.h"

#include <atomic>

#include "engine/base/Errors.h"
#include "engine/routines/Scheduler.h"
#include "engine/routines/Workers.h"
#include "engine/scene/Lifecycle.h"
#include "engine/scene/Scenes.h"

namespace {

// After a stall the game slows down instead of leaping ahead.
constexpr float kLongestFrame = 1.0f / 3;

struct FrameSystem {
    int order;
    std::string_view name;
    void (*run)();
};

// The table is a local static because registrations run before main, in no fixed order between
// source files.
List<FrameSystem>& SystemsOf(FramePhase phase) {
    static std::array<List<FrameSystem>, static_cast<size_t>(FramePhase::Count)> systems;
    return systems[static_cast<size_t>(phase)];
}

List<void (*)()>& ResetHandlers() {
    static List<void (*)()> handlers;
    return handlers;
}

float fixedTimeOwed = 0;
bool enginePaused = false;
bool engineFocused = true;
std::atomic<bool> quitWanted = false;

void RunFixedSteps() {
    // Time that does not fill a whole step is carried over: with a fixed delta of 0.02, a frame of
    // 0.05 runs two steps and leaves 0.01 for the next frame.
    for (fixedTimeOwed += Time::delta(); fixedTimeOwed >= Time::fixedDelta();) {
        fixedTimeOwed -= Time::fixedDelta();
        Lifecycle::RunFrameHook(FrameHook::FixedUpdate);
        Engine::RunPhase(FramePhase::Physics);
    }
}

}  // namespace

Time::State Time::state;

void Engine::Step(float realSeconds, bool draw) {
    Time::State& time = Time::state;
    time.unscaledDelta = realSeconds;
    // The cap applies before the scale and only to game time: at scale 1, a stall of 2 seconds
    // gives a delta of 1/3 and an unscaled delta of 2.
    time.delta = std::min(realSeconds, kLongestFrame) * time.scale;
    time.unscaledNow += time.unscaledDelta;
    time.now += time.delta;
    ++time.frame;

    Workers::RunMainThreadJobs();
    Scenes::AdvanceLoads();
    RunPhase(FramePhase::Input);
    Lifecycle::RunStartHooks();
    RunFixedSteps();
    Lifecycle::RunFrameHook(FrameHook::Update);
    Scheduler::ResumeForFrame();
    // Repeated so that components made by update hooks or routines have started before the late
    // hooks.
    Lifecycle::RunStartHooks();
    RunPhase(FramePhase::Animation);
    Lifecycle::RunFrameHook(FrameHook::LateUpdate);
    Lifecycle::RunStartHooks();
    RunPhase(FramePhase::Late);
    RunPhase(FramePhase::Layout);
    if (draw) RunPhase(FramePhase::Draw);
    Scheduler::ResumeForEndOfFrame();
    Lifecycle::FinishFrame();
}

void Engine::StepPaused() {
    Workers::RunMainThreadJobs();
    Scheduler::ResumeWhilePaused();
}

void Engine::RunFrames(int count) {
    for (int i = 0; i < count; ++i) Step();
}

void Engine::RunFor(double realSeconds) {
    RunFrames(Math::RoundToInt(realSeconds / kFrameSeconds));
}

void Engine::RunPhase(FramePhase phase) {
    for (const FrameSystem& system : SystemsOf(phase)) Errors::Guard(system.name, system.run);
}

void Engine::SetPaused(bool paused) {
    if (paused == enginePaused) return;
    enginePaused = paused;
    // Focus goes before the pause hooks and comes back after the resume hooks, so a focused
    // component is never told of a pause.
    if (paused) SetFocused(false);
    Lifecycle::Broadcast([=](Component& component) { component.OnPause(paused); });
    if (!paused) SetFocused(true);
}

void Engine::SetFocused(bool focused) {
    // The flag is changed before the broadcast, so a hook that sets the same state again causes no
    // second round.
    if (std::exchange(engineFocused, focused) == focused) return;
    Lifecycle::Broadcast([=](Component& component) { component.OnFocus(focused); });
}

bool Engine::paused() {
    return enginePaused;
}

void Engine::RequestQuit() {
    quitWanted = true;
}

bool Engine::quitRequested() {
    return quitWanted;
}

void Engine::Quit() {
    Lifecycle::Broadcast([](Component& component) { component.OnQuit(); });
}

void Engine::Reset() {
    Scenes::UnloadEverything();
    Scheduler::StopEverything();
    for (const auto reset : ResetHandlers()) reset();
    Lifecycle::FinishFrame();
    // Cleared last, so reset handlers still see the old time.
    Time::state = {};
    fixedTimeOwed = 0;
    enginePaused = false;
    engineFocused = true;
    quitWanted = false;
}

bool Engine::AddSystem(FramePhase phase, int order, const char* name, void (*run)()) {
    SystemsOf(phase).push_back({order, name, run});
    SystemsOf(phase).Sort([](const FrameSystem& a, const FrameSystem& b) {
        // Equal orders are settled by name, which keeps the sequence independent of the order of
        // registration.
        return std::tie(a.order, a.name) < std::tie(b.order, b.name);
    });
    return true;
}

bool Engine::AddResetHandler(void (*reset)()) {
    ResetHandlers().push_back(reset);
    return true;
}
