/*
 * Acts as a second player by sending HTTP requests to the game's server and reading the JSON
 * replies. Most methods go through Do, which expects success; Call hands refusals back to the
 * caller. Call logs in when the server answers 401, so a test needs no login step of its own. The
 * first login also brings a hosted user id, which messages carry as their author.
 */
#pragma once

#include <gtest/gtest.h>

#include "engine/codec/Records.h"
#include "engine/net/Http.h"
#include "engine/routines/Workers.h"
#include "engine/scene/Engine.h"
#include "online/hosted/HostedRecords.h"
#include "standin/server/GameServer.h"

// Another player on the server, who speaks the wire by hand. Paths that do not begin with a slash are guild paths.
class OutsidePlayer {
public:
    OutsidePlayer(std::function<GameServer&()> server, std::string id) : id(std::move(id)), server(std::move(server)) {}

    // The whole reply. A null body makes it a GET.
    Value Call(std::string path, const Value& body = {}) {
        // So "join" goes to /v2/guilds/join, while "/hosted/database/read" stays as it is.
        if (!path.starts_with('/')) path = "/v2/guilds/" + path;
        const Value reply = Exchange(path, body);
        // Serves a first call, made with an empty token, as well as a token that has run out. The
        // call is repeated once; a second 401 goes to the caller.
        if (reply["code"] != 401) return reply;
        LogIn();
        return Exchange(path, body);
    }
    // The data of a call that has to succeed.
    Value Do(const std::string& path, const Value& body = {}) {
        const Value reply = Call(path, body);
        // A failure is recorded but does not stop the test, which goes on with whatever data the
        // reply has.
        EXPECT_EQ(reply["code"], 200) << path << ": " << reply.ToString();
        return reply["data"];
    }

    Value Guild() { return Do("current")["active"]; }
    // Answers its id.
    std::string Found(std::string_view name, bool closed = false) {
        return Do("create", Details(name, closed))["active"]["info"]["id"].AsString();
    }
    Value Join(std::string_view guildId) { return Do("join", Value::Map({{"guild_id", guildId}})); }
    // The empty map makes this a POST; a null body would turn it into a GET.
    void Leave() { Do("leave", Value::Map()); }
    static Value Details(std::string_view name, bool closed = false) {
        return Value::Map({{"name", name}, {"permission", closed ? 1 : 0}, {"language", "en_US"}});
    }
    // The body that names a player among the `members` or `requests` of this one's guild.
    Value About(std::string_view playerId, int level = 0, const char* list = "members") {
        // Read anew for each call, so the member id belongs to the guild as it is now.
        const Value guild = Guild();
        for (const Value& member : guild[list].items()) {
            if (member["player_id"] == playerId)
                return Value::Map({{"member_id", member["member_id"]}, {"level", level}});
        }
        throw GameError(fmt::format("{} is not among the {}", playerId, list));
    }

    Value Read(Value query) {
        return Do("/hosted/database/read", Value::Map({{"queries", Value::Array({std::move(query)})}}))["results"][0];
    }
    Value ReadNode(std::string_view path) { return Read(Value::Map({{"path", path}})); }
    Value Message(std::string_view text) {
        // The author's id is known only after a login.
        if (hostedId.empty()) LogIn();
        return Value::Map({{"type", "Standard"},
                           {"authorId", hostedId},
                           {"payload", Json::Write(Value::Map({{"text", text}, {"id", id}}))}});
    }
    // Answers the status.
    int Push(std::string_view guildId, int64_t second, const Value& message) {
        // Guild 7 and second 100 give threads//guilds//7//100.
        const std::string path = fmt::format("threads//guilds//{}//{}", guildId, second);
        // Made with Call and not Do, so a refused push gives its status without failing the test.
        return Call("/hosted/database/push", Value::Map({{"path", path}, {"value", message}}))["code"].AsInt();
    }

    const std::string id;
    std::string hostedId;

private:
    void LogIn() {
        // Uses Exchange directly, as Call would answer a 401 here with yet another login.
        token = Exchange("/v2/auth/login", Value::Map({{"id", id}, {"secret", "open sesame"}}))["data"]["access_token"]
                    .AsString();
        // A later login renews the access token alone. The hosted user stays the same, so messages
        // keep one author.
        if (!hostedId.empty()) return;
        const Value user = Exchange(Hosted::kAnonymousSignInPath, Value::Map())["data"];
        hostedId = user["id"].AsString();
        hostedToken = user["token"].AsString();
    }
    Value Exchange(const std::string& path, const Value& body) {
        // The caller is held here until the reply is ready, and the engine is stepped meanwhile.
        const Future<HttpResponse> reply = Http::Send({.method = body.IsNull() ? HttpMethod::Get : HttpMethod::Post,
                                                       .url = server().url() + path,
                                                       .headers = {{"Authorization", "Bearer " + token},
                                                                   {Hosted::kUserTokenHeader, hostedToken},
                                                                   {"Content-Type", "application/json"}},
                                                       .body = body.IsNull() ? "" : Json::Write(body)});
        while (!reply.ready() && Workers::Settle()) Engine::Step();
        return Json::Parse(reply.result().body);
    }

    // Asked again for each request, so the player can go on after a relaunch that brings a new
    // server.
    std::function<GameServer&()> server;
    std::string token, hostedToken;
};
