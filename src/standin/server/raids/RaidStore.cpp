#include "standin/server/raids/RaidStore.h"

#include "engine/base/Strings.h"
#include "engine/codec/Records.h"
#include "engine/text/Format.h"

RaidStore::RaidStore(ServerWorld& world, RealtimeService& realtime, GuildStore& guilds)
    : world(world), realtime(realtime), guilds(guilds) {
    for (const auto& grid : FromValue<List<RaidGrid>>(world.content.Records(ContentKeysEnum::Raids)))
        layouts.Add(grid.id, RaidLayout(grid));
    for (const auto& record : FromValue<List<RaidRewards>>(world.content.Records(ContentKeysEnum::RaidRewards)))
        prizes.Add(record.id, record.rewards);
    world.database.Migrate("raids", {R"(
        CREATE TABLE raids (number INTEGER PRIMARY KEY AUTOINCREMENT, id TEXT NOT NULL UNIQUE, guild_id INTEGER NOT NULL,
                            grid_id TEXT NOT NULL, running_until INTEGER, state TEXT NOT NULL);
        CREATE INDEX raids_by_guild ON raids (guild_id);
        CREATE TABLE raid_scores (guild_id INTEGER NOT NULL, raid_id TEXT NOT NULL, player_id TEXT NOT NULL,
                                  score INTEGER NOT NULL, at INTEGER NOT NULL);
        CREATE INDEX raid_scores_by_guild ON raid_scores (guild_id, at);
        CREATE INDEX raid_scores_by_raid ON raid_scores (raid_id))",
                                     "CREATE TABLE raid_leavers (player_id TEXT PRIMARY KEY, until INTEGER NOT NULL)"});
    realtime.AddRule("raids", {.open = std::bind_front(&RaidStore::OpenRoom, this)});
}

List<const RaidLayout*> RaidStore::Scheduled(DateTime time) const {
    List<const RaidLayout*> scheduled;
    for (const ScheduleInstance& run : world.schedule.ActiveRuns(ScheduleType::RaidGrid, time)) {
        if (const RaidLayout* layout = FindLayout(run.item_id)) scheduled.push_back(layout);
    }
    return scheduled;
}

std::optional<RaidState> RaidStore::Latest(int64_t guildId) {
    const Value row =
        world.database.First("SELECT grid_id, state FROM raids WHERE guild_id = ? ORDER BY number DESC", {guildId});
    if (row.IsNull() || !FindLayout(row["grid_id"].AsString())) return std::nullopt;
    return FromJson<RaidState>(row["state"].AsString());
}

std::optional<DateTime> RaidStore::RunningUntil(int64_t guildId) {
    const Value row = world.database.First(
        "SELECT grid_id, running_until FROM raids WHERE guild_id = ? ORDER BY number DESC", {guildId});
    if (row["running_until"].IsNull() || !FindLayout(row["grid_id"].AsString())) return std::nullopt;
    return DateTime::FromUnixSeconds(row["running_until"].AsLong());
}

bool RaidStore::Knows(int64_t guildId, const std::string& raidId) {
    return !world.database.First("SELECT 1 FROM raids WHERE guild_id = ? AND id = ?", {guildId, raidId}).IsNull();
}

// A save may outlive this database, so the time is a part of it.
std::string RaidStore::NewRaidId(int64_t guildId, DateTime now) {
    const Value last = world.database.First("SELECT MAX(number) AS number FROM raids");
    return fmt::format("{}-{}-{}", guildId, now.ToUnixSeconds(), last.Get("number", int64_t{0}) + 1);
}

void RaidStore::Save(const RaidState& raid) {
    world.database.Run(
        "INSERT INTO raids (id, guild_id, grid_id, running_until, state) VALUES (?1, ?2, ?3, ?4, ?5) "
        "ON CONFLICT (id) DO UPDATE SET running_until = ?4, state = ?5",
        {raid.id, raid.guildId, raid.gridId, raid.ended ? Value() : Value(raid.endsAt.ToUnixSeconds()), ToJson(raid)});
    for (const RaidTeam& team : raid.teams) Publish(raid, team);
    DropOldRaids(raid.guildId);
}

// Listeners hear of a new value, but not of a removal.
void RaidStore::WithdrawFromRoom(const RaidState& raid, const RaidTeam& team, const std::string& playerId) {
    realtime.Set(RoomOf(raid, team, RaidPaths::kPlayers), playerId, Value());
}

void RaidStore::HoldBack(const std::string& playerId, DateTime until) {
    world.database.Run("INSERT OR REPLACE INTO raid_leavers VALUES (?, ?)", {playerId, until.ToUnixSeconds()});
}

bool RaidStore::IsHeldBack(const GuildActor& player) {
    // The wait makes up for heroes whose rest was cut short. Simulated players have none.
    if (SimulatedPlayers::Owns(player.playerId)) return false;
    return !world.database
                .First("SELECT 1 FROM raid_leavers WHERE player_id = ? AND until > ?",
                       {player.playerId, player.now.ToUnixSeconds()})
                .IsNull();
}

std::string RaidStore::RoomOf(const RaidState& raid, const RaidTeam& team, std::string_view child) {
    return fmt::format("{}//{}", Format(Realtime::raidNodePath, raid.guildId, team.id), child);
}

std::optional<std::string> RaidStore::OpenRoom(const ApiRequest& request, const RealtimeService::Path& path) {
    const auto seat = guilds.SeatOf(request.playerId);
    if (!seat || path.count() < 2 || path[1] != std::to_string(seat->guild_id)) return std::nullopt;
    return Strings::Join(path, "//");
}

void RaidStore::Publish(const RaidState& raid, const RaidTeam& team) {
    // Each change makes every member's screen redraw its graph.
    const auto publish = [&](const char* child, std::string_view key, const Value& value) {
        const std::string node = RoomOf(raid, team, child);
        if (Json::Write(realtime.Get(node, key)) != Json::Write(value)) realtime.Set(node, key, value);
    };
    const RaidLayout& layout = LayoutOf(raid);
    publish(RaidPaths::kStartNodes, "nodes", ToValue(team.Reachable(layout, RaidLayout::kNowhere)));
    for (const NodeState& node : team.nodes) publish(RaidPaths::kNodes, std::to_string(node.index), ToValue(node));
    for (const auto& [index, progress] : team.progress) publish(RaidPaths::kNodeProgress, index, ToValue(progress));
    for (const Raider& raider : team.members)
        publish(RaidPaths::kPlayers, raider.playerId, ToValue(team.GraphStateOf(layout, raider)));
}

void RaidStore::DropOldRaids(int64_t guildId) {
    for (const Value& row : world.database.Run(
             "DELETE FROM raids WHERE number IN "
             "(SELECT number FROM raids WHERE guild_id = ? ORDER BY number DESC LIMIT -1 OFFSET 2) RETURNING state",
             {guildId})) {
        const auto raid = FromJson<RaidState>(row["state"].AsString());
        for (const RaidTeam& team : raid.teams) {
            using namespace RaidPaths;
            for (const char* child : {kStartNodes, kNodes, kNodeProgress, kPlayers})
                realtime.Remove(RoomOf(raid, team, child));
        }
    }
}

void RaidStore::AddScore(const RaidState& raid, const GuildActor& scorer, int score) {
    world.database.Run("INSERT INTO raid_scores VALUES (?, ?, ?, ?, ?)",
                       {raid.guildId, raid.id, scorer.playerId, score, scorer.now.ToUnixSeconds()});
}

RaidStore::Board RaidStore::Standings(const std::string& raidId) {
    return Ranked(
        "SELECT player_id, SUM(score) AS score FROM raid_scores JOIN guild_members USING (guild_id, player_id) "
        "WHERE raid_id = ? GROUP BY player_id ORDER BY 2 DESC, MAX(raid_scores.at), player_id",
        {raidId});
}

HistoricalLeaderboardResult RaidStore::History(int64_t guildId, DateTime now) {
    constexpr int kRecentDays = 7;
    constexpr char kSince[] =
        "SELECT player_id, SUM(score) AS score FROM raid_scores JOIN guild_members USING (guild_id, player_id) "
        "WHERE guild_id = ? AND raid_scores.at > ? GROUP BY player_id ORDER BY 2 DESC, player_id";
    HistoricalLeaderboardResult history;
    history.recent = Ranked(kSince, {guildId, now.AddDays(-kRecentDays).ToUnixSeconds()});
    history.all_time = Ranked(kSince, {guildId, 0});
    return history;
}

RaidStore::Board RaidStore::Ranked(const char* statement, Database::Parameters parameters) {
    auto board = FromValue<Board>(Value::Array(world.database.Run(statement, parameters)));
    for (int i = 0; i < board.count(); ++i) board[i].rank = i + 1;
    return board;
}
