#pragma once

#include "engine/time/DateTime.h"
#include "online/transport/GvOnlineError.h"

struct GetTimeResult : GvOnlineResultCommon {
    FIELDS(time)

    DateTime time;
};

struct UpdateFirebaseIdRequest : GvOnlineRequestCommon {
    FIELDS(firebase_id)

    std::string firebase_id;
};

// How far the player has come, as the server is told with the profile and on joining a tournament.
struct PlayerStanding : GvOnlineRequestCommon {
    // Reads it from the game as it is now.
    void Measure();

    FIELDS(sugarloafs, tokens, nuggets, verified_purchases_count, failed_purchases_count, missions_completed,
           last_completed_mission, hero_power, weapon_power, trinket_power, os_version, client_version)

    int64_t sugarloafs = 0, tokens = 0, nuggets = 0;
    int verified_purchases_count = 0, failed_purchases_count = 0;
    int missions_completed = 0;
    std::string last_completed_mission;
    int64_t hero_power = 0, weapon_power = 0, trinket_power = 0;
    std::string os_version, client_version;
};

struct UploadProfileRequest : PlayerStanding {
    DERIVED_FIELDS(PlayerStanding, firebase_id, name, avatar, clock_sync_issue_counter, player_power, ltv_value,
                   language)

    std::string firebase_id, name, avatar;
    int clock_sync_issue_counter = 0;
    int64_t player_power = 0;
    float ltv_value = 0;
    std::string language;
};
