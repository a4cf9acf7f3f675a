#pragma once

#include <optional>
#include <string_view>

class RaidModel;

// What the screens need to know to offer a raid's start. The server has the last word.
namespace RaidStartRules {

// The hardest RaidDifficulty that the player's guild may start.
int UnlockedDifficulty();
// The key of the text that says why the player cannot start the raid. Nothing when they can.
std::optional<std::string_view> Obstacle(const RaidModel& raid);

}  // namespace RaidStartRules
