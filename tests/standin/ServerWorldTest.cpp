#include "standin/server/ServerWorld.h"

#include <csignal>

#include "engine/text/Utf8.h"
#include "engine/time/Clock.h"
#include "support/ServerTest.h"

class ServerWorldTest : public ServerTest {
protected:
    void AddPath(const char* method, ApiRoutes::Access access,
                 std::function<Value(ServerWorld&, const ApiRequest&)> handle) {
        server->WithWorld([&](ServerWorld& world, DateTime) {
            world.routes.Add(method, "/probe", std::bind_front(handle, std::ref(world)), access);
        });
    }
    void SendLetter(const char* player, const char* occasion) {
        GvOnline::NewsItem letter;
        letter.i18n.ru_RU.title = occasion;
        server->WithWorld([&](ServerWorld& world, DateTime now) { world.news.Send(player, occasion, letter, now); });
    }
    Value InboxOf(const char* player) { return Data("/v2/news/inbox", TokenOf(player))["items"]; }
    std::optional<PlayerCard> CardOf(const std::string& id) {
        std::optional<PlayerCard> card;
        server->WithWorld([&](ServerWorld& world, DateTime now) { card = world.FindPlayer(id, now); });
        return card;
    }
};

TEST_F(ServerWorldTest, ARequestThatFailsLeavesNoHalfChange) {
    Assets::Provide("server/news.json", "[]");
    Reopen();
    AddPath("POST", ApiRoutes::Access::Player, [](ServerWorld& world, const ApiRequest& request) {
        world.news.Send(request.playerId, "prize", {}, request.now);
        if (request.body == "refuse") throw ApiRefusal(400, 1, "no");
        if (request.body == "break") world.database.Run("SELECT * FROM nowhere");
        return Value::Map();
    });
    EXPECT_EQ(Send("/probe", TokenOf("ann"), R"("refuse")").status, 400);
    EXPECT_EQ(Send("/probe", TokenOf("ann"), R"("break")").status, 500);
    EXPECT_EQ(InboxOf("ann").count(), 0);
    EXPECT_EQ(Send("/probe", TokenOf("ann"), R"("accept")").status, 200);
    Reopen();
    EXPECT_EQ(InboxOf("ann").count(), 1);
}

TEST_F(ServerWorldTest, EachMigrationRunsOnceAndWhollyAndANewerFileIsRefused) {
    Database database(folder.path() / "other.db");
    constexpr char first[] = "CREATE TABLE t (a); INSERT INTO t VALUES (1)", second[] = "INSERT INTO t VALUES (2)";
    database.Migrate("mine", {first});
    EXPECT_THROW(database.Migrate("mine", {first, second, "nonsense"}), GameError);
    database.Migrate("theirs", {"INSERT INTO t VALUES (10)"});
    for (int launch = 0; launch < 2; ++launch) database.Migrate("mine", {first, second});
    EXPECT_EQ(database.First("SELECT sum(a) AS total FROM t")["total"], 13);
    EXPECT_THROW(database.Migrate("mine", {first}), GameError);
}

TEST_F(ServerWorldTest, ALetterReachesOnePlayerOnceUnderAnIdThatANewDatabaseDoesNotRepeat) {
    Assets::Provide("server/news.json", "[]");
    Reopen();
    SendLetter("ann", "неделя");
    SendLetter("ann", "неделя");
    const Value inbox = InboxOf("ann");
    ASSERT_EQ(inbox.count(), 1);
    EXPECT_EQ(inbox[0]["i18n"]["ru_RU"]["title"], "неделя");
    EXPECT_EQ(InboxOf("bob").count(), 0);

    const auto receipts = [&](const char* player, std::string_view verb) {
        const std::string batch = fmt::format(R"({{"ids": [{}]}})", inbox[0]["id"].AsInt());
        return Data(fmt::format("/v2/news/{}/batch", verb), TokenOf(player), batch).At("receipts").count();
    };
    EXPECT_EQ(receipts("bob", "claim"), 0);
    EXPECT_EQ(receipts("ann", "claim"), 1);
    EXPECT_EQ(receipts("ann", "claim"), 0);
    EXPECT_EQ(receipts("ann", "delete"), 1);
    SendLetter("ann", "неделя");
    EXPECT_EQ(InboxOf("ann").count(), 0);

    server.emplace(folder.path() / "new.db");
    server->WithWorld([](ServerWorld& world, DateTime) {
        world.news.BeforeInbox(
            [&](const ApiRequest& request) { world.news.Send(request.playerId, "неделя", {}, request.now); });
    });
    EXPECT_NE(InboxOf("ann").At(0)["id"], inbox[0]["id"]);
}

TEST_F(ServerWorldTest, OneLongAbsenceGivesWhatManyShortOnesWouldInBoundedWork) {
    const CatchUp::Pace pace{TimeSpan::FromHours(1), 100};
    const DateTime start(2030, 1, 1, 0, 30);
    using Played = List<std::pair<int64_t, uint32_t>>;
    const auto play = [&](const char* file, int minutesBetweenVisits) {
        Played played;
        Database database(folder.path() / file);
        CatchUp(database).Begin("guild", start);
        for (int minutes = 0; minutes <= 48 * 60; minutes += minutesBetweenVisits) {
            for (CatchUp::Step& step : CatchUp(database).TakeDue("guild", pace, start.AddMinutes(minutes)))
                played.emplace_back(step.time.ticks(), step.random.NextBits());
        }
        return played;
    };
    const Played once = play("once.db", 48 * 60);
    ASSERT_EQ(once.count(), 48);
    EXPECT_EQ(once[0].first, DateTime(2030, 1, 1, 1).ticks());
    EXPECT_NE(once[0].second, once[1].second);
    EXPECT_EQ(play("often.db", 45), once);

    Database database(folder.path() / "once.db");
    CatchUp catchUp(database);
    const List<CatchUp::Step> late = catchUp.TakeDue("guild", pace, start.AddYears(10));
    ASSERT_EQ(late.count(), 100);
    EXPECT_EQ(late.back().time, DateTime(2040, 1, 1));
    for (const int years : {5, 10}) EXPECT_TRUE(catchUp.TakeDue("guild", pace, start.AddYears(years)).empty());
}

TEST_F(ServerWorldTest, SimulatedPlayersDifferFitAPlayersLimitsAndGrow) {
    const std::string avatars = Assets::Read("art/portraits.svg");
    OrderedSet<std::string> names;
    PlayerCard last;
    server->WithWorld([&](ServerWorld& world, DateTime now) {
        for (const char* language : {SimulatedPlayers::kEnglish, SimulatedPlayers::kRussian}) {
            for (int number = 0; number < 4000; ++number) {
                last = world.simulated.Get(language, number, now);
                ASSERT_TRUE(names.Add(last.name) && Utf8::Length(last.name) <= 20) << last.name;
                ASSERT_NE(avatars.find("\"A_" + last.avatar + '"'), avatars.npos) << last.avatar;
                ASSERT_TRUE(last.lastActive <= now && last.lastActive > now.AddDays(-1));
                const int64_t later = world.simulated.Get(language, number, now.AddYears(50)).power;
                ASSERT_TRUE(1000 <= last.power && last.power < later && later <= 60000) << last.id;
            }
        }
    });
    Clock::Advance(TimeSpan::FromDays(30));
    Reopen();
    EXPECT_EQ(CardOf(last.id)->name, last.name);
    EXPECT_GT(CardOf(last.id)->power, last.power);
    EXPECT_TRUE(Login(last.id).IsNull());
    EXPECT_FALSE(CardOf("sim-xx-1") || CardOf("nobody"));
}

TEST_F(ServerWorldTest, AProfileIsReadAsItsRecordAndBounded) {
    const std::string ann = TokenOf("ann");
    EXPECT_EQ(CardOf("ann")->name, "Survivor");
    server->SetClockOffset(TimeSpan::FromHours(1));
    const std::string profile = Json::Write(Value::Map(
        {{"name", "Аня" + std::string(1 << 20, 'a')}, {"avatar", std::string(5000, 'b')}, {"player_power", 1234}}));
    EXPECT_EQ(Send("/v2/players/profile", ann, profile).status, 200);
    for (const char* body : {"[1]", R"({"player_power": []})"})
        EXPECT_EQ(Send("/v2/players/profile", ann, body).status, 400) << body;
    const PlayerCard card = *CardOf("ann");
    EXPECT_EQ(card.name, "Аня" + std::string(17, 'a'));
    EXPECT_EQ(card.avatar.size(), 128);
    EXPECT_EQ(card.power, 1234);
    EXPECT_NEAR((card.lastActive - Clock::UtcNow()).totalMinutes(), 60, 1);

    // In the chat, a second line of a name could pass for a message of the game.
    for (const auto& [sent, name] : {std::pair("Ann\n\nBob left\t", "AnnBob left"), {" \n", "Survivor"}}) {
        Send("/v2/players/profile", ann, Json::Write(Value::Map({{"name", sent}})));
        EXPECT_EQ(CardOf("ann")->name, name);
    }
}

TEST_F(ServerWorldTest, TimeGoesOnWhateverBecomesOfTheDevicesClock) {
    const auto now = [&] {
        DateTime served;
        server->WithWorld([&](ServerWorld&, DateTime time) { served = time; });
        return served;
    };
    const DateTime start = now();
    const struct {
        const char* what;
        double passedHours, setHours, expectedHours;
        bool restartsMachine = false;
    } steps[] = {{"it goes on", 1, 0, 1},
                 {"set back by a month", 0, -720, 1},
                 {"a night later", 13, 0, 14},
                 {"set back again", 0, -24, 14},
                 {"an hour later", 1, 0, 15},
                 {"put right, but for a few seconds", 0, 744 - 0.001, 15},
                 {"a day later", 24, 0, 39},
                 {"corrected by some seconds", 0, -0.01, 39},
                 {"and an hour later", 1, 0, 40},
                 {"set back by a month again", 0, -720, 40},
                 {"put right by hand, a day slow", 0, 696, 40},
                 {"three hours later", 3, 0, 43},
                 {"almost a day later", 23, 0, 66},
                 {"put right at last", 0, 24, 66},
                 {"set back by a day", 0, -24, 66},
                 {"after a night with the machine off", 9, 0, 75, true},
                 {"put right while it was off for another", 9, 24, 84, true}};
    for (const auto& step : steps) {
        Clock::Advance(TimeSpan::FromHours(step.passedHours));
        Clock::Adjust(TimeSpan::FromHours(step.setHours));
        // Killed and started anew.
        server.reset();
        if (step.restartsMachine) Database(databaseFile()).Run("UPDATE served_time SET machine_start = 'another'");
        Reopen();
        EXPECT_NEAR((now() - start).totalHours(), step.expectedHours, 0.02) << step.what;
    }
}

TEST_F(ServerWorldTest, AClaimedHostedIdProvesNothing) {
    AddPath("PUT", ApiRoutes::Access::PlayerAndHostedUser, [](ServerWorld&, const ApiRequest& request) {
        return Value::Array(
            {request.playerId, request.hostedUserId, request.Header("apikey"), request.query.At("q"), request.body});
    });
    const auto user = FromValue<Hosted::User>(Data(Hosted::kAnonymousSignInPath, "", "{}"));
    const std::string ann = TokenOf("ann");
    EXPECT_EQ(Send("/v2/players/update/firebase", ann, Json::Write(Value::Map({{"firebase_id", user.id}}))).status,
              200);
    const auto probe = [&](const std::string& bearer, const std::string& hosted) {
        return Send(
            {.method = HttpMethod::Put,
             .url = "/probe?q=a%20b",
             .headers = {{"Authorization", "Bearer " + bearer}, {Hosted::kUserTokenHeader, hosted}, {"APIKey", "key"}},
             .body = "7"});
    };
    EXPECT_EQ(probe(ann, user.id).status, 401);
    EXPECT_EQ(probe(ann, ann).status, 401);
    EXPECT_EQ(probe(user.token, user.token).status, 401);
    EXPECT_EQ(Json::Parse(probe(ann, user.token).body)["data"], Value::Array({"ann", user.id, "key", "a b", 7}));
}

TEST_F(ServerWorldTest, ServicesSeeTheRunsAndTheContentThatGamesAreSent) {
    Assets::Provide("server/schedule.json", R"([{"item_id": "Other", "type": "Summon"},
        {"item_id": "Drive", "type": "GuildDonation", "everyHours": 48, "hours": 24, "offsetHours": 10}])");
    Assets::Provide("server/content/wheels.json", R"({"data": [{"id": "Lucky"}]})");
    Reopen();
    server->WithWorld([](ServerWorld& world, DateTime) {
        const DateTime start = DateTime::UnixEpoch().AddHours(5 * 48 + 10);
        const List<ScheduleInstance> runs = world.schedule.ActiveRuns(ScheduleType::GuildDonation, start);
        ASSERT_EQ(runs.count(), 1);
        EXPECT_EQ(runs[0].id, 5002);
        EXPECT_TRUE(world.schedule.ActiveRuns(ScheduleType::GuildDonation, start.AddHours(24)).empty());
        EXPECT_EQ(world.schedule.FindRun(5002, start.AddHours(24))->state, ScheduleState::Finished);
        EXPECT_FALSE(world.schedule.FindRun(5003, start));
        EXPECT_EQ(world.content.Records(ContentKeysEnum::Wheels)[0]["id"], "Lucky");
    });
}

TEST_F(ServerWorldTest, AKillKeepsFinishedRequestsAndNoHalfOfAnother) {
    Assets::Provide("server/news.json", "[]");
    server.reset();
    const auto sendAndDie = [&] {
        Reopen();
        SendLetter("ann", "finished");
        server->WithWorld([](ServerWorld& world, DateTime now) {
            world.news.Send("ann", "cut short", {}, now);
            raise(SIGKILL);
        });
    };
    EXPECT_EXIT(sendAndDie(), testing::KilledBySignal(SIGKILL), "");
    Reopen();
    EXPECT_EQ(InboxOf("ann").count(), 1);
}
