#include <csignal>

#include <CLI/CLI.hpp>

#include "engine/platform/Platform.h"
#include "engine/time/Clock.h"
#include "standin/server/GameServer.h"

int main(int argc, char** argv) {
    int port = 8787;
    std::filesystem::path database = Platform::dataFolder() / "shared-server.db";
    bool movableClock = false;
    double secondsAhead = 0;
    CLI::App app("The stand-in game server, for several games on this machine to share: ./play --server URL");
    app.add_option("--port", port, "The port on 127.0.0.1; 0 takes any that is free")
        ->check(CLI::Range(0, 65535))
        ->capture_default_str();
    app.add_option("--database", database, "The file that holds its state")->capture_default_str();
    app.add_flag("--movable-clock", movableClock,
                 R"(For tests: posting {"seconds": N} to /clock/advance moves its time)");
    app.add_option("--clock-ahead", secondsAhead,
                   "For tests: by how many seconds its time begins ahead of the machine's");
    CLI11_PARSE(app, argc, argv);
    Platform::KeepHeapSmall();

    // Blocked before the server's threads begin, so that they inherit it.
    sigset_t endings;
    sigemptyset(&endings);
    sigaddset(&endings, SIGINT);
    sigaddset(&endings, SIGTERM);
    if (!Platform::OutlivesTerminal()) sigaddset(&endings, SIGHUP);
    pthread_sigmask(SIG_BLOCK, &endings, nullptr);
    try {
        Clock::Advance(TimeSpan::FromSeconds(secondsAhead));
        GameServer server(database, port);
        if (movableClock) server.MakeClockMovable();
        fmt::print("{}\n", server.url());
        std::fflush(stdout);
        int received = 0;
        sigwait(&endings, &received);
        return 0;
    } catch (const std::exception& error) {
        PrintError(fmt::format("gravewild-server: {}", error.what()));
        return 1;
    }
}
