#include "standin/server/GameServer.h"

#include "engine/codec/Json.h"
#include "engine/time/Clock.h"
#include "standin/http/HttpListener.h"

namespace {

RawReply ErrorReply(int status, int errorCode, std::string_view message) {
    return {status, Json::Write(Value::Map(
                        {{"code", status}, {"status", "Error"}, {"errorCode", errorCode}, {"message", message}}))};
}

}  // namespace

GameServer::GameServer(const std::filesystem::path& databaseFile, int port)
    : database(databaseFile), hostedStorage(database, routes, hostedAuth, databaseFile.string() + ".key"), port(port) {
    routes.Add("GET", "/v2/utility/time", [](const ApiRequest& request) {
        return Value::Map({{"time", ToText(request.now)}});
    });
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

void GameServer::Intercept(Interceptor newInterceptor) {
    const std::lock_guard lock(mutex);
    interceptor = std::move(newInterceptor);
}

void GameServer::Tamper(Tamperer newTamperer) {
    const std::lock_guard lock(mutex);
    tamperer = std::move(newTamperer);
}

RawReply GameServer::Answer(ApiRequest request, const std::string& body) {
    const std::lock_guard lock(mutex);
    try {
        request.now = Clock::UtcNow() + clockOffset;
        if (!body.empty()) request.body = Json::Parse(body);
        if (auto reply = interceptor ? interceptor(request) : std::nullopt) return *reply;
        const ApiRoutes::Route& route = routes.Find(request);
        if (route.access == ApiRoutes::Access::Player) request.playerId = accounts.Authenticate(request);
        RawReply reply = route.handle(request);
        if (tamperer) tamperer(request, reply);
        return reply;
    } catch (const ApiRefusal& refusal) {
        return ErrorReply(refusal.status, refusal.errorCode, refusal.what());
    } catch (const CodecError&) {
        return ErrorReply(400, ApiRefusal::kBadRequest, "the request is not of the expected shape");
    } catch (const std::exception& error) {
        fmt::print(stderr, "server: {} failed: {}\n", request.path, error.what());
        return ErrorReply(500, 0, "the server failed");
    }
}
