#pragma once

#include <optional>

#include "engine/codec/Value.h"

// What the game and the hosted realtime database say to each other. In a node's path, doubled separators count as one.
namespace Realtime {

inline constexpr char kReadPath[] = "/hosted/database/read";
inline constexpr char kPushPath[] = "/hosted/database/push";
inline constexpr int kPermissionDenied = -3;

inline constexpr char guildChatPath[] = "threads//guilds//{0}";
inline constexpr char globalNode[] = "threads//global//en";
inline constexpr char raidNodePath[] = "raids//{0}//{1}";
inline constexpr char userNode[] = "users//{0}";
// The child of a user node that names the guild, and what it holds without one.
inline constexpr char kGuildIdKey[] = "guildId";
inline constexpr char kNoGuild[] = "none";

struct Snapshot {
    FIELDS(key, value)

    std::string key;
    Value value;
};

// The children of one node, ordered by key: whole numbers by their value, then texts.
struct Query {
    FIELDS(path, start_at, limit_to_last, cursor)

    std::string path;
    std::string start_at;
    // 0 for all. It bounds the first read only, so that a listener misses nothing.
    int limit_to_last = 0;
    // From the previous answer. With it, only the children that were added or changed since then are given.
    std::optional<int64_t> cursor;
};

struct QueryResult {
    FIELDS(error, cursor, children)

    int error = 0;
    int64_t cursor = 0;
    List<Snapshot> children;
};

struct ReadRequest {
    FIELDS(queries)

    List<Query> queries;
};

struct Reply {
    FIELDS(results)

    // One for each query of a read.
    List<QueryResult> results;
};

// Adds a child under a new push id. Those ids sort in the order of their making.
struct PushRequest {
    FIELDS(path, value)

    std::string path;
    Value value;
};

}  // namespace Realtime
