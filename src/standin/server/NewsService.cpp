#include "standin/server/NewsService.h"

#include "engine/base/Assets.h"
#include "engine/codec/Crypto.h"
#include "engine/codec/Records.h"
#include "standin/server/CatchUp.h"
#include "standin/server/Database.h"
#include "standin/server/SimulatedPlayers.h"

namespace {

// The ids below are left to assets/server/news.json.
constexpr int kFirstLetterId = 1'000'000;
constexpr int kMostLettersShown = 100;
// More than a whole inbox.
constexpr int kLargestNewsBatch = 500;

constexpr char kDeliverNews[] = "INSERT OR IGNORE INTO news (player_id, news_item_id, delivered_at) VALUES (?, ?, ?)";

// The parameters are the time, the player and the message.
constexpr std::pair<const char*, const char*> kNewsBatches[] = {
    {"/v2/news/read/batch",
     "UPDATE news SET read_at = ? WHERE player_id = ? AND news_item_id = ? AND deleted_at IS NULL RETURNING *"},
    {"/v2/news/claim/batch",
     "UPDATE news SET claimed_at = ? WHERE player_id = ? AND news_item_id = ? AND deleted_at IS NULL "
     "AND claimed_at IS NULL RETURNING *"},
    {"/v2/news/delete/batch", "UPDATE news SET deleted_at = ? WHERE player_id = ? AND news_item_id = ? RETURNING *"}};

GvOnline::NewsItem WithReceipt(GvOnline::NewsItem item, const Value& receipt) {
    item.delivered_at = DateTime::FromUnixSeconds(receipt["delivered_at"].AsLong());
    item.read = !receipt["read_at"].IsNull();
    item.claimed = !receipt["claimed_at"].IsNull();
    return item;
}

}  // namespace

NewsService::NewsService(Database& database, ApiRoutes& routes) : database(database) {
    constexpr char kFile[] = "server/news.json";
    FromValue(ParseServerFile(kFile, Assets::Read(kFile)), messages);
    database.Migrate("news", {R"(
        CREATE TABLE IF NOT EXISTS news (player_id TEXT, news_item_id INTEGER, delivered_at INTEGER NOT NULL,
                                         read_at TEXT, claimed_at TEXT, deleted_at TEXT,
                                         PRIMARY KEY (player_id, news_item_id)))",
                              R"(
        CREATE TABLE letters (id INTEGER PRIMARY KEY, player_id TEXT NOT NULL, occasion TEXT NOT NULL,
                              message TEXT NOT NULL, UNIQUE (player_id, occasion)))"});
    routes.Add("GET", "/v2/news/inbox", std::bind_front(&NewsService::Inbox, this));
    for (const auto& [path, statement] : kNewsBatches)
        routes.Add("POST", path, std::bind_front(&NewsService::Stamp, this, statement));
}

void NewsService::Send(const std::string& playerId, const std::string& occasion, GvOnline::NewsItem letter,
                       DateTime time) {
    if (SimulatedPlayers::Owns(playerId)) return;
    if (!database.First("SELECT id FROM letters WHERE player_id = ? AND occasion = ?", {playerId, occasion}).IsNull())
        return;
    letter.id = NewLetterId();
    database.Run("INSERT INTO letters VALUES (?, ?, ?, ?)", {letter.id, playerId, occasion, ToJson(letter)});
    database.Run(kDeliverNews, {playerId, letter.id, time.ToUnixSeconds()});
}

void NewsService::BeforeInbox(std::function<void(const ApiRequest&)> sendDue) {
    senders.push_back(std::move(sendDue));
}

// A save never pays an id twice, and may outlive this database or move to another server. Counting would begin again
// there, so ids are drawn.
int NewsService::NewLetterId() {
    RandomGenerator random = CatchUp::Seeded(Crypto::NewGuid());
    while (true) {
        const int id = random.Range(kFirstLetterId, std::numeric_limits<int>::max());
        if (database.First("SELECT id FROM letters WHERE id = ?", {id}).IsNull()) return id;
    }
}

Value NewsService::Inbox(const ApiRequest& request) {
    for (const auto& sendDue : senders) sendDue(request);
    List<GvOnline::NewsItem> items;
    for (const GvOnline::NewsItem& message : messages) {
        database.Run(kDeliverNews, {request.playerId, message.id, request.now.ToUnixSeconds()});
        const Value receipt = database.First("SELECT * FROM news WHERE player_id = ? AND news_item_id = ?",
                                             {request.playerId, message.id});
        if (receipt["deleted_at"].IsNull()) items.push_back(WithReceipt(message, receipt));
    }
    const List<Value> letters = database.Run(
        "SELECT news.*, message FROM news JOIN letters ON id = news_item_id WHERE news.player_id = ? "
        "AND deleted_at IS NULL ORDER BY claimed_at IS NOT NULL, delivered_at DESC, occasion LIMIT ?",
        {request.playerId, kMostLettersShown});
    for (const Value& row : letters)
        items.push_back(WithReceipt(FromJson<GvOnline::NewsItem>(row["message"].AsString()), row));
    return Value::Map({{"items", ToValue(items)}});
}

Value NewsService::Stamp(const char* statement, const ApiRequest& request) {
    if (request.body["ids"].count() > kLargestNewsBatch)
        throw ApiRefusal(400, ApiRefusal::kBadRequest, "the batch holds too many ids");
    List<GvOnline::NewsItemReceipt> receipts;
    for (const int id : FromValue<GvOnline::NewsBatchRequest>(request.body).ids) {
        const Value changed = database.First(statement, {ToText(request.now), request.playerId, id});
        if (!changed.IsNull()) receipts.push_back(FromValue<GvOnline::NewsItemReceipt>(changed));
    }
    return Value::Map({{"receipts", ToValue(receipts)}});
}
