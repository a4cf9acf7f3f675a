#pragma once

#include "standin/server/raids/SimulatedRaiders.h"

// The raid paths. Every request, also one for a room or the inbox, first brings the guild's raid up to its time.
class RaidService {
public:
    RaidService(ServerWorld& world, RealtimeService& realtime, GuildService& guilds);

private:
    // These take a function of the member, the time and the request's record.
    template <class Request, class Function>
    ApiRoutes::Handler Serve(Function answer);
    // The function is given the running raid too, which is then saved.
    template <class Request, class Function>
    void AddChange(const char* path, Function change);
    // And this one the place that the request's token proves.
    template <class Request, class Function>
    void AddNodeChange(const char* path, Function change);

    void AddRaidPaths();
    void AddNodePaths();
    void AddBoardPaths();

    void CatchUpWith(const ApiRequest& request);
    std::optional<RaidState> Running(int64_t guildId);
    GetActiveGuildRaidsResponse Describe(const std::optional<RaidState>& raid) const;
    GetJoinedRaidsResonse DescribePlace(std::optional<RaidState> raid, const std::string& playerId) const;
    PlayerGraphState GraphStateOf(const RaidState& raid, RaidState::Place place) const;

    ServerWorld& world;
    GuildService& guilds;
    RaidStore store;
    RaidRules rules{world, guilds, store};
    SimulatedRaiders simulated;
};
