#pragma once

#include "engine/routines/Task.h"

// Resumes routines and tasks in the order in which they were started. For the engine's own use.
class Scheduler {
public:
    static RoutineHandle Start(Routine routine, Component* owner, FiberKind kind);
    static void Stop(Fiber& fiber);
    static void StopRoutinesOf(Component& owner);
    static bool RunsAnyOf(const Component& owner);
    static void StopAllOf(Component& owner);
    static void StopOwnerless();
    static void StopEverything();

    static void ResumeForFrame();
    static void ResumeForEndOfFrame();
    static void ResumeWhilePaused();

private:
    static void Resume(Fiber& fiber);
    static bool IsDue(Fiber& fiber);
};
