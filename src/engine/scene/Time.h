#pragma once

#include <cstdint>

// The time of the frame, in seconds. Scaled time follows the game's speed; unscaled (real) time does not.
// Dates and the wall clock are in engine/time.
class Time {
public:
    static float delta() { return state.delta; }
    static float unscaledDelta() { return state.unscaledDelta; }
    static double now() { return state.now; }
    static double unscaledNow() { return state.unscaledNow; }
    static int64_t frame() { return state.frame; }

    // A new scale holds from the next frame.
    static float scale() { return state.scale; }
    static void SetScale(float scale) { state.scale = scale > 0 ? scale : 0; }

    // The scaled time between two fixed steps.
    static float fixedDelta() { return state.fixedDelta; }
    static void SetFixedDelta(float seconds) { state.fixedDelta = seconds > kShortestStep ? seconds : kShortestStep; }

private:
    friend class Engine;

    static constexpr float kShortestStep = 0.0001f;

    struct State {
        float delta = 0, unscaledDelta = 0, scale = 1, fixedDelta = 0.02f;
        double now = 0, unscaledNow = 0;
        int64_t frame = 0;
    };
    static State state;
};
