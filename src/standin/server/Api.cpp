/*
 * Holds the table that leads a request to its handler and gives replies their JSON envelope. Add
 * wraps a handler's value and passes it to AddRaw, which stores handlers that build their own
 * reply. Refusals travel as exceptions until Reply turns them into the same envelope, with an
 * error code in place of data.
 */
#include "standin/server/Api.h"

#include "engine/base/Strings.h"
#include "engine/codec/Json.h"

std::string ApiRequest::Header(std::string_view name) const {
    for (const auto& [key, value] : headers) {
        if (Strings::EqualsIgnoringCase(key, name)) return value;
    }
    return "";
}

RawReply ApiRefusal::Reply() const {
    return {status, Json::Write(Value::Map(
                        {{"code", status}, {"status", "Error"}, {"errorCode", errorCode}, {"message", what()}}))};
}

void ApiRoutes::Add(std::string method, std::string path, Handler handle, Access access) {
    const auto enveloped = [handle = std::move(handle)](const ApiRequest& request) {
        return RawReply{.body = Json::Write(Value::Map({{"code", 200}, {"status", "OK"}, {"data", handle(request)}}))};
    };
    AddRaw(std::move(method), std::move(path), enveloped, access);
}

void ApiRoutes::AddRaw(std::string method, std::string path, RawHandler handle, Access access) {
    routes.push_back({std::move(method), std::move(path), access, std::move(handle)});
}

const ApiRoutes::Route& ApiRoutes::Find(const ApiRequest& request) const {
    // The first match in order of registration wins, so an exact path must be added before a
    // wildcard that covers it. A known path with another method also ends in the 404.
    for (const Route& route : routes) {
        const std::string_view path = route.path;
        const bool matches =
            path.ends_with('*') ? request.path.starts_with(path.substr(0, path.size() - 1)) : request.path == path;
        if (matches && route.method == request.method) return route;
    }
    throw ApiRefusal(404, ApiRefusal::kNotFound, "this server has no such path");
}

Value ParseServerFile(std::string_view path, std::string_view text) {
    try {
        return Json::Parse(text);
    } catch (const CodecError& error) {
        // The prefix is only for the message; path itself is relative to the assets folder.
        throw GameError(fmt::format("assets/{}: {}", path, error.what()));
    }
}
