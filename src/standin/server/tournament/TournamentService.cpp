/*
 * Serves the weekly tournament through its routes and sends out its prizes. Join writes one row
 * per player and week, and the other calls about a player's own place start from such a row.
 * Boards are not stored: BoardOf builds one from a bucket's rows and simulated rivals when an
 * answer needs it. Join, Recent and PostScore hand out a signed bucket token, which Results and
 * PostScore take back through EntryOfToken, so a player needs an answer from Join or Recent first.
 * SendPrizes hangs on the BeforeInbox hook and pays for weeks that have ended.
 */
#include "standin/server/tournament/TournamentService.h"

#include "engine/codec/Records.h"
#include "engine/text/Utf8.h"
#include "standin/server/ServerWorld.h"

namespace {

constexpr int kMostPlayersInBucket = 100;
// The rivals of a board are a run of simulated players, which begins at one of so many numbers.
constexpr int kFirstRivalChoices = 1000;

template <class Record>
Record ReadRecord(const Value& value) {
    Record record;
    FromValue(value, record);
    return record;
}

ApiRefusal NoSuchTournament(const std::string& message) {
    return {404, ApiRefusal::kNotFound, message};
}

ApiRefusal BadEntry(const std::string& message) {
    return {400, ApiRefusal::kBadRequest, message};
}

}  // namespace

TournamentService::TournamentService(ServerWorld& world) : world(world) {
    // The primary key allows a player one row a week, which Join relies on. scored_at starts as
    // the time of joining, so players still at zero are ordered by who joined first.
    world.database.Migrate("tournament", {R"(
        CREATE TABLE tournament_entries (
            player_id TEXT NOT NULL, week INTEGER NOT NULL, tier INTEGER NOT NULL, bucket INTEGER NOT NULL,
            score INTEGER NOT NULL DEFAULT 0, scored_at INTEGER NOT NULL, paid INTEGER NOT NULL DEFAULT 0,
            PRIMARY KEY (player_id, week));
        CREATE INDEX tournament_buckets ON tournament_entries (week, tier, bucket))"});
    // The handlers are bound to this, so the service must stay at its address for as long as the
    // routes can call them.
    const auto add = [&](const char* method, std::string_view name, auto handle) {
        world.routes.Add(method, fmt::format("/v2/tournaments/{}", name), std::bind_front(handle, this));
    };
    add("GET", "current", &TournamentService::Current);
    add("GET", "pending", &TournamentService::Pending);
    add("GET", "recent", &TournamentService::Recent);
    add("POST", "join", &TournamentService::Join);
    add("POST", "results", &TournamentService::Results);
    add("POST", "score", &TournamentService::PostScore);
    world.news.BeforeInbox(std::bind_front(&TournamentService::SendPrizes, this));
}

Value TournamentService::Current(const ApiRequest& request) {
    const int week = calendar.WeekAt(request.now);
    if (request.now >= calendar.EndOf(week)) throw NoSuchTournament("no tournament is running");
    return ToValue(calendar.Describe(week, request.now));
}

Value TournamentService::Pending(const ApiRequest& request) {
    return ToValue(calendar.Describe(calendar.WeekAt(request.now) + 1, request.now));
}

Value TournamentService::Recent(const ApiRequest& request) {
    const Value row = world.database.First("SELECT * FROM tournament_entries WHERE player_id = ? ORDER BY week DESC",
                                           {request.playerId});
    if (row.IsNull()) throw NoSuchTournament("the player has joined no tournament");
    const auto entry = ReadRecord<Entry>(row);
    Value answer = ToValue(BucketOf(entry, request.now));
    answer.Set("tournament", ToValue(calendar.Describe(entry.week, request.now)));
    answer.Set("tier", entry.tier);
    return answer;
}

Value TournamentService::Join(const ApiRequest& request) {
    const auto wish = ReadRecord<GvOnline::JoinTournamentRequest>(request.body);
    const int week = calendar.WeekAt(request.now);
    if (wish.tournament_id != week || request.now >= calendar.EndOf(week))
        throw BadEntry("that tournament is not running");
    if (!calendar.HasLeague(wish.tier)) throw BadEntry("there is no such league");
    // COUNT(*) / 100 divides whole numbers over the rows already in that week and league: 0 to 99
    // rows give bucket 0, and 250 rows give bucket 2. A count without GROUP BY yields a row even
    // when nothing matches, so the first player is inserted too. OR IGNORE leaves the row of a
    // player who joins again as it was, league included.
    world.database.Run(
        "INSERT OR IGNORE INTO tournament_entries (player_id, week, tier, bucket, scored_at) "
        "SELECT ?1, ?2, ?3, COUNT(*) / ?4, ?5 FROM tournament_entries WHERE week = ?2 AND tier = ?3",
        {request.playerId, week, wish.tier, kMostPlayersInBucket, request.now.ToUnixMilliseconds()});
    // Read back rather than built from the request, because after a repeated join the stored
    // league and bucket are the ones that count.
    return ToValue(BucketOf(*FindEntry(request.playerId, week), request.now));
}

Value TournamentService::Results(const ApiRequest& request) {
    const Entry entry = EntryOfToken(request);
    GvOnline::GetTournamentStandingsResult standings;
    standings.state = calendar.Describe(entry.week, request.now).state;
    standings.leaderboard = BoardOf(entry, request.now);
    return ToValue(standings);
}

Value TournamentService::PostScore(const ApiRequest& request) {
    const Entry entry = EntryOfToken(request);
    const int64_t score = ReadRecord<GvOnline::PostTournamentScoreRequest>(request.body).score;
    if (score < 0) throw BadEntry("a score cannot be negative");
    if (calendar.IsBeyondPlay(entry.week, entry.tier, score)) throw BadEntry("no run can score that much");
    if (request.now >= calendar.EndOf(entry.week)) throw BadEntry("that tournament is over");
    // Only a better score is written. Posting the same score again keeps the old scored_at, and
    // with it the player's place among equals.
    if (score > entry.score) {
        world.database.Run("UPDATE tournament_entries SET score = ?, scored_at = ? WHERE player_id = ? AND week = ?",
                           {score, request.now.ToUnixMilliseconds(), entry.player_id, entry.week});
    }
    // entry still holds the old score here, but BoardOf reads the scores from the database again,
    // so the board shows the new one.
    return ToValue(BucketOf(entry, request.now));
}

void TournamentService::SendPrizes(const ApiRequest& request) {
    for (const Value& row : world.database.Run(
             "SELECT * FROM tournament_entries WHERE player_id = ? AND NOT paid ORDER BY week", {request.playerId})) {
        const auto entry = ReadRecord<Entry>(row);
        if (request.now < calendar.EndOf(entry.week)) continue;
        const auto board = BoardOf(entry, request.now);
        // The player's own row is in the bucket that BoardOf reads, so the search finds a place.
        const int rank = std::ranges::find(board, entry.player_id, &GvOnline::LeaderboardScore::player_id)->rank;
        // The letter goes out before the row is marked as paid, so if sending throws, the entry
        // stays unpaid and is tried again.
        world.news.Send(entry.player_id, fmt::format("tournament/{}", entry.week),
                        calendar.PrizeLetter(entry.tier, rank, entry.score), request.now);
        world.database.Run("UPDATE tournament_entries SET paid = 1 WHERE player_id = ? AND week = ?",
                           {entry.player_id, entry.week});
    }
}

std::optional<TournamentService::Entry> TournamentService::FindEntry(const std::string& playerId, int week) {
    const Value row =
        world.database.First("SELECT * FROM tournament_entries WHERE player_id = ? AND week = ?", {playerId, week});
    return row.IsNull() ? std::nullopt : std::optional(ReadRecord<Entry>(row));
}

// The token supplies the week, and league, bucket and score come from the stored row. As the week
// is not taken from the clock, Results can still answer for a tournament that has ended.
TournamentService::Entry TournamentService::EntryOfToken(const ApiRequest& request) {
    const Value claims = world.accounts.SignedClaims(request.body.Get("bucket_token", std::string()));
    const bool isOwn = claims["use"] == "bucket" && claims["sub"] == request.playerId;
    const std::optional<Entry> entry = isOwn ? FindEntry(request.playerId, claims.Get("week", 0)) : std::nullopt;
    if (!entry) throw ApiRefusal(403, ApiRefusal::kBadRequest, "the bucket token is not this player's");
    return *entry;
}

GvOnline::JoinTournamentResult TournamentService::BucketOf(const Entry& entry, DateTime now) {
    const std::string id = fmt::format("{}-{}-{}", entry.week, entry.tier, entry.bucket);
    GvOnline::JoinTournamentResult bucket;
    bucket.bucket_token = world.accounts.Sign(
        Value::Map({{"use", "bucket"}, {"sub", entry.player_id}, {"week", entry.week}, {"bucket_id", id}}));
    bucket.leaderboard = BoardOf(entry, now);
    return bucket;
}

List<GvOnline::LeaderboardScore> TournamentService::BoardOf(const Entry& entry, DateTime now) {
    List<GvOnline::LeaderboardScore> board;
    const auto seat = [&](const PlayerCard& player, int64_t score) {
        board.push_back({.score = score, .player_id = player.id, .avatar = player.avatar, .nickname = player.name});
    };
    // Of equal scores the earlier is the better, and a player's is better than a rival's.
    for (const Value& row : world.database.Run("SELECT player_id, score FROM tournament_entries WHERE week = ? AND "
                                               "tier = ? AND bucket = ? ORDER BY scored_at, rowid",
                                               {entry.week, entry.tier, entry.bucket}))
        seat(world.accounts.Find(row["player_id"].AsString()).value(), row["score"].AsLong());

    // The language of the entry's player chooses the rivals' cards only. Their scores come from
    // week, tier, rival number and time, so it has no bearing on the ranks.
    const bool readsRussian = Utf8::ToLower(world.accounts.Find(entry.player_id).value().language).starts_with("ru");
    const char* language = readsRussian ? SimulatedPlayers::kRussian : SimulatedPlayers::kEnglish;
    // Seeded by league and week, so each request of that week draws the same run: from 412 the
    // rivals are 412, 413, 414 and so on, in every bucket of the league.
    const int firstRival =
        CatchUp::Seeded(fmt::format("rivals/{}", entry.tier), entry.week).Range(0, kFirstRivalChoices);
    for (int rival = 0; board.count() < TournamentCalendar::kSeats; ++rival)
        seat(world.simulated.Get(language, firstRival + rival, now),
             calendar.RivalScore(entry.week, entry.tier, rival, now));

    // The comparison looks at scores alone, so the tie rule above depends on Sort leaving equal
    // entries in the order they were seated.
    board.Sort([](const auto& a, const auto& b) { return a.score > b.score; });
    // Equal scores still get ranks of their own: 900, 700, 700 become 1, 2, 3.
    for (int index = 0; index < board.count(); ++index) board[index].rank = index + 1;
    return board;
}
