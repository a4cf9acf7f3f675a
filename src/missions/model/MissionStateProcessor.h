#pragma once

#include <string>

#include "engine/base/Enum.h"

class HeroesManager;
class Mission;

// Records the end of a run, and tells events, goals and analytics of it.
class MissionStateProcessor {
public:
    // A cash-in, a completed mission, and a daily mission that ran out of time.
    NESTED_ENUM(MissionEndCondition, prestige, end, timer_expired);

    static void OnEndMission(MissionEndCondition condition, Mission& mission, HeroesManager* heroesManager);

    // The most stages cleared in one run.
    static inline int MaxStagesReachedStory = 0;
    static inline int MaxStagesReachedStory_HardMode = 0;
    // A mission id.
    static inline std::string lastCompletedMission;
};
