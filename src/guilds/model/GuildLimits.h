#pragma once

// What the server allows, and so what the screens let a player type. Lengths are in characters.
namespace GuildLimits {

inline constexpr int kMembers = 24;
inline constexpr int kShortestName = 3;
inline constexpr int kLongestName = 24;
inline constexpr int kLongestDescription = 200;
inline constexpr int kLongestChatMessage = 300;

}  // namespace GuildLimits
