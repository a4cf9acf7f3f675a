#pragma once

#include "guilds/model/GuildError.h"
#include "guilds/model/GuildRecords.h"
#include "standin/server/ServerWorld.h"

// Who does something, and when: a real player's request, or a simulated one's turn.
struct GuildActor {
    std::string playerId;
    DateTime now;
};

// A player's place in a guild, or in the queue of its applications.
struct GuildSeat {
    bool IsOfficer() const { return rank > MemberRankEnum::Member; }
    bool IsSimulated() const { return SimulatedPlayers::Owns(player_id); }
    DateTime since() const { return DateTime::FromUnixSeconds(at); }

    FIELDS(id, guild_id, player_id, rank, at)

    int64_t id = 0, guild_id = 0;
    std::string player_id;
    MemberRankEnum rank = MemberRankEnum::Member;
    int64_t at = 0;
};

inline ApiRefusal GuildRefusal(GuildError error) {
    return {400, static_cast<int>(error), EnumName(error)};
}

// The tables of guilds, members and applications, and the records that clients are shown of them. GuildRules changes
// them. Ids are numbers that are never used again; on the wire they are texts.
class GuildStore {
public:
    static constexpr int kApplicationDays = 3;

    explicit GuildStore(ServerWorld& world);

    // 0, which nothing has, for a text that is no id.
    static int64_t ParseId(std::string_view text);

    std::optional<GuildInfo> Find(int64_t guildId);
    // Refuses an unknown guild.
    GuildInfo Info(int64_t guildId);
    List<GuildInfo> AllGuilds();

    std::optional<GuildSeat> SeatOf(const std::string& playerId);
    // Refuses a player who is in no guild.
    GuildSeat RequireSeat(const std::string& playerId);
    // The longest serving first.
    List<GuildSeat> Members(int64_t guildId);
    List<GuildSeat> AllMembers();
    // The leader, unless a real player is an officer: deciding is then left to them.
    static const GuildSeat* SimulatedOfficerOf(const List<GuildSeat>& members);
    // The oldest first, with those that have expired but are not yet removed.
    List<GuildSeat> ApplicationsTo(int64_t guildId);
    List<GuildSeat> ApplicationsOf(const std::string& playerId);
    static DateTime ExpiryOf(const GuildSeat& application) { return application.since().AddDays(kApplicationDays); }

    // Only its members see a guild's applications.
    Guild Describe(int64_t guildId, const GuildActor& viewer);
    GuildMembershipState StateOf(const GuildActor& viewer);
    PlayerCard CardOf(const std::string& playerId, DateTime now);

private:
    List<GuildSeat> Seats(const char* statement, Database::Parameters parameters);
    PlayerInfo InfoOf(const std::string& playerId, DateTime now);
    PendingMember DescribeApplication(const GuildSeat& application, DateTime now);

    ServerWorld& world;
};
