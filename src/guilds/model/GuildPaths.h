#pragma once

// The guild paths of the game's server.
namespace GuildPaths {

inline constexpr char kCurrent[] = "/v2/guilds/current";
inline constexpr char kCreate[] = "/v2/guilds/create";
inline constexpr char kUpdate[] = "/v2/guilds/update";
inline constexpr char kFull[] = "/v2/guilds/full";
inline constexpr char kJoin[] = "/v2/guilds/join";
inline constexpr char kLeave[] = "/v2/guilds/leave";
inline constexpr char kReject[] = "/v2/guilds/members/reject";
inline constexpr char kAccept[] = "/v2/guilds/members/accept";
inline constexpr char kPromote[] = "/v2/guilds/members/promote";
inline constexpr char kDemote[] = "/v2/guilds/members/demote";
inline constexpr char kKick[] = "/v2/guilds/members/kick";
inline constexpr char kSearch[] = "/v2/guilds/search/query";
inline constexpr char kRecommended[] = "/v2/guilds/search/recommended";
inline constexpr char kGlobalBoard[] = "/v2/guilds/leaderboard/global";
inline constexpr char kLocalBoard[] = "/v2/guilds/leaderboard/local";
inline constexpr char kGlobalPage[] = "/v2/guilds/leaderboard/global/paged";
inline constexpr char kLocalPage[] = "/v2/guilds/leaderboard/local/paged";
inline constexpr char kContestPage[] = "/v2/guilds/contest/leaderboard";
inline constexpr char kCurrentContestPage[] = "/v2/guilds/contest/current/leaderboard";
inline constexpr char kDonations[] = "/v2/guilds/donations/current";
inline constexpr char kClaim[] = "/v2/guilds/donations/claim";
inline constexpr char kDonate[] = "/v2/guilds/donations/donate";

}  // namespace GuildPaths
