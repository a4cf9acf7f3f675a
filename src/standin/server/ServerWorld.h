#pragma once

#include <filesystem>

#include "standin/server/AccountService.h"
#include "standin/server/CatchUp.h"
#include "standin/server/ContentService.h"
#include "standin/server/Database.h"
#include "standin/server/HostedAuthService.h"
#include "standin/server/NewsService.h"
#include "standin/server/RepeatedRequests.h"
#include "standin/server/ScheduleService.h"
#include "standin/server/ServerClock.h"
#include "standin/server/SimulatedPlayers.h"

// What the services of the server share. The service of a feature takes it in its constructor, where it migrates its
// tables and adds its paths. It is used by one request at a time, inside that request's transaction.
struct ServerWorld {
    explicit ServerWorld(const std::filesystem::path& databaseFile) : database(databaseFile) {}

    // A real player or a simulated one.
    std::optional<PlayerCard> FindPlayer(const std::string& id, DateTime now) {
        return SimulatedPlayers::Owns(id) ? simulated.Find(id, now) : accounts.Find(id);
    }

    Database database;
    ServerClock clock{database};
    ApiRoutes routes;
    AccountService accounts{database, routes};
    HostedAuthService hostedAuth{database, routes};
    ContentService content{routes};
    ScheduleService schedule{routes};
    NewsService news{database, routes};
    RepeatedRequests repeated{database};
    CatchUp catchUp{database};
    SimulatedPlayers simulated{database};
};
