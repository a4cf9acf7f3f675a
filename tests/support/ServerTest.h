/*
 * Runs a server with no game around it, on a database file in a temporary folder, and talks to it
 * over HTTP. Begin and Finish are separate, which lets a test have several requests under way at
 * once. Send joins the two, and Data and Login unpack the JSON of the reply.
 */
#pragma once

#include "engine/codec/Records.h"
#include "engine/net/Http.h"
#include "engine/routines/Workers.h"
#include "standin/server/GameServer.h"
#include "support/GameTest.h"

// The server alone, over real sockets.
class ServerTest : public EngineTest {
protected:
    ServerTest() { Reopen(); }

    // Restarts the server on the same database file; the old one is destroyed before the new one
    // is made.
    void Reopen() { server.emplace(databaseFile()); }
    Files::Path databaseFile() const { return folder.path() / "server.db"; }

    // The request's `url` is a path.
    Future<HttpResponse> Begin(HttpRequest request) {
        request.url = server->url() + request.url;
        request.headers.Add("Content-Type", "application/json");
        return Http::Send(std::move(request));
    }
    // Steps the engine until the reply is ready, as no frame loop runs while the test waits here.
    static HttpResponse Finish(const Future<HttpResponse>& reply) {
        while (!reply.ready() && Workers::Settle()) Engine::Step();
        return reply.result();
    }
    HttpResponse Send(HttpRequest request) { return Finish(Begin(std::move(request))); }
    // A GET when there is no body.
    HttpResponse Send(std::string_view path, const std::string& token, std::string body = "") {
        // The method is chosen before the body is moved away, since the fields are initialised in
        // the order they are written.
        return Send({.method = body.empty() ? HttpMethod::Get : HttpMethod::Post,
                     .url = std::string(path),
                     .headers = {{"Authorization", "Bearer " + token}},
                     .body = std::move(body)});
    }
    Value Data(std::string_view path, const std::string& token, std::string body = "") {
        return Json::Parse(Send(path, token, std::move(body)).body)["data"];
    }
    Value Login(std::string_view id) {
        return Data("/v2/auth/login", "", Json::Write(Value::Map({{"id", id}, {"secret", "open sesame"}})));
    }
    // An access token, which lasts four hours.
    std::string TokenOf(std::string_view id) { return Login(id)["access_token"].AsString(); }

    // Declared before the server and so destroyed after it: the database's folder is still there
    // while the server shuts down.
    TemporaryFolder folder;
    std::optional<GameServer> server;
};
