#pragma once

#include <filesystem>
#include <functional>
#include <memory>
#include <mutex>
#include <optional>
#include <string>

#include "standin/server/AccountService.h"
#include "standin/server/ContentService.h"
#include "standin/server/Database.h"
#include "standin/server/HostedAuthService.h"
#include "standin/server/HostedStorageService.h"
#include "standin/server/NewsService.h"
#include "standin/server/ScheduleService.h"

class HttpListener;

// The stand-in for the game's server: real HTTP on the loopback address, with its state in one SQLite file and its
// content under assets/server. It answers on threads of its own, one request at a time.
class GameServer {
public:
    // Sees each request first, on a thread of the server. What it returns is sent in place of the real reply.
    using Interceptor = std::function<std::optional<RawReply>(const ApiRequest&)>;
    // Sees each real reply last, on a thread of the server, and may change it.
    using Tamperer = std::function<void(const ApiRequest&, RawReply&)>;

    // Port 0 takes any that is free. Throws when the database or the port cannot be had.
    explicit GameServer(const std::filesystem::path& databaseFile, int port = 0);
    ~GameServer();

    std::string url() const;

    // While it is down, connections are refused.
    void SetDown(bool down);
    // How far the server's clock runs ahead of the device's.
    void SetClockOffset(TimeSpan offset);
    void Intercept(Interceptor interceptor);
    void Tamper(Tamperer tamperer);

private:
    RawReply Answer(ApiRequest request, const std::string& body);

    std::mutex mutex;
    Database database;
    ApiRoutes routes;
    AccountService accounts{database, routes};
    ContentService content{routes};
    ScheduleService schedule{routes};
    NewsService news{database, routes};
    HostedAuthService hostedAuth{database, routes};
    HostedStorageService hostedStorage;
    TimeSpan clockOffset;
    Interceptor interceptor;
    Tamperer tamperer;
    int port;
    std::unique_ptr<HttpListener> listener;
};
