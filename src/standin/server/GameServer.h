#pragma once

#include <filesystem>
#include <functional>
#include <memory>
#include <mutex>
#include <optional>
#include <string>

#include "standin/server/Api.h"

class HttpListener;
struct ServerWorld;

// The stand-in for the game's server: real HTTP on the loopback address, with its state in one SQLite file and its
// content under assets/server. It answers on threads of its own, one request at a time, each in one
// transaction.
class GameServer {
public:
    // Sees each request first, on a thread of the server. What it returns is sent in place of the real reply.
    using Interceptor = std::function<std::optional<RawReply>(const ApiRequest&)>;
    // Sees each reply last, on a thread of the server, and may change it.
    using Tamperer = std::function<void(const ApiRequest&, RawReply&)>;

    // Port 0 takes any that is free. Throws when the database or the port cannot be had.
    explicit GameServer(const std::filesystem::path& databaseFile, int port = 0);
    ~GameServer();

    std::string url() const;

    // While it is down, connections are refused.
    void SetDown(bool down);
    // How far the server's clock runs ahead of the device's.
    void SetClockOffset(TimeSpan offset);
    // Lets anyone move the clock forwards, by posting {"seconds": N} to /clock/advance. The database keeps how far.
    void MakeClockMovable();
    void Intercept(Interceptor interceptor);
    void Tamper(Tamperer tamperer);
    // Runs the function between two requests, in a transaction, with the server's time.
    void WithWorld(const std::function<void(ServerWorld&, DateTime now)>& work);

private:
    struct Features;

    DateTime Now();
    RawReply Answer(ApiRequest request, const std::string& body);
    RawReply ServeOrRefuse(ApiRequest& request);
    RawReply Serve(ApiRequest& request);
    Value AdvanceClock(const ApiRequest& request);

    std::mutex mutex;
    // Taken first, by requests with a large body.
    std::mutex largeBodies;
    std::unique_ptr<ServerWorld> world;
    std::unique_ptr<Features> features;
    TimeSpan clockOffset;
    Interceptor interceptor;
    Tamperer tamperer;
    int port;
    std::unique_ptr<HttpListener> listener;
};
