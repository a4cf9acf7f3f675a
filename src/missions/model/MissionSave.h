#pragma once

#include <string>

#include "core/numbers/GVNumber.h"
#include "engine/base/List.h"
#include "engine/time/DateTime.h"

struct MissionModel;

// The player's progress on one mission.
struct MissionSave {
    void OnMissionDataLoaded(const MissionModel& model);

    // The stage, from 1.
    int currentLevel = 0;
    // Since the player last left the mission.
    int wavesProgressedOffline = 0;
    int maxLevelReached = 0;
    // Counted over the run, and within the stage; both from 1.
    int currentWave = 0;
    int currentWaveForLevel = 0;
    int levelUpsPerformed = 0;
    int partyDeadCount = 0;
    int prestigeCount = 0;
    int attemptCount = 0;
    // Offline progress has been applied up to here.
    DateTime closedAt;
    DateTime finishedAt;
    // When the player left.
    DateTime offlineTimeStarted;
    bool started = false;
    bool finished = false;
    // After a wipe, the squad repeats the wave before until the player asks for the fight again.
    bool hasALoopingWave = false;
    bool rewardsClaimed = false;
    // Taken off the time of each offline wave.
    float offlineAccelerationSeconds = 0;
    DateTime startTime;
    DateTime eventStartTime;
    // That of the daily mission, tower or raid in which the run began.
    DateTime eventEndTime;
    // The length, stage and pay of the last run that was cashed in; the seconds are summed over all ended runs.
    int64_t history_Ticks = 0;
    int64_t history_TotalSeconds = 0;
    int hystory_Stage = 0;
    int64_t hystory_Nuggets = 0;
    GVNumber GoldSpent;
    int AbilityUseCount = 0;
    List<std::string> heroesInMission;
    bool locked = true;
};
