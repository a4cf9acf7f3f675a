/*
 * Keeps JSON children under named nodes in the database and serves them to clients that poll. Set
 * and Push stamp the child they write with a new revision, and a read returns the children stamped
 * after the client's cursor together with the cursor for its next read. Both client routes run the
 * preparers before they touch data, and find a rule by the first name of the path; a path without
 * a rule is refused.
 */
#include "standin/server/realtime/RealtimeService.h"

#include "engine/base/Strings.h"
#include "engine/codec/Records.h"
#include "standin/server/ServerWorld.h"

namespace {

constexpr int kMostQueriesInARead = 64;

RealtimeService::Path NamesOf(std::string_view path) {
    RealtimeService::Path names = Strings::Split(path, "/");
    std::erase(names, "");
    return names;
}

// One spelling for each node: "/raid//7/" and "raid/7" reach the same rows. Each statement that
// names a node must go through this.
std::string StoredAs(std::string_view node) {
    return Strings::Join(NamesOf(node), "/");
}

// Whole numbers come first and by value, so "9" is before "10" and "10" before "a". Other keys go
// by their text.
bool KeyComesBefore(const std::string& a, const std::string& b) {
    const auto order = [](const std::string& key) {
        const auto number = Strings::TryParse<int64_t>(key);
        return std::tuple(!number, number.value_or(0), std::string_view(key));
    };
    return order(a) < order(b);
}

}  // namespace

RealtimeService::RealtimeService(ServerWorld& world) : database(world.database) {
    database.Migrate("realtime", {R"(
        CREATE TABLE realtime (node TEXT, key TEXT, value TEXT NOT NULL, revision INTEGER NOT NULL,
                               PRIMARY KEY (node, key));
        CREATE INDEX realtime_by_revision ON realtime (node, revision);
        CREATE TABLE realtime_counter (revision INTEGER NOT NULL);
        INSERT INTO realtime_counter VALUES (0))"});
    constexpr auto kAccess = ApiRoutes::Access::PlayerAndHostedUser;
    world.routes.Add("POST", Realtime::kReadPath, std::bind_front(&RealtimeService::ServeRead, this), kAccess);
    world.routes.Add("POST", Realtime::kPushPath, std::bind_front(&RealtimeService::ServePush, this), kAccess);
}

Value RealtimeService::Get(std::string_view node, std::string_view key) {
    const Value row = database.First("SELECT value FROM realtime WHERE node = ? AND key = ?", {StoredAs(node), key});
    return row.IsNull() ? Value() : Json::Parse(row["value"].AsString());
}

void RealtimeService::Set(std::string_view node, std::string_view key, const Value& value) {
    // The counter must rise before the row copies it. With the old number, the row would not be
    // above the cursor of a client that has just read, and that client would miss the change.
    database.Run("UPDATE realtime_counter SET revision = revision + 1");
    database.Run("INSERT OR REPLACE INTO realtime SELECT ?, ?, ?, revision FROM realtime_counter",
                 {StoredAs(node), key, Json::Write(value)});
}

void RealtimeService::Push(std::string_view node, std::string_view key, Value value) {
    Value children = Get(node, key);
    // The id uses the counter as it stands before Set raises it: at 41 the id is "-000000000041",
    // and the next push gets a higher one. The padding makes the ids sort as text in the order of
    // pushing.
    children.Set(fmt::format("-{:012}", Revision()), std::move(value));
    Set(node, key, children);
}

void RealtimeService::Remove(std::string_view node) {
    database.Run("DELETE FROM realtime WHERE node = ?", {StoredAs(node)});
}

void RealtimeService::RemoveNumberedBelow(std::string_view node, int64_t number) {
    // For nodes whose keys are numbers: SQLite casts a key without leading digits to 0, so it
    // would go too whenever the number is above 0.
    database.Run("DELETE FROM realtime WHERE node = ? AND CAST(key AS INTEGER) < ?", {StoredAs(node), number});
}

Value RealtimeService::ServeRead(const ApiRequest& request) {
    const auto read = FromValue<Realtime::ReadRequest>(request.body);
    if (read.queries.count() > kMostQueriesInARead) throw ApiRefusal(400, ApiRefusal::kBadRequest, "too many queries");
    for (const auto& prepare : preparers) prepare(request);
    Realtime::Reply reply;
    for (const Realtime::Query& query : read.queries) reply.results.push_back(Answer(request, query));
    return ToValue(reply);
}

Realtime::QueryResult RealtimeService::Answer(const ApiRequest& request, const Realtime::Query& query) {
    const Path path = NamesOf(query.path);
    const Rule* rule = RuleFor(path);
    const auto node = rule ? rule->open(request, path) : std::nullopt;
    if (!node) return {.error = Realtime::kPermissionDenied};

    // Taken before the rows are read, so that a write in between would be sent again at the next
    // poll and not lost.
    Realtime::QueryResult result{.cursor = Revision()};
    // A cursor from the future is of a database that has been replaced since.
    const bool isFirstRead = !query.cursor || *query.cursor > result.cursor;
    for (const Value& row : database.Run("SELECT key, value FROM realtime WHERE node = ? AND revision > ?",
                                         {StoredAs(*node), isFirstRead ? 0 : *query.cursor})) {
        const std::string& key = row["key"].AsString();
        if (query.start_at.empty() || !KeyComesBefore(key, query.start_at))
            result.children.push_back({key, Json::Parse(row["value"].AsString())});
    }
    List<Realtime::Snapshot>& children = result.children;
    children.Sort([](const auto& a, const auto& b) { return KeyComesBefore(a.key, b.key); });
    // Only a first read is cut, to the highest keys. Later polls must pass on each change, since
    // the cursor moves past whatever is left out here.
    if (isFirstRead && query.limit_to_last > 0 && children.count() > query.limit_to_last)
        children.erase(children.begin(), children.end() - query.limit_to_last);
    return result;
}

Value RealtimeService::ServePush(const ApiRequest& request) {
    const auto push = FromValue<Realtime::PushRequest>(request.body);
    const Path path = NamesOf(push.path);
    const Rule* rule = RuleFor(path);
    if (!rule || !rule->push) throw Denial("only the server writes there");
    for (const auto& prepare : preparers) prepare(request);
    rule->push(request, path, push.value);
    return Value::Map();
}

int64_t RealtimeService::Revision() {
    return database.First("SELECT revision FROM realtime_counter")["revision"].AsLong();
}
