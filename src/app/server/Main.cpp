#include <csignal>

#include <CLI/CLI.hpp>

#include "engine/platform/Platform.h"
#include "standin/server/GameServer.h"

int main(int argc, char** argv) {
    int port = 8787;
    std::filesystem::path database = Platform::dataFolder() / "shared-server.db";
    CLI::App app("The stand-in game server, for several games on this machine to share: ./play --server URL");
    app.add_option("--port", port, "The port on 127.0.0.1; 0 takes any that is free")
        ->check(CLI::Range(0, 65535))
        ->capture_default_str();
    app.add_option("--database", database, "The file that holds its state")->capture_default_str();
    CLI11_PARSE(app, argc, argv);

    // Blocked before the server's threads begin, so that they inherit it.
    sigset_t endings;
    sigemptyset(&endings);
    sigaddset(&endings, SIGINT);
    sigaddset(&endings, SIGTERM);
    pthread_sigmask(SIG_BLOCK, &endings, nullptr);
    try {
        const GameServer server(database, port);
        fmt::print("{}\n", server.url());
        std::fflush(stdout);
        int received = 0;
        sigwait(&endings, &received);
        return 0;
    } catch (const std::exception& error) {
        fmt::print(stderr, "gravewild-server: {}\n", error.what());
        return 1;
    }
}
