#pragma once

#include "standin/server/guilds/GuildRooms.h"

// Who may do what in a guild, the same for real and simulated players. A guild always has exactly one leader. Each
// change of its members writes the system message and the player's node with it; what is not allowed is refused.
class GuildRules {
public:
    GuildRules(Database& database, GuildStore& store, GuildRooms& rooms)
        : database(database), store(store), rooms(rooms) {}

    void Create(const GuildActor& founder, const GuildParameters& parameters);
    void Edit(const GuildActor& officer, const GuildParameters& parameters);
    // The guild's power requirement is the client's to check: what the server knows of a player's power lags behind.
    void Join(const GuildActor& player, int64_t guildId);
    void Leave(const GuildActor& member);
    void Accept(const GuildActor& officer, int64_t applicationId);
    void Reject(const GuildActor& officer, int64_t applicationId);
    // Giving the rank of Leader hands the guild over.
    void Promote(const GuildActor& officer, int64_t memberId, MemberRankEnum rank);
    void Demote(const GuildActor& officer, int64_t memberId, MemberRankEnum rank);
    void Kick(const GuildActor& officer, int64_t memberId);
    // Runs for whoever has just left, by their own will or not.
    std::function<void(const GuildSeat&, DateTime)> onUnseated;

    void RemoveExpiredApplications(int64_t guildId, DateTime now);
    // These two lay out a guild that is to have been there for long, and announce nothing.
    int64_t AddGuild(const GuildParameters& parameters);
    void AddMember(int64_t guildId, const GuildActor& player, MemberRankEnum rank);

private:
    void RequireValid(const GuildParameters& parameters, int64_t ownGuildId);
    void RequireNoGuild(const std::string& playerId);
    void RequireRoom(int64_t guildId);
    GuildSeat RequireOfficer(const GuildActor& actor);
    GuildSeat RequireSubordinate(const GuildSeat& officer, int64_t memberId);
    GuildSeat RequireApplication(const GuildActor& officer, int64_t applicationId);

    void Apply(const GuildActor& player, int64_t guildId);
    void Admit(int64_t guildId, const GuildActor& player, MemberRankEnum rank);
    void Unseat(const GuildSeat& seat, DateTime now);
    void SetRank(const GuildSeat& seat, MemberRankEnum rank, DateTime now);
    void Disband(int64_t guildId);
    void Announce(int64_t guildId, GvOnline::ChatMessage::Type type, const GuildActor& subject);

    Database& database;
    GuildStore& store;
    GuildRooms& rooms;
};
