#pragma once

#include <string>

#include "engine/codec/Records.h"
#include "engine/time/DateTime.h"
#include "online/transport/GvOnlineError.h"

struct DailyMissionRewardsModel {
    std::string mission_id;
    int number = 0;
    int stage = 0;
    std::string type;
    std::string tag1;
    std::string tag2;
    std::string tag3;
    std::string tag4;
    int value = 0;

    FIELDS(mission_id, number, stage, type, tag1, tag2, tag3, tag4, value)
};

// One instance of the server's schedule of daily missions: a master mission, open strictly between two times.
struct DailyMissionModel {
    int id = 0;
    std::string mission_id;
    std::string state;
    DateTime start_at;
    DateTime end_at;
    List<DailyMissionRewardsModel> rewards;

    FIELDS(id, mission_id, state, start_at, end_at, rewards)
};

struct GetDailyMissionsResult : GvOnlineResultCommon {
    List<DailyMissionModel> missions;

    FIELDS(missions)
};
