#include "standin/server/GameServer.h"

#include "engine/codec/Json.h"
#include "engine/time/Clock.h"
#include "standin/http/HttpListener.h"
#include "standin/server/HostedStorageService.h"
#include "standin/server/Pages.h"
#include "standin/server/PictureService.h"
#include "standin/server/ServerWorld.h"
#include "standin/server/guilds/GuildService.h"
#include "standin/server/licensor/CollectorService.h"
#include "standin/server/licensor/ConsentService.h"
#include "standin/server/raids/RaidService.h"
#include "standin/server/tournament/TournamentService.h"

namespace {

constexpr size_t kLargeBodyBytes = 64 << 10;

RawReply RefuseShape() {
    return ApiRefusal(400, ApiRefusal::kBadRequest, "the request is not of the expected shape").Reply();
}

}  // namespace

// The services that only some feature needs. Each may take those above it.
struct GameServer::Features {
    ServerWorld& world;
    std::filesystem::path databaseFile;

    HostedStorageService hostedStorage{world.database, world.routes, world.hostedAuth, databaseFile.string() + ".key"};
    CollectorService collector{world};
    ConsentService consent{world};
    TournamentService tournament{world};
    PictureService pictures{world.routes};
    RealtimeService realtime{world};
    GuildService guilds{world, realtime};
    RaidService raids{world, realtime, guilds};
};

GameServer::GameServer(const std::filesystem::path& databaseFile, int port)
    : world(std::make_unique<ServerWorld>(databaseFile)), port(port) {
    world->database.Transaction([&] { features.reset(new Features{*world, databaseFile}); });
    world->routes.Add("GET", "/v2/utility/time", [](const ApiRequest& request) {
        return Value::Map({{"time", ToText(request.now)}});
    });
    AddPages(world->routes);
    SetDown(false);
}

GameServer::~GameServer() = default;

std::string GameServer::url() const {
    return fmt::format("http://{}:{}", HttpListener::kAddress, port);
}

void GameServer::SetDown(bool down) {
    if (down) return listener.reset();
    if (listener) return;
    listener = std::make_unique<HttpListener>(port, std::bind_front(&GameServer::Answer, this));
    port = listener->port();
}

void GameServer::SetClockOffset(TimeSpan offset) {
    const std::lock_guard lock(mutex);
    clockOffset = offset;
}

void GameServer::MakeClockMovable() {
    const std::lock_guard lock(mutex);
    world->database.Migrate("clock",
                            {"CREATE TABLE clock (ahead_ticks INTEGER NOT NULL); INSERT INTO clock VALUES (0)"});
    clockOffset = TimeSpan(world->database.First("SELECT ahead_ticks FROM clock")["ahead_ticks"].AsLong());
    world->routes.Add("POST", "/clock/advance", std::bind_front(&GameServer::AdvanceClock, this),
                      ApiRoutes::Access::Anyone);
}

Value GameServer::AdvanceClock(const ApiRequest& request) {
    constexpr double kMostSecondsAhead = 50 * 365 * 24 * 3600.0;
    const double seconds = request.body.At("seconds").AsDouble();
    if (seconds < 0 || clockOffset.totalSeconds() + seconds > kMostSecondsAhead)
        throw ApiRefusal(400, ApiRefusal::kBadRequest, "the clock moves only forwards, and at most 50 years in all");
    const TimeSpan moved = clockOffset + TimeSpan::FromSeconds(seconds);
    world->database.Run("UPDATE clock SET ahead_ticks = ?", {moved.ticks()});
    clockOffset = moved;
    return Value::Map({{"time", ToText(request.now.AddSeconds(seconds))}});
}

void GameServer::Intercept(Interceptor newInterceptor) {
    const std::lock_guard lock(mutex);
    interceptor = std::move(newInterceptor);
}

void GameServer::Tamper(Tamperer newTamperer) {
    const std::lock_guard lock(mutex);
    tamperer = std::move(newTamperer);
}

void GameServer::WithWorld(const std::function<void(ServerWorld&, DateTime)>& work) {
    const std::lock_guard lock(mutex);
    world->database.Transaction([&] { work(*world, Now()); });
}

DateTime GameServer::Now() {
    return world->clock.Read(Clock::UtcNow() + clockOffset);
}

RawReply GameServer::Answer(ApiRequest request, const std::string& body) {
    // It takes many times its size once parsed, and a while, so only other large ones wait for it.
    std::unique_lock largeBody(largeBodies, std::defer_lock);
    if (body.size() > kLargeBodyBytes) largeBody.lock();
    try {
        if (!body.empty()) request.body = Json::Parse(body);
    } catch (const CodecError&) {
        return RefuseShape();
    }
    const std::lock_guard lock(mutex);
    RawReply reply = ServeOrRefuse(request);
    if (tamperer) tamperer(request, reply);
    return reply;
}

RawReply GameServer::ServeOrRefuse(ApiRequest& request) {
    try {
        request.now = Now();
        if (auto reply = interceptor ? interceptor(request) : std::nullopt) return *reply;
        RawReply reply;
        world->database.Transaction([&] { reply = Serve(request); });
        return reply;
    } catch (const ApiRefusal& refusal) {
        return refusal.Reply();
    } catch (const CodecError&) {
        return RefuseShape();
    } catch (const std::exception& error) {
        PrintError(fmt::format("server: {} failed: {}", request.path, error.what()));
        return ApiRefusal(500, 0, "the server failed").Reply();
    }
}

RawReply GameServer::Serve(ApiRequest& request) {
    const ApiRoutes::Route& route = world->routes.Find(request);
    if (route.access != ApiRoutes::Access::Anyone) request.playerId = world->accounts.Authenticate(request);
    if (route.access == ApiRoutes::Access::PlayerAndHostedUser)
        request.hostedUserId = world->hostedAuth.Authenticate(request.Header(Hosted::kUserTokenHeader));
    return route.handle(request);
}
