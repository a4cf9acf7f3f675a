/*
 * Keeps guilds, their members and the applications to them in SQL tables, and builds from the rows
 * the records that clients are shown. Guild rows are read through a view that counts the members
 * at each query, so that no stored count can go stale. Member and application rows share one shape
 * and one reader, and the descriptions of a guild or of a player's state are put together from
 * those reads. Beyond creating the tables, the code here only selects: an application that has
 * expired is left out by comparing it with the viewer's time, not deleted.
 */
#include "standin/server/guilds/GuildStore.h"

#include "engine/base/Strings.h"
#include "engine/codec/Records.h"

namespace {

// The columns are copied after the JSON is parsed, so they win over anything the JSON holds under
// the same fields. The row must come from counted_guilds, as the guilds table itself has no
// members column.
GuildInfo GuildOfRow(const Value& row) {
    auto info = FromJson<GuildInfo>(row["parameters"].AsString());
    info.id = row["id"].ToString();
    info.unlocked_raid_difficulty = row["raid_difficulty"].AsInt();
    info.members_count = row["members"].AsInt();
    return info;
}

}  // namespace

GuildStore::GuildStore(ServerWorld& world) : world(world) {
    // The unique player_id lets a player sit in one guild at most. Applications are unique only as
    // a pair, so a player may wait at several guilds, but just once at each.
    world.database.Migrate("guilds", {R"(
        CREATE TABLE guilds (id INTEGER PRIMARY KEY AUTOINCREMENT, name_key TEXT NOT NULL UNIQUE,
                             parameters TEXT NOT NULL, raid_difficulty INTEGER NOT NULL DEFAULT 0);
        CREATE TABLE guild_members (id INTEGER PRIMARY KEY AUTOINCREMENT, guild_id INTEGER NOT NULL,
                                    player_id TEXT NOT NULL UNIQUE, rank INTEGER NOT NULL, at INTEGER NOT NULL);
        CREATE INDEX members_by_guild ON guild_members (guild_id);
        CREATE TABLE guild_applications (id INTEGER PRIMARY KEY AUTOINCREMENT, guild_id INTEGER NOT NULL,
                                         player_id TEXT NOT NULL, at INTEGER NOT NULL, UNIQUE (guild_id, player_id));
        CREATE VIEW counted_guilds AS
            SELECT *, (SELECT COUNT(*) FROM guild_members WHERE guild_id = guilds.id) AS members FROM guilds)"});
}

// "42" gives 42 and "abc" gives 0, which matches no row because AUTOINCREMENT starts at 1.
int64_t GuildStore::ParseId(std::string_view text) {
    return Strings::TryParse<int64_t>(text).value_or(0);
}

std::optional<GuildInfo> GuildStore::Find(int64_t guildId) {
    const Value row = world.database.First("SELECT * FROM counted_guilds WHERE id = ?", {guildId});
    return row.IsNull() ? std::nullopt : std::optional(GuildOfRow(row));
}

GuildInfo GuildStore::Info(int64_t guildId) {
    if (auto info = Find(guildId)) return *info;
    throw GuildRefusal(GuildError::GuildNotFound);
}

List<GuildInfo> GuildStore::AllGuilds() {
    List<GuildInfo> guilds;
    for (const Value& row : world.database.Run("SELECT * FROM counted_guilds ORDER BY id"))
        guilds.push_back(GuildOfRow(row));
    return guilds;
}

// Serves both tables, since each has id, guild_id, player_id and at. Applications have no rank
// column, so their rank does not come from the database.
List<GuildSeat> GuildStore::Seats(const char* statement, Database::Parameters parameters) {
    return FromValue<List<GuildSeat>>(Value::Array(world.database.Run(statement, parameters)));
}

std::optional<GuildSeat> GuildStore::SeatOf(const std::string& playerId) {
    const List<GuildSeat> seats = Seats("SELECT * FROM guild_members WHERE player_id = ?", {playerId});
    return seats.empty() ? std::nullopt : std::optional(seats.front());
}

GuildSeat GuildStore::RequireSeat(const std::string& playerId) {
    if (auto seat = SeatOf(playerId)) return *seat;
    throw GuildRefusal(GuildError::PlayerNotPartOfGuild);
}

List<GuildSeat> GuildStore::Members(int64_t guildId) {
    // The id settles the order of those who joined in the same second.
    return Seats("SELECT * FROM guild_members WHERE guild_id = ? ORDER BY at, id", {guildId});
}

const GuildSeat* GuildStore::SimulatedOfficerOf(const List<GuildSeat>& members) {
    const auto isRealOfficer = [](const GuildSeat& seat) { return seat.IsOfficer() && !seat.IsSimulated(); };
    if (members.empty() || std::ranges::any_of(members, isRealOfficer)) return nullptr;
    // The first of several equal ranks wins, which in the order of Members is the longest serving.
    // The pointer leads into the caller's list and must not outlive it.
    return &*std::ranges::max_element(members, {}, &GuildSeat::rank);
}

List<GuildSeat> GuildStore::AllMembers() {
    return Seats("SELECT * FROM guild_members ORDER BY id", {});
}

List<GuildSeat> GuildStore::ApplicationsTo(int64_t guildId) {
    return Seats("SELECT * FROM guild_applications WHERE guild_id = ? ORDER BY at, id", {guildId});
}

List<GuildSeat> GuildStore::ApplicationsOf(const std::string& playerId) {
    return Seats("SELECT * FROM guild_applications WHERE player_id = ? ORDER BY at, id", {playerId});
}

Guild GuildStore::Describe(int64_t guildId, const GuildActor& viewer) {
    Guild guild;
    guild.info = Info(guildId);
    bool viewerIsMember = false;
    // This loop must finish before the applications are read, because it finds out whether the
    // viewer may see them.
    for (const GuildSeat& seat : Members(guildId)) {
        guild.members.push_back(
            {std::to_string(seat.id), seat.player_id, InfoOf(seat.player_id, viewer.now), seat.rank, seat.since()});
        viewerIsMember |= seat.player_id == viewer.playerId;
    }
    for (const GuildSeat& application : ApplicationsTo(guildId)) {
        // An application made at noon on the 1st shows until just before noon on the 4th; at noon
        // itself it has expired.
        if (viewerIsMember && ExpiryOf(application) > viewer.now)
            guild.requests.push_back(DescribeApplication(application, viewer.now));
    }
    return guild;
}

GuildMembershipState GuildStore::StateOf(const GuildActor& viewer) {
    GuildMembershipState state;
    // A seat decides the state alone: applications that the player still has elsewhere are not
    // reported.
    if (const auto seat = SeatOf(viewer.playerId)) {
        state.state = GuildMembershipStateEnum::Active;
        state.active = std::make_shared<Guild>(Describe(seat->guild_id, viewer));
        return state;
    }
    for (const GuildSeat& application : ApplicationsOf(viewer.playerId)) {
        if (ExpiryOf(application) > viewer.now)
            state.pending.push_back({DescribeApplication(application, viewer.now), Info(application.guild_id)});
    }
    state.state = state.pending.empty() ? GuildMembershipStateEnum::Empty : GuildMembershipStateEnum::Pending;
    return state;
}

PlayerCard GuildStore::CardOf(const std::string& playerId, DateTime now) {
    // A player who cannot be found gets a card with nothing but the id, so one missing player does
    // not keep a whole guild from being described.
    return world.FindPlayer(playerId, now).value_or(PlayerCard{.id = playerId});
}

PlayerInfo GuildStore::InfoOf(const std::string& playerId, DateTime now) {
    const PlayerCard card = CardOf(playerId, now);
    return {.nickname = card.name, .avatar = card.avatar, .last_active = card.lastActive, .power = card.power};
}

PendingMember GuildStore::DescribeApplication(const GuildSeat& application, DateTime now) {
    return {std::to_string(application.id), application.player_id, InfoOf(application.player_id, now),
            EnumName(application.rank),     application.since(),   ExpiryOf(application)};
}
