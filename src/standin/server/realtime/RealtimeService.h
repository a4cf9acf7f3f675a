#pragma once

#include "online/realtime/RealtimeRecords.h"
#include "standin/server/Api.h"

class Database;
struct ServerWorld;

// The hosted realtime database: nodes whose children hold any JSON. Each write takes the next number of one counter,
// which is the cursor that clients poll with. A client gets at a node only as the rule for its first name allows.
class RealtimeService {
public:
    // The names along a node's path.
    using Path = List<std::string>;

    struct Rule {
        // The node that the player may read under that path, or nothing to refuse.
        std::function<std::optional<std::string>(const ApiRequest&, const Path&)> open;
        // Checks what a client pushes, and stores it. Without this only the server writes.
        std::function<void(const ApiRequest&, const Path&, const Value&)> push;
    };

    explicit RealtimeService(ServerWorld& world);

    void AddRule(std::string_view firstName, Rule rule) { rules.Add(firstName, std::move(rule)); }
    // The function runs before every read and push, to bring the player's world up to date.
    void BeforeRequest(std::function<void(const ApiRequest&)> catchUp) { preparers.push_back(std::move(catchUp)); }

    // Null when there is no such child.
    Value Get(std::string_view node, std::string_view key);
    void Set(std::string_view node, std::string_view key, const Value& value);
    // Adds the value to the map under that key, with a new push id.
    void Push(std::string_view node, std::string_view key, Value value);
    // Listeners do not hear of removals.
    void Remove(std::string_view node);
    void RemoveNumberedBelow(std::string_view node, int64_t number);

    static ApiRefusal Denial(const std::string& reason) { return {403, Realtime::kPermissionDenied, reason}; }

private:
    Value ServeRead(const ApiRequest& request);
    Value ServePush(const ApiRequest& request);
    Realtime::QueryResult Answer(const ApiRequest& request, const Realtime::Query& query);
    const Rule* RuleFor(const Path& path) const { return path.empty() ? nullptr : rules.Find(path.front()); }
    int64_t Revision();

    Database& database;
    OrderedMap<std::string, Rule> rules;
    List<std::function<void(const ApiRequest&)>> preparers;
};
