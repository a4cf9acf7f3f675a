#pragma once

#include "standin/server/guilds/GuildStore.h"
#include "standin/server/raids/RaidState.h"
#include "standin/server/realtime/RealtimeService.h"

// The raids' content, the tables of raids and scores, and the battlegroups' rooms, which follow every saved raid.
// A guild keeps its last two raids and all of its scores.
class RaidStore {
public:
    using Board = List<RaidLeaderboardEntry>;

    RaidStore(ServerWorld& world, RealtimeService& realtime, GuildStore& guilds);

    // Null for a grid that the content lacks.
    const RaidLayout* FindLayout(std::string_view gridId) const { return layouts.Find(gridId); }
    const RaidLayout& LayoutOf(const RaidState& raid) const { return layouts.At(raid.gridId); }
    List<const RaidLayout*> Scheduled(DateTime time) const;
    // None when the grid's template is missing.
    List<RaidReward> PrizesOf(const RaidGrid& grid) const { return prizes.ValueOr(grid.reward_template_id); }

    // The guild's newest raid, running or not. One whose grid has been withdrawn counts as none.
    std::optional<RaidState> Latest(int64_t guildId);
    // Tells when the running raid ends, without reading it.
    std::optional<DateTime> RunningUntil(int64_t guildId);
    bool Knows(int64_t guildId, const std::string& raidId);
    static std::string SubjectOf(int64_t guildId) { return fmt::format("raid/{}", guildId); }
    // Never given before.
    std::string NewRaidId(int64_t guildId, DateTime now);
    void Save(const RaidState& raid);
    // For a player who is no longer in the team. Saving does not do it.
    void WithdrawFromRoom(const RaidState& raid, const RaidTeam& team, const std::string& playerId);

    // From joining any raid.
    void HoldBack(const std::string& playerId, DateTime until);
    bool IsHeldBack(const GuildActor& player);

    void AddScore(const RaidState& raid, const GuildActor& scorer, int score);
    // These have the guild's present members only.
    Board Standings(const std::string& raidId);
    HistoricalLeaderboardResult History(int64_t guildId, DateTime now);

private:
    static std::string RoomOf(const RaidState& raid, const RaidTeam& team, std::string_view child);
    std::optional<std::string> OpenRoom(const ApiRequest& request, const RealtimeService::Path& path);
    void Publish(const RaidState& raid, const RaidTeam& team);
    void DropOldRaids(int64_t guildId);
    Board Ranked(const char* statement, Database::Parameters parameters);

    ServerWorld& world;
    RealtimeService& realtime;
    GuildStore& guilds;
    // By id.
    OrderedMap<std::string, RaidLayout> layouts;
    OrderedMap<std::string, List<RaidReward>> prizes;
};
