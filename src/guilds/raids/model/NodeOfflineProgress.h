#pragma once

#include <optional>

#include "engine/base/Fields.h"

// A mission's idle progress, as the server is told it.
struct MissionProgressInfo {
    static MissionProgressInfo From(const auto& info) {
        return {info.levelReached, info.levelCount, info.waveCount, info.offlineTimeLeft, info.offlinePace};
    }

    FIELDS(level_reached, level_count, wave_count, offline_time_left, offline_pace)

    int level_reached = 0;
    int level_count = 0;
    int wave_count = 0;
    double offline_time_left = 0;
    float offline_pace = 0;
};

// Where a mission stands, and how far it can get by itself.
struct MissionOfflineProgress {
    FIELDS(last_progression_info, max_progression_info)

    MissionProgressInfo last_progression_info;
    MissionProgressInfo max_progression_info;
};

// In Unix seconds.
struct MineOfflineProgress {
    FIELDS(start_ts, end_ts)

    int64_t start_ts = 0;
    int64_t end_ts = 0;
};

// What lets the rest of the team follow a raid node while its player is away. Exactly one of the two is set.
struct NodeOfflineProgress {
    FIELDS(timestamp, mission_offline_info, mine_offline_info)

    int64_t timestamp = 0;
    std::optional<MissionOfflineProgress> mission_offline_info;
    std::optional<MineOfflineProgress> mine_offline_info;
};
