#include "standin/server/raids/RaidService.h"

#include "standin/server/guilds/GuildService.h"

RaidService::RaidService(ServerWorld& world, RealtimeService& realtime, GuildService& guilds)
    : world(world), guilds(guilds), store(world, realtime, guilds.store), simulated(world, guilds.store, store, rules) {
    guilds.AfterCatchUp(std::bind_front(&RaidService::CatchUpWith, this));
    guilds.AfterLeaving([this](const GuildSeat& seat, DateTime now) {
        std::optional<RaidState> raid = Running(seat.guild_id);
        if (!raid) return;
        rules.GiveUpSeat(*raid, {seat.player_id, now});
        store.Save(*raid);
    });
    AddRaidPaths();
    AddNodePaths();
    AddBoardPaths();
}

void RaidService::CatchUpWith(const ApiRequest& request) {
    if (const auto seat = guilds.store.SeatOf(request.playerId)) simulated.Advance(seat->guild_id, request.now);
}

template <class Request, class Function>
ApiRoutes::Handler RaidService::Serve(Function answer) {
    return [this, answer](const ApiRequest& request) {
        guilds.CatchUpWith(request);
        const GuildSeat member = guilds.store.RequireSeat(request.playerId);
        return ToValue(answer(member, request.now, FromValue<Request>(request.body)));
    };
}

template <class Request, class Function>
void RaidService::AddChange(const char* path, Function change) {
    const auto changeAndSave = [this, change](const GuildSeat& member, DateTime now, const Request& request) {
        std::optional<RaidState> raid = Running(member.guild_id);
        if (!raid) throw RaidRefusal(RaidError::RaidNotAvailable);
        const auto answer = change(*raid, GuildActor{member.player_id, now}, request);
        store.Save(*raid);
        return answer;
    };
    world.routes.Add("POST", path, world.repeated.Once(Serve<Request>(changeAndSave)));
}

template <class Request, class Function>
void RaidService::AddNodeChange(const char* path, Function change) {
    AddChange<Request>(path, [change](RaidState& raid, const GuildActor& player, const Request& request) {
        const RaidState::Place place = raid.PlaceOf(player.playerId);
        if (!place.raider || place.raider->token != request.token)
            throw RaidRefusal(RaidError::InvalidBattlegroupToken);
        return change(raid, place, player.now, request);
    });
}

void RaidService::AddRaidPaths() {
    world.routes.Add("GET", RaidPaths::kActive, Serve<GetActiveGuildRaidsRequest>([this](auto member, auto, auto) {
                         return Describe(Running(member.guild_id));
                     }));
    world.routes.Add("GET", RaidPaths::kCurrent, Serve<GetJoinedRaidsRequest>([this](auto member, auto, auto) {
                         return DescribePlace(Running(member.guild_id), member.player_id);
                     }));
    const auto start = [this](const GuildSeat& member, DateTime now, const StartRaidRequest& request) {
        const RaidState raid = rules.Start({member.player_id, now}, request.raid_grid_id);
        store.Save(raid);
        return Describe(raid);
    };
    world.routes.Add("POST", RaidPaths::kStart, world.repeated.Once(Serve<StartRaidRequest>(start)));
    AddChange<AbandonRaidRequest>(RaidPaths::kEnd, [this](RaidState& raid, auto officer, auto request) {
        if (request.raid_id != raid.id) throw RaidRefusal(RaidError::RaidNotAvailable);
        rules.Abandon(raid, officer);
        return Describe(std::nullopt);
    });
    AddChange<JoinBattleGroupRequest>(RaidPaths::kJoin, [this](RaidState& raid, auto player, auto request) {
        rules.Join(raid, player, request.battlegroup_id);
        return DescribePlace(raid, player.playerId);
    });
}

void RaidService::AddNodePaths() {
    AddNodeChange<StartNodeRequest>(RaidPaths::kStartNode, [this](auto& raid, auto place, auto now, auto request) {
        rules.StartNode(raid, place, request.node_index, request.progress, now);
        return GraphStateOf(raid, place);
    });
    AddNodeChange<OfflineProgressNodeRequest>(RaidPaths::kOfflineProgress,
                                              [](auto&, auto place, auto now, auto request) {
                                                  RaidRules::Report(place, request.progress, now);
                                                  return EmptyResponse();
                                              });
    AddNodeChange<CompleteNodeRequest>(RaidPaths::kCompleteWithDetails,
                                       [this](auto& raid, auto place, auto now, auto request) {
                                           return rules.Complete(raid, place, request.progress, now);
                                       });
    AddNodeChange<BailNodeRequest>(RaidPaths::kBail, [this](auto& raid, auto place, auto, auto) {
        RaidRules::Bail(place);
        return GraphStateOf(raid, place);
    });
}

void RaidService::AddBoardPaths() {
    const auto board = [this](const GuildSeat& member, DateTime now, const GetRaidLeaderboardRequest& request) {
        if (!store.Knows(member.guild_id, request.raid_id)) throw RaidRefusal(RaidError::LeaderboardNotAvailable);
        RaidLeaderboard boards;
        static_cast<HistoricalLeaderboardResult&>(boards) = store.History(member.guild_id, now);
        boards.entries = store.Standings(request.raid_id);
        return boards;
    };
    world.routes.Add("POST", RaidPaths::kLeaderboard, Serve<GetRaidLeaderboardRequest>(board));
    world.routes.Add("POST", RaidPaths::kHistorical,
                     Serve<HistoricalLeaderboardRequest>(
                         [this](auto member, auto now, auto) { return store.History(member.guild_id, now); }));
}

std::optional<RaidState> RaidService::Running(int64_t guildId) {
    return store.RunningUntil(guildId) ? store.Latest(guildId) : std::nullopt;
}

GetActiveGuildRaidsResponse RaidService::Describe(const std::optional<RaidState>& raid) const {
    GetActiveGuildRaidsResponse response;
    response.raids.emplace();
    if (!raid) return response;
    const RaidGrid& grid = store.LayoutOf(*raid).grid;
    List<GuildRaidBattlegroup> teams;
    for (const RaidTeam& team : raid->teams) {
        teams.push_back({team.id});
        for (const Raider& raider : team.members) teams.back().player_ids.push_back(raider.playerId);
    }
    response.raids->push_back({raid->id, raid->startedAt, raid->endsAt, GuildRaid::State::Active, grid.id,
                               grid.players_per_battlegroup, teams, grid.reward_template_id, grid.reward_cash,
                               grid.reward_cash_intervals});
    return response;
}

GetJoinedRaidsResonse RaidService::DescribePlace(std::optional<RaidState> raid, const std::string& playerId) const {
    GetJoinedRaidsResonse response;
    response.raids.emplace();
    const RaidState::Place place = raid ? raid->PlaceOf(playerId) : RaidState::Place();
    if (place.raider)
        response.raids->push_back(
            {raid->id, raid->gridId, place.team->id, place.raider->token, GraphStateOf(*raid, place)});
    return response;
}

PlayerGraphState RaidService::GraphStateOf(const RaidState& raid, RaidState::Place place) const {
    return place.team->GraphStateOf(store.LayoutOf(raid), *place.raider);
}
