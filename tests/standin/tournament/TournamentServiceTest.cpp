#include "engine/codec/Jwt.h"
#include "engine/codec/Records.h"
#include "engine/time/Clock.h"
#include "standin/server/tournament/TournamentCalendar.h"
#include "support/ServerTest.h"

namespace {

class TournamentServer : public ServerTest {
protected:
    using Board = List<GvOnline::LeaderboardScore>;

    // A Tuesday.
    TournamentServer() { Clock::Fix(DateTime(2030, 3, 5, 12, 0, 0, DateTimeKind::Utc)); }

    HttpResponse Ask(std::string_view player, std::string_view call, const Value& body = {}) {
        return Send(fmt::format("/v2/tournaments/{}", call), TokenOf(player), body.IsNull() ? "" : Json::Write(body));
    }
    Value Answer(std::string_view player, std::string_view call, const Value& body = {}) {
        return Json::Parse(Ask(player, call, body).body)["data"];
    }
    Value Entry(int tier, int weeksAhead = 0) {
        return Value::Map(
            {{"tournament_id", TournamentCalendar::WeekAt(Clock::UtcNow()) + weeksAhead}, {"tier", tier}});
    }
    Value Join(std::string_view player, int tier) { return Answer(player, "join", Entry(tier))["bucket_token"]; }
    static Value Score(const Value& token, int64_t score) {
        return Value::Map({{"bucket_token", token}, {"score", score}});
    }
    Board BoardOf(std::string_view player) {
        Board board;
        FromValue(Answer(player, "recent")["leaderboard"], board);
        return board;
    }
    List<Value> PrizesOf(std::string_view player) {
        const Value inbox = Data("/v2/news/inbox", TokenOf(player));
        List<Value> letters;
        for (const Value& item : inbox["items"].items()) {
            if (item["i18n"]["en_US"]["title"].AsString().starts_with("Tournament")) letters.push_back(item);
        }
        return letters;
    }
};

}  // namespace

TEST_F(TournamentServer, EveryWeekHasARuleAndPrizesForEveryBracket) {
    const TournamentCalendar calendar;
    OrderedSet<std::string> killTypes;
    for (int week = 3000; week < 3020; ++week) {
        const GvOnline::Tournament tournament = calendar.Describe(week, Clock::UtcNow());
        killTypes.Add(tournament.rules[0].rule.kill_type);
        ASSERT_EQ(tournament.rewards.count(), 6);
        for (const auto& league : tournament.rewards) {
            std::string spans;
            for (const auto& prize : league.rewards) {
                if (prize.prize_type == "main") spans += fmt::format("{}-{} ", prize.rank_start, prize.rank_end);
            }
            EXPECT_EQ(spans, "1-1 2-5 6-10 11-50 51-150 151-200 ");
        }
    }
    EXPECT_EQ(killTypes.size(), 5);

    const Value running = Answer("ann", "current");
    EXPECT_EQ(Answer("ann", "pending")["id"].AsLong(), running["id"].AsLong() + 1);
    EXPECT_EQ(Ask("ann", "recent").status, 404);
    Clock::Advance(DateTime::Parse(running["end_time"].AsString()) - Clock::UtcNow());
    EXPECT_EQ(Ask("ann", "current").status, 404);
    EXPECT_EQ(Ask("ann", "join", Entry(0)).status, 400);
}

TEST_F(TournamentServer, PlayersOfALeagueShareABoardThatOnlyTheyCanWrite) {
    for (const Value& entry : {Entry(-1), Entry(6), Entry(0, 1), Entry(0, -1)})
        EXPECT_EQ(Ask("ann", "join", entry).status, 400);
    const Value ann = Join("ann", 2), bob = Join("bob", 2), eve = Join("eve", 3);
    EXPECT_EQ(Join("ann", 4), ann);
    const auto bucketOf = [](const Value& token) { return Jwt::UnverifiedPayload(token.AsString())["bucket_id"]; };
    EXPECT_EQ(bucketOf(ann), bucketOf(bob));
    EXPECT_NE(bucketOf(ann), bucketOf(eve));

    for (const Value& token : {ann, Value(bob.AsString() + "x"), Value(TokenOf("bob")), Value("")}) {
        EXPECT_EQ(Ask("bob", "score", Score(token, 1)).status, 403);
        EXPECT_EQ(Ask("bob", "results", Score(token, 1)).status, 403);
    }
    for (const int64_t score : {-1L, 9'000'000L, std::numeric_limits<int64_t>::max()})
        EXPECT_EQ(Ask("bob", "score", Score(bob, score)).status, 400);
    Ask("bob", "score", Score(bob, 1'000'000));
    Clock::Advance(TimeSpan::FromMinutes(1));
    for (const int score : {1'000'000, 5}) Ask("ann", "score", Score(ann, score));

    Reopen();
    const Board board = BoardOf("ann");
    ASSERT_EQ(board.count(), 200);
    EXPECT_EQ(std::tuple(board[0].player_id, board[1].player_id, board[1].score), std::tuple("bob", "ann", 1'000'000));
    for (int index = 0; index < board.count(); ++index) EXPECT_EQ(board[index].rank, index + 1);
}

TEST_F(TournamentServer, RivalsRiseThroughTheWeekAndThenStand) {
    Join("ann", 1);
    OrderedMap<std::string, int64_t> scores;
    List<int64_t> leaders;
    for (int day = 0; day < 9; ++day, Clock::Advance(TimeSpan::FromDays(1))) {
        Reopen();
        const Board board = BoardOf("ann");
        leaders.push_back(board[0].score);
        for (const auto& row : board) EXPECT_LE(std::exchange(scores[row.player_id], row.score), row.score);
    }
    EXPECT_EQ(scores.size(), 200);
    EXPECT_GT(leaders[6], 2 * leaders[0]);
    EXPECT_EQ(leaders[8], leaders[6]);
}

TEST_F(TournamentServer, EachFinishedWeekIsPaidOnceHoweverLate) {
    const Value token = Join("ann", 2);
    Ask("ann", "score", Score(token, 1'000'000));
    EXPECT_TRUE(PrizesOf("ann").empty());
    Clock::Advance(TimeSpan::FromDays(7));
    EXPECT_EQ(Ask("ann", "score", Score(token, 1'000'001)).status, 400);
    Join("ann", 0);
    Clock::Advance(TimeSpan::FromDays(200));
    PrizesOf("ann");

    List<std::string> prizes;
    for (const Value& letter : PrizesOf("ann")) {
        prizes.push_back(fmt::format("{}; {}; {}", letter["i18n"]["en_US"]["title"].AsString(),
                                     letter["i18n"]["ru_RU"]["title"].AsString(),
                                     letter["action_definition"]["rewards"].items()[0]["value"].AsLong()));
    }
    EXPECT_THAT(prizes, testing::UnorderedElementsAre("Tournament prize: rank 1; Приз турнира: место 1; 450",
                                                      "Tournament prize: rank 200; Приз турнира: место 200; 20"));
}
