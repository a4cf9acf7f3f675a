#pragma once

#include <string>

#include "engine/time/DateTime.h"

// The item ids of the three kinds.
namespace PowerupType {
inline constexpr std::string_view Speed = "Item_015_PW1";
inline constexpr std::string_view AbilityCooldown = "Item_016_PW2";
inline constexpr std::string_view Gold = "Item_017_PW3";
}  // namespace PowerupType

// A timed boost of one mission. It runs by the corrected clock, so also while the game is closed.
class Powerup {
public:
    TimeSpan GetTimeLeft() const;
    bool IsExpired() const { return GetTimeLeft() < TimeSpan(); }
    // 1 at activation, 0 at expiry.
    float GetNormalizedProgress() const;
    // Makes the battle take note that it has begun or ended.
    void RefreshBattle() const;

    std::string powerupType;
    DateTime startTime;
    TimeSpan duration;
    float value = 0;
    // As the battle was last told.
    bool hasEnded = false;
};
