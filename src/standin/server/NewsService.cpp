#include "standin/server/NewsService.h"

#include "engine/base/Assets.h"
#include "engine/codec/Records.h"
#include "standin/server/Database.h"

namespace {

// The parameters are the time, the player and the message.
constexpr std::pair<const char*, const char*> kNewsBatches[] = {
    {"/v2/news/read/batch",
     "UPDATE news SET read_at = ? WHERE player_id = ? AND news_item_id = ? AND deleted_at IS NULL RETURNING *"},
    {"/v2/news/claim/batch",
     "UPDATE news SET claimed_at = ? WHERE player_id = ? AND news_item_id = ? AND deleted_at IS NULL "
     "AND claimed_at IS NULL RETURNING *"},
    {"/v2/news/delete/batch", "UPDATE news SET deleted_at = ? WHERE player_id = ? AND news_item_id = ? RETURNING *"}};

}  // namespace

NewsService::NewsService(Database& database, ApiRoutes& routes) : database(database) {
    constexpr char kFile[] = "server/news.json";
    FromValue(ParseServerFile(kFile, Assets::Read(kFile)), messages);
    database.Run(
        "CREATE TABLE IF NOT EXISTS news (player_id TEXT, news_item_id INTEGER, delivered_at INTEGER NOT NULL, "
        "read_at TEXT, claimed_at TEXT, deleted_at TEXT, PRIMARY KEY (player_id, news_item_id))");
    routes.Add("GET", "/v2/news/inbox", std::bind_front(&NewsService::Inbox, this));
    for (const auto& [path, statement] : kNewsBatches)
        routes.Add("POST", path, std::bind_front(&NewsService::Stamp, this, statement));
}

Value NewsService::Inbox(const ApiRequest& request) {
    List<GvOnline::NewsItem> items;
    for (GvOnline::NewsItem item : messages) {
        database.Run("INSERT OR IGNORE INTO news (player_id, news_item_id, delivered_at) VALUES (?, ?, ?)",
                     {request.playerId, item.id, request.now.ToUnixSeconds()});
        const Value receipt =
            database.First("SELECT * FROM news WHERE player_id = ? AND news_item_id = ?", {request.playerId, item.id});
        if (!receipt["deleted_at"].IsNull()) continue;
        item.delivered_at = DateTime::FromUnixSeconds(receipt["delivered_at"].AsLong());
        item.read = !receipt["read_at"].IsNull();
        item.claimed = !receipt["claimed_at"].IsNull();
        items.push_back(std::move(item));
    }
    return Value::Map({{"items", ToValue(items)}});
}

Value NewsService::Stamp(const char* statement, const ApiRequest& request) {
    List<GvOnline::NewsItemReceipt> receipts;
    for (const int id : FromValue<GvOnline::NewsBatchRequest>(request.body).ids) {
        const Value changed = database.First(statement, {ToText(request.now), request.playerId, id});
        if (!changed.IsNull()) receipts.push_back(FromValue<GvOnline::NewsItemReceipt>(changed));
    }
    return Value::Map({{"receipts", ToValue(receipts)}});
}
