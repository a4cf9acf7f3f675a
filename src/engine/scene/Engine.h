#pragma once

#include "engine/scene/Time.h"

// The places in a frame where a system can run, in order. In full, a frame is: finished background work and scene
// loads, Input, start hooks, the fixed steps (hooks, then Physics), update hooks, routines, Animation, late hooks,
// Late, Layout, Draw, end-of-frame routines, destruction.
enum class FramePhase { Input, Physics, Animation, Late, Layout, Draw, Count };

// The frame loop. Whoever owns the window, or a test, calls it.
class Engine {
public:
    static constexpr float kFrameSeconds = 1.0f / 60;

    // Runs one frame. The Draw phase runs only when asked for, and must not change the game.
    static void Step(float realSeconds = kFrameSeconds, bool draw = false);
    // Runs frames of kFrameSeconds.
    static void RunFrames(int count);
    static void RunFor(double realSeconds);
    // In place of frames while the game is paused, and once it has quit: only for finished background work and the
    // routines that go on then.
    static void StepPaused();
    // Runs one phase outside a frame, such as Layout and Draw for a screenshot.
    static void RunPhase(FramePhase phase);

    // Calls the focus and pause hooks when the state changes.
    static void SetPaused(bool paused);
    static void SetFocused(bool focused);
    static bool paused();

    // Asks the owner of the loop to end it, and to call Quit.
    static void RequestQuit();
    static bool quitRequested();
    // Calls the quit hooks.
    static void Quit();

    // Destroys every object, routine and loaded template, and takes every system back to its start.
    static void Reset();

    static bool AddSystem(FramePhase phase, int order, const char* name, void (*run)());
    static bool AddResetHandler(void (*reset)());
};

#define GRAVEWILD_JOIN_(a, b) a##b
#define GRAVEWILD_JOIN(a, b) GRAVEWILD_JOIN_(a, b)
// Evaluates an expression before main.
#define GRAVEWILD_AT_LOAD(...) \
    [[maybe_unused]] static const bool GRAVEWILD_JOIN(registered, __COUNTER__) = (__VA_ARGS__);

// Runs a function in every frame: FRAME_SYSTEM(Animation, 10, StepTweens). Lower orders run first.
#define FRAME_SYSTEM(phase, order, function) \
    GRAVEWILD_AT_LOAD(Engine::AddSystem(FramePhase::phase, order, #function, function))
// Runs a function in Engine::Reset, after all objects are gone.
#define ON_ENGINE_RESET(function) GRAVEWILD_AT_LOAD(Engine::AddResetHandler(function))
