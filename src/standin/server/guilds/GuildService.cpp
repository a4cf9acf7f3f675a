/*
 * Connects the guild request paths to the rules, boards, contests and donations, and brings the
 * guilds up to date before an answer is worked out. A handler populates the world unless only the
 * membership is asked for, catches up with the time of the request, decodes the body, calls the
 * matching part and encodes what it returns. Simulated activity and ended contests are settled
 * here as requests come in, so the order within the catching up decides what the answer and the
 * prizes are based on.
 */
#include "standin/server/guilds/GuildService.h"

#include "guilds/model/GuildPaths.h"

namespace {

SerachGuildResponse FoundGuilds(List<GuildInfo> guilds) {
    SerachGuildResponse response;
    response.results = std::move(guilds);
    return response;
}

}  // namespace

GuildService::GuildService(ServerWorld& world, RealtimeService& realtime)
    : store(world), rooms(realtime, store), contests(world, store), world(world) {
    // Chat and inbox requests do not pass through Serve, so they catch up by these hooks.
    realtime.BeforeRequest(std::bind_front(&GuildService::CatchUpWith, this));
    world.news.BeforeInbox(std::bind_front(&GuildService::CatchUpWith, this));
    AddMembershipPaths();
    AddOfficerPaths();
    AddBoardPaths();
    AddDonationPaths();
}

void GuildService::CatchUpWith(const ApiRequest& request) {
    // Before anyone joins or leaves after the end.
    for (const ScheduleInstance& run : contests.TakeEnded(request.now)) {
        // Entrants are brought to the end of the run, not to the present, before the ranking is
        // made, so that what their simulated members do up to then is in place when prizes are
        // sent.
        for (const GuildSeat& entrant : contests.EntrantsOf(run)) simulated.Advance(entrant.guild_id, run.end_at);
        contests.SendPrizes(run, boards.Rank(ContestScores(run, request.now)));
    }
    // Done before the seat is read: should one of these guilds take the player in while it
    // advances, the next line already finds the new seat.
    for (const GuildSeat& application : store.ApplicationsOf(request.playerId))
        simulated.Advance(application.guild_id, request.now);
    if (const auto seat = store.SeatOf(request.playerId)) simulated.Advance(seat->guild_id, request.now);
    for (const auto& follow : followers) follow(request);
}

template <class Request, class Function>
ApiRoutes::Handler GuildService::Serve(Function answer) {
    // The function is copied into the handler, which outlives this call. All steps use the
    // request's own time, so they agree on what has ended or expired.
    return [this, answer](const ApiRequest& request) {
        // Every game asks for its membership, long before its player can see a guild.
        if (request.path != GuildPaths::kCurrent) simulated.Populate(request.now);
        CatchUpWith(request);
        return ToValue(answer(GuildActor{request.playerId, request.now}, FromValue<Request>(request.body)));
    };
}

template <class Request, class Function>
void GuildService::AddQuery(const char* method, const char* path, Function answer) {
    world.routes.Add(method, path, Serve<Request>(answer));
}

// For paths that write. Once wraps the whole handler, the catching up included, while queries are
// registered without it.
template <class Request, class Function>
void GuildService::AddChange(const char* path, Function change) {
    world.routes.Add("POST", path, world.repeated.Once(Serve<Request>(change)));
}

// The id in member_id is a seat's for kicks and changes of rank, but an application's for
// accepting and rejecting.
template <class Request, class Function>
void GuildService::AddOfficerAction(const char* path, Function action) {
    AddChange<Request>(path, [this, action](const GuildActor& officer, const Request& request) {
        action(officer, GuildStore::ParseId(request.member_id), request);
        // The officer still has a seat here: none of these actions can remove it, and handing the
        // guild over leaves them a Coleader.
        return store.Describe(store.RequireSeat(officer.playerId).guild_id, officer);
    });
}

void GuildService::AddMembershipPaths() {
    AddQuery<GetCurrentGuildStateRequest>("GET", GuildPaths::kCurrent,
                                          [this](auto player, auto) { return store.StateOf(player); });
    AddQuery<GetGuildRequest>("POST", GuildPaths::kFull, [this](auto player, auto request) {
        return store.Describe(GuildStore::ParseId(request.guild_id), player);
    });
    AddChange<GuildParameters>(GuildPaths::kCreate, [this](auto player, auto parameters) {
        rules.Create(player, parameters);
        // Create returns no id, so it is read from the founder's new seat. This has to come after
        // Create, which makes that seat.
        simulated.Begin(store.RequireSeat(player.playerId).guild_id, player.now);
        return store.StateOf(player);
    });
    AddChange<GuildParameters>(GuildPaths::kUpdate, [this](auto player, auto parameters) {
        rules.Edit(player, parameters);
        return store.StateOf(player);
    });
    AddChange<JoinGuildRequest>(GuildPaths::kJoin, [this](auto player, auto request) {
        const int64_t guildId = GuildStore::ParseId(request.guild_id);
        // Catching up covers only the player's own guild and those applied to. The guild to be
        // joined is advanced here, so that room and permission are judged as of now.
        simulated.Advance(guildId, player.now);
        rules.Join(player, guildId);
        return store.StateOf(player);
    });
    AddChange<LeaveGuildRequest>(GuildPaths::kLeave, [this](auto player, auto) {
        // The state is read after leaving, so the answer shows the player without the guild.
        rules.Leave(player);
        return store.StateOf(player);
    });
}

void GuildService::AddOfficerPaths() {
    AddOfficerAction<AcceptMemberRequest>(GuildPaths::kAccept,
                                          [this](auto officer, int64_t id, auto) { rules.Accept(officer, id); });
    AddOfficerAction<RejectMemberRequest>(GuildPaths::kReject,
                                          [this](auto officer, int64_t id, auto) { rules.Reject(officer, id); });
    AddOfficerAction<KickMemberRequest>(GuildPaths::kKick,
                                        [this](auto officer, int64_t id, auto) { rules.Kick(officer, id); });
    AddOfficerAction<PromoteMemberRequest>(GuildPaths::kPromote, [this](auto officer, int64_t id, auto request) {
        rules.Promote(officer, id, request.level);
    });
    AddOfficerAction<DemoteMemberRequest>(GuildPaths::kDemote, [this](auto officer, int64_t id, auto request) {
        rules.Demote(officer, id, request.level);
    });
}

void GuildService::AddBoardPaths() {
    AddQuery<SearchGuildRequest>("POST", GuildPaths::kSearch,
                                 [this](auto, auto request) { return FoundGuilds(boards.Search(request.query)); });
    AddQuery<RecommandedGuildRequest>("POST", GuildPaths::kRecommended, [this](auto player, auto request) {
        return FoundGuilds(boards.Recommend(player, request.locale));
    });
    AddQuery<GetGlobalGuildLeaderboardsRequest>("GET", GuildPaths::kGlobalBoard,
                                                [this](auto player, auto) { return boards.TopByPower(player, ""); });
    AddQuery<GetLocalGuildLeaderboardsRequest>("POST", GuildPaths::kLocalBoard, [this](auto player, auto request) {
        return boards.TopByPower(player, request.language);
    });
    AddQuery<GetPagedLeaderboardRequest>("POST", GuildPaths::kGlobalPage, [this](auto player, auto request) {
        return boards.PageByPower(player, "", request.cursor);
    });
    AddQuery<GetLocalLeaderboardPageRequest>("POST", GuildPaths::kLocalPage, [this](auto player, auto request) {
        return boards.PageByPower(player, request.language, request.cursor);
    });
    // Takes a run by its id, where the path below takes the one that is current at the time of the
    // request. Both share ContestPage.
    AddQuery<GetContestLeaderboard>("POST", GuildPaths::kContestPage, [this](auto player, auto request) {
        return ContestPage(contests.Run(request.contest_instance_id, player.now), player, request.cursor);
    });
    AddQuery<GetPagedLeaderboardRequest>("POST", GuildPaths::kCurrentContestPage, [this](auto player, auto request) {
        return ContestPage(contests.CurrentRun(player.now), player, request.cursor);
    });
}

void GuildService::AddDonationPaths() {
    AddQuery<Donations::GetDonationStateRequest>("GET", GuildPaths::kDonations,
                                                 [this](auto member, auto) { return donations.StateOf(member); });
    AddChange<Donations::DonateRequest>(GuildPaths::kDonate, [this](auto member, auto request) {
        // The full state is worked out again after the change, so the answer already includes the
        // donation.
        donations.Donate(member, request);
        return donations.StateOf(member);
    });
    AddChange<Donations::ClaimRewardRequest>(GuildPaths::kClaim, [this](auto member, auto request) {
        donations.Claim(member, request);
        return donations.StateOf(member);
    });
}

// Recorded scores plus a part for what simulated activity has not yet been played out. Donation
// contests take that part from the donors, and all other types from raids.
GuildBoards::Scores GuildService::ContestScores(const ScheduleInstance& run, DateTime now) {
    GuildBoards::Scores scores = contests.ScoresOf(run);
    if (contests.TypeOf(run) == ContestType::Donation) {
        // Stops at the earlier of now and the end: for a run from day 1 to day 8, a request on day
        // 3 counts to day 3 and one on day 10 to day 8.
        donors.AddUnplayed(scores, run.start_at, std::min(now, run.end_at));
    } else {
        contests.AddUnplayedRaids(scores, run, std::min(now, run.end_at));
    }
    return scores;
}

ContestLeaderboardPage GuildService::ContestPage(const ScheduleInstance& run, const GuildActor& viewer,
                                                 std::string_view cursor) {
    GuildBoards::Scores scores = ContestScores(run, viewer.now);
    // A player finds their guild on the board before it has scored.
    if (const auto seat = store.SeatOf(viewer.playerId)) scores.Add(seat->guild_id, 0);
    ContestLeaderboardPage page;
    // PageOf returns the plain guild page. Assigning through the cast fills that part of the
    // contest page and leaves the contest itself to be set next. Rank gets no language, so guilds
    // of all languages compete on one board.
    static_cast<GuildLeaderboardPage&>(page) = boards.PageOf(boards.Rank(scores), viewer, cursor);
    page.contest = {static_cast<int>(run.id), run.item_id};
    return page;
}
