#pragma once

#include "engine/time/DateTime.h"
#include "guilds/raids/model/NodeOfflineProgress.h"
#include "guilds/raids/model/RaidContentRecords.h"

// What the game and its server say to each other about raids.

namespace RaidPaths {

inline constexpr char kActive[] = "/v2/guilds/raids/active";
inline constexpr char kStart[] = "/v2/guilds/raids/start";
inline constexpr char kEnd[] = "/v2/guilds/raids/end";
inline constexpr char kCurrent[] = "/v2/guilds/raids/current";
inline constexpr char kJoin[] = "/v2/guilds/raids/battlegroup/join";
inline constexpr char kNodeCalls[] = "/v2/guilds/raids/battlegroup/node/";
inline constexpr char kStartNode[] = "/v2/guilds/raids/battlegroup/node/start";
inline constexpr char kOfflineProgress[] = "/v2/guilds/raids/battlegroup/node/progress/offline";
inline constexpr char kCompleteWithDetails[] = "/v2/guilds/raids/battlegroup/node/complete-with-details";
inline constexpr char kBail[] = "/v2/guilds/raids/battlegroup/node/bail";
inline constexpr char kLeaderboard[] = "/v2/guilds/raids/leaderboard";
inline constexpr char kHistorical[] = "/v2/guilds/raids/leaderboard/historical";
// The game sends nothing to these three, and the stand-in does not serve them.
inline constexpr char kReset[] = "/v2/guilds/raids/reset";
inline constexpr char kProgress[] = "/v2/guilds/raids/battlegroup/node/progress";
inline constexpr char kComplete[] = "/v2/guilds/raids/battlegroup/node/complete";

// The children of a battlegroup's room.
inline constexpr char kNodes[] = "nodes", kPlayers[] = "players", kNodeProgress[] = "progress", kStartNodes[] = "start";

}  // namespace RaidPaths

// How a raid call ended. From 5003 to 5112 the numbers are the server's. Each is also a reason of the blocking popup.
ENUM(RaidError, UnkownError = 0, NoResult = 1, GuildManagerNotInitialized = 5, TaskExitedIncorrectly = 10,
     MaximumRetryAttemptsReached = 15, AlreadyRunning = 20, GuildNotFound = 5003, ActionNotAllowedOnGuild = 5005,
     PlayerNotPartOfGuild = 5009, LeaderboardNotAvailable = 5011, InactiveGuild = 5012, PlayerAlreadyInRaid = 5100,
     NodeNotReachable = 5101, PlayerAlreadyInANode = 5102, RaidNodePrievouslyCompleted = 5104, RaidNodeOccupied = 5105,
     PlayerNotInThisNode = 5106, RaidAlreadyStarted = 5107, RaidNotAvailable = 5108, DatabaseLockFailToAquire = 5109,
     InvalidBattlegroupToken = 5110, BattlegroupIsFull = 5111, JoinRaidCooldown = 5112, NotSaved = 8001,
     NoError = 9000);

using GetActiveGuildRaidsRequest = GvOnlineRequestCommon;
using GetJoinedRaidsRequest = GvOnlineRequestCommon;
using HistoricalLeaderboardRequest = GvOnlineRequestCommon;
using EmptyResponse = GvOnlineResultCommon;

struct StartRaidRequest {
    FIELDS(raid_grid_id)

    std::string raid_grid_id;
};

struct AbandonRaidRequest {
    FIELDS(raid_id)

    std::string raid_id;
};

using GetRaidLeaderboardRequest = AbandonRaidRequest;

struct JoinBattleGroupRequest {
    FIELDS(battlegroup_id, force_join)

    std::string battlegroup_id;
    bool force_join = false;
};

struct StartNodeRequest {
    FIELDS(token, node_index, progress)

    std::string token;
    int node_index = 0;
    NodeOfflineProgress progress;
};

struct OfflineProgressNodeRequest {
    FIELDS(token, progress)

    std::string token;
    NodeOfflineProgress progress;
};

struct CompleteNodeRequest {
    FIELDS(token, progress)

    std::string token;
    // A mission's stages, or a supply run's minutes.
    int progress = 0;
};

using ProgressNodeRequest = CompleteNodeRequest;

struct BailNodeRequest {
    FIELDS(token)

    std::string token;
};

struct GuildRaidBattlegroup {
    FIELDS(id, player_ids)

    std::string id;
    List<std::string> player_ids;
};

// A raid that the guild has started.
struct GuildRaid {
    NESTED_ENUM(State, Innactive, Active, Ended);

    FIELDS(id, started_at, ends_at, state, raid_grid_id, players_per_battlegroup, battlegroups, reward_template_id,
           reward_cash, reward_cash_intervals)

    std::string id;
    DateTime started_at, ends_at;
    State state = State::Innactive;
    std::string raid_grid_id;
    int players_per_battlegroup = 0;
    List<GuildRaidBattlegroup> battlegroups;
    std::string reward_template_id;
    int reward_cash = 0;
    List<RewardCashInterval> reward_cash_intervals;
};

struct GetActiveGuildRaidsResponse : GvOnlineResultCommon {
    FIELDS(raids)

    // A reply without the list says nothing; an empty one says that every raid is over.
    std::optional<List<GuildRaid>> raids;
};

// A member's position on the graph.
struct PlayerGraphState : GvOnlineResultCommon {
    FIELDS(completed_path, reachable_nodes, active_in_node, location)

    List<int> completed_path, reachable_nodes;
    bool active_in_node = false;
    int location = -1;
};

struct JoinedBattlegroup {
    FIELDS(raid_id, raid_grid_id, battlegroup_id, battlegroup_token, graph_state)

    std::string raid_id, raid_grid_id, battlegroup_id, battlegroup_token;
    PlayerGraphState graph_state;
};

struct GetJoinedRaidsResonse : GvOnlineResultCommon {
    FIELDS(raids)

    std::optional<List<JoinedBattlegroup>> raids;
};

struct PlayerGraphStateWithDetails : GvOnlineResultCommon {
    FIELDS(graph_state, started_at, completed_at, minutes_per_stage)

    std::optional<PlayerGraphState> graph_state;
    DateTime started_at, completed_at;
    int minutes_per_stage = 0;
};

struct RaidLeaderboardEntry {
    FIELDS(player_id, rank, score)

    std::string player_id;
    int rank = 0;
    int64_t score = 0;
};

struct HistoricalLeaderboardResult : GvOnlineResultCommon {
    FIELDS(recent, all_time)

    // The last seven days, and all of them.
    List<RaidLeaderboardEntry> recent, all_time;
};

struct RaidLeaderboard : HistoricalLeaderboardResult {
    DERIVED_FIELDS(HistoricalLeaderboardResult, entries)

    // This raid's standings.
    List<RaidLeaderboardEntry> entries;
};

// A node, as its battlegroup's room has it.
struct NodeState {
    NESTED_ENUM(TypeEnum, Undefined, Barrier, Mission);
    NESTED_ENUM(StateEnum, Free, InProgress, Completed);

    FIELDS(index, node_type, state, completed_at, completed_by, progress, last_progress_at, started_at)

    int index = 0;
    TypeEnum node_type = TypeEnum::Undefined;
    StateEnum state = StateEnum::Free;
    DateTime completed_at;
    // A player id.
    std::string completed_by;
    int progress = 0;
    DateTime last_progress_at, started_at;
};

// The latest report from a node, as the room has it.
struct OfflineProgressDatabaseNode {
    FIELDS(mission, barrier, timestamp)

    std::optional<MissionOfflineProgress> mission;
    std::optional<MineOfflineProgress> barrier;
    int64_t timestamp = 0;
};
