#pragma once

#include <string>

#include "engine/time/DateTime.h"

// A player as others see them on a list or a board.
struct PlayerCard {
    std::string id;
    std::string name = "Survivor";
    // A hero's id.
    std::string avatar = "H_018_Billings";
    // Like en_US.
    std::string language = "en_US";
    // Of the whole collection. A real player's is as old as their last upload of the profile.
    int64_t power = 0;
    // Only claimed, and perhaps by several players: good for showing who wrote something, never for granting access.
    std::string hostedId;
    DateTime lastActive = DateTime::UnixEpoch();
    bool simulated = false;
};
