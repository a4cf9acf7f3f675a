#include <set>

#include "engine/time/Clock.h"
#include "support/GuildContent.h"
#include "support/OutsidePlayer.h"
#include "support/ServerTest.h"

using testing::Contains;
using testing::ElementsAre;

// The clock stands still unless a test moves it, and so do the simulated players.
class GuildServer : public ServerTest {
protected:
    static constexpr int kMember = 0, kColeader = 1, kLeader = 2;

    GuildServer() { BeginWorld(); }
    void TearDown() override {
        ServerTest::TearDown();
        Clock::FollowSystem();
    }

    void BeginWorld() {
        Clock::Fix(DateTime(2030, 3, 5, 12, 0, 0, DateTimeKind::Utc));
        ProvideGuildContent();
        server.emplace(folder.path() / fmt::format("world{}.db", ++worlds));
    }
    void RestartServer() { server.emplace(folder.path() / fmt::format("world{}.db", worlds)); }
    OutsidePlayer Player(std::string id) {
        return {[this]() -> GameServer& { return *server; }, std::move(id)};
    }
    static int64_t now() { return Clock::UtcNow().ToUnixSeconds(); }

    static Value Gift(OutsidePlayer& player, int64_t amount, int task = 1, int runsAhead = 0) {
        const int run = player.Do("donations/current")["guild_donation_instance_id"].AsInt() + runsAhead;
        return Value::Map({{"instance_id", run}, {"task_index", task}, {"donation_amount", amount}});
    }
    static Value Prize(OutsidePlayer& player, int index) {
        return Value::Map({{"instance_id", Gift(player, 0)["instance_id"]}, {"reward_index", index}});
    }
    // Each as "kind player" or "kind player text".
    static List<std::string> Thread(OutsidePlayer& reader, std::string_view guildId) {
        List<std::string> lines;
        const Value thread = reader.ReadNode(fmt::format("threads//guilds//{}", guildId));
        for (const Value& bucket : thread["children"].items()) {
            for (const auto& [key, message] : bucket["value"].entries()) {
                const Value payload = Json::Parse(message["payload"].AsString());
                lines.push_back(message["type"].AsString() + " " + payload.Get("player_id", payload.Get("id", "")) +
                                (payload.Contains("text") ? " " + payload["text"].AsString() : ""));
            }
        }
        return lines;
    }
    static List<std::string> Ranks(OutsidePlayer& player) {
        List<std::string> ranks;
        const Value guild = player.Guild();
        for (const Value& member : guild["members"].items())
            ranks.push_back(member["player_id"].AsString() + member["level"].ToString());
        return ranks;
    }
    static std::string UserNode(OutsidePlayer& player) {
        player.Do("current");
        return player.ReadNode("users//" + player.hostedId)["children"][0]["value"].AsString();
    }
    static Value Recommended(OutsidePlayer& player, const char* locale, bool closed) {
        const Value found = player.Do("search/recommended", Value::Map({{"locale", locale}}));
        for (const Value& guild : found["results"].items()) {
            if (guild["permission"] == (closed ? 1 : 0)) return guild;
        }
        throw GameError("no such guild is recommended");
    }

    int worlds = 0;
    OutsidePlayer ann = Player("ann"), bob = Player("bob"), cat = Player("cat"), dan = Player("dan");
};

TEST_F(GuildServer, RefusesWhatTheRulesForbid) {
    const std::string owls = ann.Found("Owls");
    OutsidePlayer eve = Player("eve"), fay = Player("fay"), loner = Player("loner"), eager = Player("eager");
    for (OutsidePlayer* player : {&bob, &cat, &eve}) player->Join(owls);
    ann.Do("members/promote", ann.About("bob", kColeader));
    ann.Do("members/promote", ann.About("eve", kColeader));
    const std::string bats = dan.Found("Bats", true);
    loner.Join(bats);
    for (int i = 0; i < 5; ++i) eager.Join(Player(fmt::format("host{}", i)).Found(fmt::format("Inn {}", i), true));
    const std::string crowd = fay.Found("Crowd", true);
    loner.Join(crowd);
    fay.Do("update", OutsidePlayer::Details("Crowd"));
    for (int i = 1; i < 24; ++i) Player(fmt::format("extra{}", i)).Join(crowd);
    bob.Do("donations/donate", Gift(bob, 20));
    bob.Do("donations/donate", Gift(bob, 40));
    bob.Do("donations/claim", Prize(bob, 1));
    const Value before = ann.Guild();

    const auto guild = [](std::string_view id) { return Value::Map({{"guild_id", id}}); };
    const auto details = [](std::string_view name) { return OutsidePlayer::Details(name); };
    const struct {
        OutsidePlayer& who;
        const char* path;
        Value body;
        int errorCode;
    } cases[] = {
        {loner, "create", details(" oWLS "), 5001},
        {loner, "create", details("ab"), 1000},
        {loner, "create", details(std::string(25, 'x')), 1000},
        {loner, "create", details("two\nlines"), 1000},
        {loner, "create", Value::Map({{"name", "Wordy"}, {"description", std::string(201, 'x')}}), 1000},
        {loner, "create", Value::Map({{"name", "Wordy"}, {"description", "two\nlines"}}), 1000},
        {cat, "create", details("Second"), 5010},
        {cat, "join", guild(bats), 5010},
        {loner, "join", guild("nowhere"), 5003},
        {loner, "full", guild("9999"), 5003},
        {eager, "join", guild(crowd), 5004},
        {eager, "join", guild(bats), 5002},
        {loner, "leave", Value::Map(), 5009},
        {ann, "update", details("Bats"), 5001},
        {cat, "update", details("Mine"), 5005},
        {loner, "update", details("Mine"), 5009},
        {fay, "members/accept", fay.About("loner", 0, "requests"), 5004},
        {ann, "members/accept", dan.About("loner", 0, "requests"), 5008},
        {ann, "members/reject", dan.About("loner", 0, "requests"), 5008},
        {cat, "members/accept", dan.About("loner", 0, "requests"), 5005},
        {loner, "members/accept", dan.About("loner", 0, "requests"), 5009},
        {cat, "members/kick", ann.About("bob"), 5005},
        {bob, "members/kick", ann.About("eve"), 5005},
        {ann, "members/kick", ann.About("ann"), 5005},
        {dan, "members/kick", ann.About("cat"), 5009},
        {bob, "members/promote", ann.About("cat", kLeader), 5005},
        {bob, "members/promote", ann.About("bob", kLeader), 5005},
        {ann, "members/promote", ann.About("cat", 3), 5005},
        {ann, "members/promote", ann.About("bob", kMember), 5005},
        {bob, "members/demote", ann.About("ann", kMember), 5005},
        {ann, "members/demote", ann.About("bob", kLeader), 5005},
        {ann, "members/demote", ann.About("cat", -1), 5005},
        {loner, "donations/current", {}, 5009},
        {loner, "donations/donate", Gift(ann, 20), 5009},
        {ann, "donations/donate", Gift(ann, 20, 1, 1000), 5202},
        {ann, "donations/donate", Gift(ann, 20, 2), 5204},
        {ann, "donations/donate", Gift(ann, 19), 1000},
        {ann, "donations/donate", Gift(ann, 40), 1000},
        {bob, "donations/donate", Gift(bob, 60), 5205},
        {ann, "donations/claim", Prize(ann, 0), 5204},
        {bob, "donations/claim", Prize(bob, 1), 5206},
        {ann, "donations/claim", Prize(ann, 2), 5208},
        {dan, "donations/claim", Prize(dan, 1), 5208},
        {ann, "contest/leaderboard", Value::Map({{"contest_instance_id", Gift(ann, 0)["instance_id"]}}), 5300},
        {ann, "leaderboard/global/paged", Value::Map({{"cursor", "next"}}), 1000},
    };
    for (const auto& [who, path, body, errorCode] : cases) {
        const Value reply = who.Call(path, body);
        EXPECT_EQ(reply["code"], 400) << who.id << " " << path << " " << body.ToString();
        EXPECT_EQ(reply.Get("errorCode", 0), errorCode) << who.id << " " << path << " " << body.ToString();
    }
    EXPECT_EQ(ann.Guild().ToString(), before.ToString());

    Assets::Provide("server/schedule.json", "[]");
    RestartServer();
    EXPECT_EQ(ann.Call("donations/current")["errorCode"], 5201);
    EXPECT_EQ(ann.Call("contest/current/leaderboard", Value::Map())["errorCode"], 5301);
}

TEST_F(GuildServer, AGuildHasOneLeaderUntilItsLastMemberLeaves) {
    EXPECT_EQ(UserNode(bob), "none");
    const std::string owls = ann.Found("Owls");
    for (OutsidePlayer* player : {&bob, &cat, &dan}) player->Join(owls);
    EXPECT_EQ(UserNode(bob), owls);
    ann.Do("members/promote", ann.About("cat", kLeader));
    EXPECT_THAT(Ranks(bob), ElementsAre("ann1", "bob0", "cat2", "dan0"));
    cat.Do("members/demote", cat.About("ann", kMember));
    cat.Do("members/promote", cat.About("dan", kColeader));
    dan.Do("members/kick", dan.About("bob"));
    EXPECT_EQ(UserNode(bob), "none");
    cat.Leave();

    RestartServer();
    EXPECT_THAT(Ranks(ann), ElementsAre("ann0", "dan2"));
    EXPECT_THAT(Thread(ann, owls),
                ElementsAre("PlayerJoined ann", "PlayerJoined bob", "PlayerJoined cat", "PlayerJoined dan",
                            "PlayerPromoted cat", "PlayerDemoted ann", "PlayerDemoted ann", "PlayerPromoted dan",
                            "PlayerKicked bob", "PlayerLeft cat", "PlayerPromoted dan"));
    dan.Leave();
    ann.Leave();
    EXPECT_EQ(bob.Call("join", Value::Map({{"guild_id", owls}}))["errorCode"], 5003);
    const std::string second = bob.Found("Owls");
    EXPECT_NE(second, owls);

    // A simulated member does not lead a real one, however much longer they have been there.
    Clock::Advance(TimeSpan::FromDays(1));
    ASSERT_GT(bob.Guild()["members"].count(), 1);
    cat.Join(second);
    bob.Leave();
    EXPECT_THAT(Ranks(cat), Contains("cat2"));
}

TEST_F(GuildServer, AnApplicationEndsByAnAnswerByJoiningOrByAge) {
    const std::string owls = ann.Found("Owls", true), bats = dan.Found("Bats", true);
    EXPECT_EQ(bob.Join(owls)["state"], 2);
    EXPECT_EQ(bob.Join(bats)["pending"].count(), 2);
    EXPECT_TRUE(cat.Do("full", Value::Map({{"guild_id", owls}}))["requests"].empty());
    ann.Do("members/accept", ann.About("bob", 0, "requests"));
    EXPECT_EQ(UserNode(bob), owls);
    EXPECT_TRUE(dan.Guild()["requests"].empty());

    cat.Join(owls);
    ann.Do("members/reject", ann.About("cat", 0, "requests"));
    EXPECT_EQ(cat.Do("current")["state"], 1);
    cat.Join(owls);
    const Value application = ann.About("cat", 0, "requests");
    Clock::Advance(TimeSpan::FromHours(71));
    EXPECT_EQ(cat.Do("current")["state"], 2);
    Clock::Advance(TimeSpan::FromHours(1));
    EXPECT_EQ(cat.Do("current")["state"], 1);
    EXPECT_EQ(ann.Call("members/accept", application)["errorCode"], 5008);
}

TEST_F(GuildServer, OnlyPresentMembersUseAThreadAndOnlyInTheirOwnName) {
    const std::string owls = ann.Found("Owls"), thread = "threads//guilds//" + owls;
    bob.Join(owls);
    const auto with = [&](const char* key, Value value) {
        Value message = bob.Message("hi");
        message.Set(key, std::move(value));
        return message;
    };
    for (const Value& forged : {with("type", "PlayerKicked"), with("authorId", ann.hostedId), with("payload", "{"),
                                with("payload", ann.Message("hi")["payload"]), bob.Message(std::string(301, 'x')),
                                bob.Message(std::string(299, '\n')), bob.Message(" \u200b\u00a0"), Value(7)})
        EXPECT_EQ(bob.Push(owls, now(), forged), 403) << forged.ToString();

    // Claiming a member's hosted id opens nothing.
    cat.Do("/v2/players/update/firebase", Value::Map({{"firebase_id", ann.hostedId}}));
    EXPECT_EQ(cat.Push(owls, now(), cat.Message("psst")), 403);
    for (const std::string& node :
         {thread, "users//" + ann.hostedId, std::string("threads"), std::string("players//616e6e"), std::string()})
        EXPECT_NE(cat.ReadNode(node)["error"], 0) << node;
    const Value ownNode = Value::Map({{"path", "users//" + cat.hostedId + "//guildId"}, {"value", owls}});
    EXPECT_EQ(cat.Call("/hosted/database/push", ownNode)["code"], 403);

    EXPECT_EQ(bob.Push(owls, now() + 86400, bob.Message("from\n tomorrow ")), 200);
    EXPECT_EQ(ann.ReadNode(thread)["children"].items().back()["key"], std::to_string(now()));
    ann.Do("members/kick", ann.About("bob"));
    EXPECT_EQ(bob.Push(owls, now(), bob.Message("hey")), 403);
    EXPECT_NE(bob.ReadNode(thread)["error"], 0);
    EXPECT_THAT(Thread(ann, owls),
                ElementsAre("PlayerJoined ann", "PlayerJoined bob", "Standard bob from tomorrow", "PlayerKicked bob"));
}

TEST_F(GuildServer, AReadTakesTheLastBucketsAndACursorAllThatChangedSince) {
    const std::string owls = ann.Found("Owls");
    const auto keys = [&](int64_t from, int limit, Value cursor = {}) {
        const Value result = ann.Read(Value::Map({{"path", "threads//guilds//" + owls},
                                                  {"start_at", std::to_string(from)},
                                                  {"limit_to_last", limit},
                                                  {"cursor", cursor}}));
        List<int64_t> ages;
        for (const Value& child : result["children"].items())
            ages.push_back(now() - std::stoll(child["key"].AsString()));
        return std::pair(ages, result["cursor"]);
    };
    for (int age : {3, 9, 5, 7}) ann.Push(owls, now() - age, ann.Message("hi"));
    EXPECT_THAT(keys(now() - 7, 0).first, ElementsAre(7, 5, 3, 0));
    const auto [last, cursor] = keys(0, 2);
    EXPECT_THAT(last, ElementsAre(3, 0));
    EXPECT_TRUE(keys(0, 2, cursor).first.empty());
    for (int age : {3, 2, 1}) ann.Push(owls, now() - age, ann.Message("hi"));
    RestartServer();
    EXPECT_THAT(keys(0, 2, cursor).first, ElementsAre(3, 2, 1));
}

TEST_F(GuildServer, DonationsAndClaimsStayWithThePlayerForTheRun) {
    const std::string owls = ann.Found("Owls"), bats = dan.Found("Bats");
    bob.Join(owls);
    ann.Do("donations/donate", Gift(ann, 20));
    bob.Do("donations/donate", Gift(bob, 20));
    const Value state = bob.Do("donations/donate", Gift(bob, 40));
    EXPECT_EQ(state["earned_xp"], 30);
    EXPECT_EQ(state["ends_at"], "2030-03-06T00:00:00Z");
    for (const char* board : {"leaderboard", "recent_leaderboard", "all_time_leaderboard"}) {
        EXPECT_EQ(
            state[board][0],
            Value::Map(
                {{"member_id", bob.About("bob")["member_id"]}, {"player_id", "bob"}, {"score", 20}, {"rank", 1}}));
        EXPECT_EQ(state[board][1]["score"], 10);
    }
    bob.Do("donations/claim", Prize(bob, 1));

    bob.Leave();
    bob.Join(bats);
    dan.Do("donations/donate", Gift(dan, 20));
    EXPECT_EQ(bob.Call("donations/claim", Prize(bob, 1))["errorCode"], 5206);
    EXPECT_EQ(bob.Call("donations/donate", Gift(bob, 20))["errorCode"], 5205);
    EXPECT_EQ(ann.Do("donations/current")["earned_xp"], 30);

    Clock::Advance(TimeSpan::FromHours(12));
    EXPECT_EQ(bob.Do("donations/donate", Gift(bob, 20))["earned_xp"], 10);
    bob.Do("donations/claim", Prize(bob, 1));
}

TEST_F(GuildServer, AContestPaysThoseWhoScoredOnceByTheirGuildsRank) {
    // Each rank is the first and the last of a tier of its own.
    List<Value> tiers;
    for (int rank = 1; rank <= 100; ++rank) {
        for (const char* type : {"Token", "Key"})
            tiers.push_back(
                Value::Map({{"tier_start", rank}, {"tier_end", rank}, {"reward_type", type}, {"value", rank}}));
    }
    Value contests = Json::Parse(Assets::Read("server/content/guild_contests.json"));
    contests.At("data").items().front().Set("rewards", Value::Array(tiers));
    Assets::Provide("server/content/guild_contests.json", Json::Write(contests));
    RestartServer();

    // At midnight the guild is alone on the board. By the end others have long overtaken it.
    Clock::Advance(TimeSpan::FromHours(12));
    bob.Join(ann.Found("Owls"));
    ann.Do("donations/donate", Gift(ann, 20));
    const Value board = bob.Do("contest/current/leaderboard", Value::Map());
    EXPECT_EQ(board["me"]["rank"], 1);
    EXPECT_EQ(board["me"]["score"], 10);

    const auto prizes = [](OutsidePlayer& player) {
        List<Value> letters = player.Do("/v2/news/inbox")["items"].items();
        letters.RemoveIf(
            [](const Value& item) { return !item["i18n"]["en_US"]["title"].AsString().starts_with("Cup"); });
        return letters;
    };
    EXPECT_TRUE(prizes(ann).empty());
    Clock::Advance(TimeSpan::FromDays(3650));
    ann.Leave();
    const Value result =
        bob.Do("contest/leaderboard", Value::Map({{"contest_instance_id", board["contest"]["instance_id"]}}))["me"];
    ASSERT_GT(result["rank"].AsInt(), 1);
    ASSERT_EQ(prizes(ann).count(), 1);
    const Value letter = prizes(ann).front();
    EXPECT_THAT(letter["i18n"]["ru_RU"]["title"].AsString(), testing::StartsWith("Кубок: место "));
    const auto prize = [&](const char* type) {
        return Value::Map({{"type", type}, {"tag", ""}, {"value", result["rank"]}});
    };
    EXPECT_EQ(letter["action_definition"]["rewards"], Value::Array({prize("Token"), prize("Key")}));
    EXPECT_TRUE(prizes(bob).empty());
}

TEST_F(GuildServer, TheFirstPlayerFindsGuildsToJoinAndBoardsToPage) {
    EXPECT_EQ(Recommended(ann, "ru_RU", false)["language"], "ru_RU");
    EXPECT_EQ(Recommended(ann, "en_GB", true)["language"], "en_US");
    EXPECT_EQ(ann.Do("search/query", Value::Map({{"query", "ЛОПАТА"}}))["results"][0]["name"], "Лом и лопата");

    ann.Do("/v2/players/profile", Value::Map({{"player_power", 1234}}));
    ann.Found("Owls");
    const Value first = ann.Do("leaderboard/global/paged", Value::Map());
    const Value second = ann.Do("leaderboard/global/paged", Value::Map({{"cursor", first["meta"]["next_page"]}}));
    EXPECT_EQ(first["page"].count(), 50);
    EXPECT_EQ(first["meta"]["prev_page"], "");
    EXPECT_EQ(second["meta"]["next_page"], "");
    EXPECT_EQ(second["page"][0]["rank"], 51);
    EXPECT_GE(first["page"][49]["score"].AsLong(), second["page"][0]["score"].AsLong());
    EXPECT_EQ(first["me"], second["page"].items().back());
    EXPECT_EQ(ann.Do("leaderboard/global")["me"]["power"], 1234);
    const Value russian = Value::Map({{"language", "ru_RU"}});
    EXPECT_TRUE(ann.Do("leaderboard/local/paged", russian)["me"].IsNull());
    EXPECT_EQ(ann.Do("leaderboard/local", russian)["top"][0]["guild"]["language"], "ru_RU");

    // Whatever a member claims, the others' games can still add the guild up.
    cat.Do("/v2/players/profile", Value::Map({{"player_power", INT64_MAX}}));
    EXPECT_LT(cat.Join(ann.Guild()["info"]["id"].AsString())["active"]["members"][1]["player_info"]["power"].AsLong(),
              INT64_MAX / 24);

    // The server does not hold a power that it last heard of long ago against a player.
    const Value strongest = bob.Do("search/query", Value::Map({{"query", "Route 66"}}))["results"][0];
    ASSERT_GT(strongest["power_level_requirement"].AsInt(), 0);
    EXPECT_NE(bob.Join(strongest["id"].AsString())["state"], 1);
}

TEST_F(GuildServer, SimulatedOfficersAcceptSoonAndAlsoWhileThePlayerIsAway) {
    const std::string closed = Recommended(ann, "en_US", true)["id"].AsString();
    ann.Join(closed);
    bob.Join(Recommended(bob, "ru_RU", true)["id"].AsString());
    EXPECT_EQ(UserNode(ann), "none");
    Clock::Advance(TimeSpan::FromSeconds(20));
    EXPECT_EQ(ann.ReadNode("users//" + ann.hostedId)["children"][0]["value"], closed);
    Clock::Advance(TimeSpan::FromSeconds(40));
    const List<std::string> thread = Thread(ann, closed);
    EXPECT_THAT(List<std::string>(thread.begin() + thread.IndexOf("PlayerJoined ann"), thread.end()),
                Contains(testing::StartsWith("Standard sim-en")));
    Clock::Advance(TimeSpan::FromDays(30));
    EXPECT_EQ(bob.Do("current")["state"], 3);
}

TEST_F(GuildServer, JoiningASimulatedGuildFindsItAsItWasShown) {
    const Value before = ann.Do("contest/current/leaderboard", Value::Map())["page"];
    const auto open = std::ranges::find_if(before.items(), [](const Value& entry) {
        return entry["guild"]["permission"] == 0 && entry["guild"]["members_count"].AsInt() < 15;
    });
    ASSERT_NE(open, before.items().end());
    ann.Join((*open)["guild"]["id"].AsString());
    EXPECT_EQ(ann.Guild()["members"].count(), (*open)["guild"]["members_count"].AsInt() + 1);
    EXPECT_GT((*open)["score"].AsInt(), 0);
    EXPECT_EQ(ann.Do("donations/current")["earned_xp"], (*open)["score"]);
    EXPECT_EQ(ann.Do("contest/current/leaderboard", Value::Map())["me"]["score"], (*open)["score"]);

    // Two days of talk are there to read, and the last twenty lines all differ.
    List<std::string> said;
    for (const std::string& line : Thread(ann, (*open)["guild"]["id"].AsString())) {
        if (line.starts_with("Standard ")) said.push_back(line.substr(line.find(' ', sizeof "Standard")));
    }
    EXPECT_NEAR(said.count(), 48 * 60 / 45, 1);
    EXPECT_EQ(std::set(said.end() - std::min(said.count(), 20), said.end()).size(), 20);
}

TEST_F(GuildServer, APlayersGuildFillsAndLivesTheSameHoweverOftenTheyLook) {
    const auto live = [&](int looks) {
        BeginWorld();
        OutsidePlayer founder = Player("ann");
        const std::string owls = founder.Found("Owls");
        bob.Found("Bats", true);
        for (int i = 0; i < looks; ++i) {
            Clock::Advance(TimeSpan::FromMinutes(30 * 60 / looks));
            founder.Do("current");
        }
        List<std::string> story = Thread(founder, owls);
        std::ranges::sort(story);
        story.push_back(founder.Do("donations/current")["earned_xp"].ToString());
        return story;
    };
    const List<std::string> story = live(1);
    for (const char* kind : {"PlayerJoined sim-", "Standard sim-", "PlayerDonated sim-"})
        EXPECT_THAT(story, Contains(testing::StartsWith(kind)));
    EXPECT_EQ(live(60), story);

    // In a closed guild they wait for the player's answer, and in an open one they leave seats for friends.
    EXPECT_EQ(bob.Guild()["members"].count(), 1);
    EXPECT_FALSE(bob.Guild()["requests"].empty());
    for (int i = 0; i < 3; ++i) {
        Clock::Advance(TimeSpan::FromDays(3650));
        ann.Do("current");
    }
    EXPECT_EQ(ann.Guild()["members"].count(), 20);
    EXPECT_EQ(Ranks(ann).front(), "ann2");
}
