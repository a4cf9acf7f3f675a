#pragma once

#include "standin/server/guilds/SimulatedGuilds.h"

// The guild paths. Every request, also one for a room or the inbox, first brings the player's guild up to its time.
class GuildService {
public:
    GuildService(ServerWorld& world, RealtimeService& realtime);

    // Pays the contests that have ended, and plays the guilds that the player is in or has applied to.
    void CatchUpWith(const ApiRequest& request);
    // The function runs at the end of each such catching up.
    void AfterCatchUp(std::function<void(const ApiRequest&)> catchUp) { followers.push_back(std::move(catchUp)); }
    // And this one for every member who has left or was kicked.
    void AfterLeaving(std::function<void(const GuildSeat&, DateTime)> settle) { rules.onUnseated = std::move(settle); }

    // What other services of a guild build on.
    GuildStore store;
    GuildRooms rooms;
    ContestRules contests;

private:
    // These take a function of the actor and the request's record. A change is made once, however often it is sent.
    template <class Request, class Function>
    ApiRoutes::Handler Serve(Function answer);
    template <class Request, class Function>
    void AddQuery(const char* method, const char* path, Function answer);
    template <class Request, class Function>
    void AddChange(const char* path, Function change);
    template <class Request, class Function>
    void AddOfficerAction(const char* path, Function action);

    void AddMembershipPaths();
    void AddOfficerPaths();
    void AddBoardPaths();
    void AddDonationPaths();

    GuildBoards::Scores ContestScores(const ScheduleInstance& run, DateTime now);
    ContestLeaderboardPage ContestPage(const ScheduleInstance& run, const GuildActor& viewer, std::string_view cursor);

    ServerWorld& world;
    List<std::function<void(const ApiRequest&)>> followers;
    GuildRules rules{world.database, store, rooms};
    GuildBoards boards{store};
    DonationRules donations{world, store, rooms, contests};
    SimulatedDonors donors{world.database, store, donations};
    SimulatedGuilds simulated{world, store, rules, rooms, donors};
};
