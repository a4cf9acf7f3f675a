/*
 * Puts a game server in the same process under two kinds of load. In one, 32 threads send raw HTTP
 * requests for ten seconds and their tallies are added up at the end. In the other, a single
 * player comes back after about ten years on a clock that is moved by hand. Both declare the
 * temporary folder before the server, so that the server is gone before the folder with its
 * database is.
 */
#include <chrono>
#include <future>

#include <benchmark/benchmark.h>

#include "engine/codec/Json.h"
#include "engine/platform/Files.h"
#include "engine/time/Clock.h"
#include "standin/server/GameServer.h"
#include "standin/server/ServerWorld.h"
#include "support/OutsideRaider.h"
#include "support/RawConnection.h"

namespace {

using Stopwatch = std::chrono::steady_clock;

struct ClientTally {
    int requests = 0, errors = 0;
    double slowestMilliseconds = 0;
};

// Logs in by calling the route's handler directly, with no HTTP in between. The lambda fills the
// token, so WithWorld has to run it before it returns.
std::string AccessTokenOf(GameServer& server, const std::string& player) {
    std::string token;
    server.WithWorld([&](ServerWorld& world, DateTime now) {
        const ApiRequest login{.method = "POST",
                               .path = "/v2/auth/login",
                               .body = Value::Map({{"id", player}, {"secret", "s"}}),
                               .now = now};
        token = Json::Parse(world.routes.Find(login).handle(login).body)["data"]["access_token"].AsString();
    });
    return token;
}

ClientTally AskWithoutPause(const std::string& url, const std::string& token, Stopwatch::time_point end) {
    constexpr std::pair<const char*, std::string_view> kCalls[] = {
        {"GET /v2/utility/time", ""},
        {"GET /v2/schedule/", ""},
        {"GET /v2/news/inbox", ""},
        {"POST /v2/players/profile", R"({"name": "Survivor", "player_power": 1234})"}};
    ClientTally tally;
    // One reading of the clock serves both as the check against the end and as the start of the
    // wait. A request begun just before the end is still finished and counted.
    for (auto start = Stopwatch::now(); start < end; start = Stopwatch::now()) {
        // The counter also picks the call: requests 0 to 3 take the four in turn, and request 4
        // takes the first again.
        const auto& [call, body] = kCalls[tally.requests++ % std::size(kCalls)];
        // Each request opens a connection of its own, so connecting is part of the measured wait.
        const RawConnection connection(url);
        connection.Send(fmt::format("{} HTTP/1.1\r\nAuthorization: Bearer {}\r\nContent-Length: {}\r\n\r\n{}", call,
                                    token, body.size(), body));
        // Adds one for any status other than 200.
        tally.errors += connection.Status() != 200;
        const std::chrono::duration<double, std::milli> waited = Stopwatch::now() - start;
        tally.slowestMilliseconds = std::max(tally.slowestMilliseconds, waited.count());
    }
    return tally;
}

// More games than a guild holds, each asking again as soon as it has its answer.
void ServeBusyClients(benchmark::State& state) {
    constexpr int kClients = 32;
    constexpr std::chrono::seconds kDuration(10);
    const TemporaryFolder folder;
    GameServer server(folder.path() / "server.db");
    List<std::string> tokens;
    // The logins are done before the loop, so they are not timed.
    for (int i = 0; i < kClients; ++i) tokens.push_back(AccessTokenOf(server, std::to_string(i)));
    ClientTally all;
    for (auto _ : state) {
        // One end for all, so that clients started later still stop with the others.
        const auto end = Stopwatch::now() + kDuration;
        std::vector<std::future<ClientTally>> clients;
        // The launch policy gives each client a thread at once; with the default one, a client
        // might not run until get(). std::async copies the url and token, so the references in
        // AskWithoutPause stay valid.
        for (const std::string& token : tokens)
            clients.push_back(std::async(std::launch::async, AskWithoutPause, server.url(), token, end));
        for (std::future<ClientTally>& client : clients) {
            // Waits for the client to finish. The tallies are added on this thread alone, so they
            // need no lock.
            const ClientTally tally = client.get();
            all.requests += tally.requests;
            all.errors += tally.errors;
            all.slowestMilliseconds = std::max(all.slowestMilliseconds, tally.slowestMilliseconds);
        }
    }
    // Shown as a rate: 50,000 requests in ten seconds give 5,000 per second.
    state.SetItemsProcessed(all.requests);
    state.counters["errors"] = all.errors;
    state.counters["slowest_ms"] = all.slowestMilliseconds;
}
BENCHMARK(ServeBusyClients)->Iterations(1)->UseRealTime()->Unit(benchmark::kSecond);

// In the fullest open guild, in a team of its raid. The time takes in the new login, and all three of the requests that
// may be the one to play what became due meanwhile. The processor time is that of all threads.
void FirstRequestsAfterTenYears(benchmark::State& state) {
    const TemporaryFolder folder;
    GameServer server(folder.path() / "server.db");
    Clock::Fix(DateTime(2030, 3, 5, 12, 0, 0, DateTimeKind::Utc));
    OutsideRaider player([&]() -> GameServer& { return server; }, "sleeper");
    const Value found = player.Do("search/recommended", Value::Map({{"locale", "en_US"}}));
    // A guild that is not open counts as empty, so an open one with 20 members is chosen over a
    // closed one with 30.
    const auto membersIfOpen = [](const Value& guild) {
        return guild["permission"] == 0 ? guild["members_count"].AsInt() : 0;
    };
    player.Join(std::ranges::max(found["results"].items(), {}, membersIfOpen)["id"].AsString());
    while (!player.Raid()) Clock::Advance(TimeSpan::FromHours(1));
    if (player.JoinTeam(0) != 0) state.SkipWithError("the raid could not be joined");
    // Done before the loop, so that only the requests that follow the jump are timed.
    Clock::Advance(TimeSpan::FromDays(3652));
    for (auto _ : state) {
        // These two counters are also part of the work, as their values come from the player's
        // requests.
        state.counters["members"] = player.Guild()["members"].items().size();
        state.counters["raidRuns"] = player.Raid().has_value();
        player.Do("/v2/news/inbox");
    }
    // The clock is shared by the whole process, so a later benchmark would otherwise find it still
    // fixed.
    Clock::FollowSystem();
}
BENCHMARK(FirstRequestsAfterTenYears)
    ->Iterations(1)
    ->MeasureProcessCPUTime()
    ->UseRealTime()
    ->Unit(benchmark::kMillisecond);

}  // namespace
