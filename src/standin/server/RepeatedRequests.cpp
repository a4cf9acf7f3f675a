#include "standin/server/RepeatedRequests.h"

#include "engine/codec/Json.h"
#include "online/transport/SessionRecords.h"
#include "standin/server/Database.h"

RepeatedRequests::RepeatedRequests(Database& database) : database(database) {
    database.Migrate("repeated_requests", {R"(
        CREATE TABLE last_answers (player_id TEXT, path TEXT, key TEXT NOT NULL, answer TEXT NOT NULL,
                                   PRIMARY KEY (player_id, path)))"});
}

ApiRoutes::Handler RepeatedRequests::Once(ApiRoutes::Handler handle) {
    return [this, handle = std::move(handle)](const ApiRequest& request) {
        const std::string key = request.Header(kIdempotencyKeyHeader);
        if (key.empty()) return handle(request);
        const Value earlier =
            database.First("SELECT answer FROM last_answers WHERE player_id = ? AND path = ? AND key = ?",
                           {request.playerId, request.path, key});
        if (!earlier.IsNull()) return Json::Parse(earlier["answer"].AsString());
        Value answer = handle(request);
        database.Run("INSERT OR REPLACE INTO last_answers VALUES (?, ?, ?, ?)",
                     {request.playerId, request.path, key, Json::Write(answer)});
        return answer;
    };
}
