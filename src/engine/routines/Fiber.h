#pragma once

#include <coroutine>
#include <cstdint>
#include <memory>

class Component;

enum class FiberKind : uint8_t { Routine, Task };

// One started routine or task, together with the coroutines that it is awaiting. The scheduler recycles fibers.
struct Fiber {
    enum class Wait : uint8_t { NextFrame, EndOfFrame, ScaledTime, RealTime, Condition };

    // Where it goes on, and when.
    std::coroutine_handle<> current;
    Wait wait = Wait::NextFrame;
    int64_t waitFrame = 0;
    double wakeTime = 0;
    bool (*condition)(void* awaiter) = nullptr;
    void* awaiter = nullptr;

    FiberKind kind = FiberKind::Routine;
    bool running = false;
    bool stopped = false;
    bool goesOnWhilePaused = false;
    uint32_t generation = 0;
    std::coroutine_handle<> root;
    std::exception_ptr* rootError = nullptr;
    Component* owner = nullptr;
    Fiber* nextOfOwner = nullptr;
    Fiber** linkOfOwner = nullptr;
};

// A started routine, which can be stopped or awaited. It is safe to keep after the routine has ended.
class RoutineHandle {
public:
    RoutineHandle() = default;
    RoutineHandle(std::nullptr_t) {}
    explicit RoutineHandle(Fiber& fiber) : fiber(&fiber), generation(fiber.generation) {}

    bool running() const { return fiber && fiber->generation == generation && !fiber->stopped; }
    explicit operator bool() const { return running(); }
    bool IsDone() const { return !running(); }
    // A routine that stops itself goes on to its next wait, and ends there.
    void Stop() const;
    // Engine::StepPaused resumes it, too. In between it may wait only for conditions that need no frames.
    void GoOnWhilePaused() const;

private:
    Fiber* fiber = nullptr;
    uint32_t generation = 0;
};
