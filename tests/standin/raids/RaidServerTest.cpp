#include "engine/time/Clock.h"
#include "online/news/NewsRecords.h"
#include "standin/server/ServerWorld.h"
#include "support/OutsideRaider.h"
#include "support/ServerTest.h"

using testing::ElementsAre;
using testing::IsEmpty;

// With the shipped raids. The easiest has two teams of four, and this graph, where 3 and 5 are supply runs of an hour:
//     10      12
//     7   8   9        1>4   2>4,5   3>5,6
//     4   5   6        4>7,8   5>8,9   6>9
//     1   2   3        7>10   8>10   9>12
class RaidServer : public ServerTest {
protected:
    static constexpr char kEasy[] = "Raid_Easy";

    RaidServer() { BeginWorld(); }
    void TearDown() override {
        ServerTest::TearDown();
        Clock::FollowSystem();
    }

    void BeginWorld() {
        Clock::Fix(DateTime(2030, 3, 5, 12, 0, 0, DateTimeKind::Utc));
        server.emplace(folder.path() / fmt::format("world{}.db", ++worlds));
    }
    OutsideRaider Player(std::string id) {
        return {[this]() -> GameServer& { return *server; }, std::move(id)};
    }
    // Ann leads and Bob is a member. It is closed, so that no simulated player walks in.
    void FoundOwls() {
        owls = ann.Found("Owls");
        bob.Join(owls);
        ann.Do("update", OutsidePlayer::Details("Owls", true));
    }
    void BeginRaid() {
        FoundOwls();
        ASSERT_EQ(ann.StartRaid(kEasy), 0);
        ASSERT_EQ(ann.JoinTeam(0), 0);
        ASSERT_EQ(bob.JoinTeam(0), 0);
    }
    static void JoinSimulatedGuild(OutsideRaider& player) {
        const Value found = player.Do("search/recommended", Value::Map({{"locale", "en_US"}}));
        for (const Value& guild : found["results"].items()) {
            if (guild["permission"] == 0 && guild["members_count"].AsInt() >= 8) {
                player.Join(guild["id"].AsString());
                return;
            }
        }
        FAIL() << "no guild is open";
    }
    static void Climb(OutsideRaider& player, double minutesForANode) {
        while (!player.Place().graph_state.reachable_nodes.empty()) {
            const List<int> open = player.Place().graph_state.reachable_nodes;
            ASSERT_TRUE(std::ranges::any_of(open, [&](int node) { return player.Enter(node) == 0; }));
            PassMinutes(minutesForANode);
            ASSERT_EQ(player.Complete(), 0);
        }
    }
    static void PassMinutes(double minutes) { Clock::Advance(TimeSpan::FromMinutes(minutes)); }

    // Each as "title: amount item, ...".
    static List<std::string> RaidLetters(OutsideRaider& player) {
        List<std::string> letters;
        for (const auto& item : FromValue<List<GvOnline::NewsItem>>(player.Do("/v2/news/inbox")["items"])) {
            if (!item.i18n.en_US.title.starts_with("Raid over")) continue;
            std::string& line = letters.emplace_back(item.i18n.en_US.title + ":");
            for (const auto& reward : item.action_definition.rewards)
                line += fmt::format(" {} {}", reward.value, reward.tag.substr(reward.tag.rfind('_') + 1));
        }
        return letters;
    }
    static List<std::string> RaidMessages(OutsideRaider& reader) {
        List<std::string> kinds;
        const Value thread = reader.ReadNode("threads//guilds//" + reader.Guild()["info"]["id"].AsString());
        for (const Value& bucket : thread["children"].items()) {
            for (const auto& [key, message] : bucket["value"].entries()) {
                if (message["type"].AsString().starts_with("Raid")) kinds.push_back(message["type"].AsString());
            }
        }
        return kinds;
    }

    OutsideRaider ann = Player("ann"), bob = Player("bob");
    std::string owls;
    int worlds = 0;
};

TEST_F(RaidServer, AnOfficerStartsOneUnlockedRaidAtATime) {
    EXPECT_EQ(ann.StartRaid(kEasy), 5009);
    FoundOwls();
    EXPECT_EQ(bob.StartRaid(kEasy), 5005);
    EXPECT_EQ(ann.StartRaid("Raid_Regular"), 5108);
    EXPECT_EQ(ann.StartRaid("Raid_Unknown"), 5108);
    EXPECT_EQ(ann.StartRaid(kEasy), 0);
    EXPECT_EQ(ann.StartRaid(kEasy), 5107);
    const GuildRaid first = *bob.Raid();
    EXPECT_EQ(first.ends_at - first.started_at, TimeSpan::FromHours(48));

    EXPECT_EQ(bob.Abandon(), 5005);
    EXPECT_EQ(ann.Abandon(), 0);
    EXPECT_FALSE(bob.Raid());
    EXPECT_EQ(ann.StartRaid(kEasy), 0);
    EXPECT_NE(ann.Raid()->battlegroups[0].id, first.battlegroups[0].id);
    EXPECT_THAT(RaidMessages(bob), ElementsAre("RaidStarted", "RaidAbandoned", "RaidStarted"));
}

TEST_F(RaidServer, ATeamHasItsSeatsAndARoomThatOnlyTheGuildReads) {
    owls = ann.Found("Owls");
    ann.StartRaid(kEasy);
    for (const char* id : {"b", "c", "d", "e"}) {
        OutsideRaider other = Player(id);
        other.Join(owls);
        EXPECT_EQ(other.JoinTeam(0), 0);
    }
    EXPECT_EQ(ann.JoinTeam(0), 5111);
    EXPECT_EQ(ann.JoinTeam(1), 0);
    EXPECT_EQ(ann.JoinTeam(1), 5100);

    const JoinedBattlegroup place = ann.Place();
    server.emplace(folder.path() / "world1.db");
    EXPECT_EQ(ann.Place().battlegroup_token, place.battlegroup_token);
    EXPECT_EQ(ann.Room(place.battlegroup_id, "nodes").count(), 11);
    EXPECT_EQ(ann.Room(place.battlegroup_id, "start")["nodes"].ToString(), "[1,2,3]");
    EXPECT_EQ(ann.Room(place.battlegroup_id, "players")["ann"]["location"], -1);

    const std::string room = fmt::format("raids//{}//{}//nodes", owls, place.battlegroup_id);
    bob.Found("Larks");
    EXPECT_EQ(bob.ReadNode(room)["error"], -3);
    EXPECT_EQ(ann.Call("/hosted/database/push", Value::Map({{"path", room}, {"value", 1}}))["code"], 403);
}

TEST_F(RaidServer, ANodeIsTakenByOneAndOpensThoseBeyondIt) {
    BeginRaid();
    EXPECT_EQ(ann.Try(RaidPaths::kStartNode, StartNodeRequest{bob.Place().battlegroup_token, 1}), 5110);
    EXPECT_EQ(ann.Enter(4), 5101);
    EXPECT_EQ(ann.Enter(11), 5101);
    EXPECT_EQ(ann.Complete(), 5106);
    EXPECT_EQ(ann.Enter(1), 0);
    EXPECT_EQ(ann.Enter(2), 5102);
    EXPECT_EQ(bob.Enter(1), 5105);
    EXPECT_EQ(ann.Bail(), 0);
    bob.Clear(1);
    EXPECT_EQ(ann.Enter(1), 5104);
    EXPECT_THAT(bob.Place().graph_state.reachable_nodes, ElementsAre(4));
    EXPECT_THAT(ann.Place().graph_state.reachable_nodes, ElementsAre(2, 3, 4));

    const NodeOfflineProgress run{.mine_offline_info = MineOfflineProgress{100, 3700}};
    ann.Enter(3);
    EXPECT_EQ(ann.Try(RaidPaths::kOfflineProgress, OfflineProgressNodeRequest{ann.Place().battlegroup_token, run}), 0);
    const std::string team = bob.Place().battlegroup_id;
    EXPECT_EQ(bob.Room(team, "progress")["3"]["barrier"]["end_ts"], 3700);
}

// Their heroes rest for two hours after a node of this raid, and leaving wakes them.
TEST_F(RaidServer, WhoeverLeavesTheGuildGivesUpTheirSeatAndWaitsForTheNext) {
    BeginRaid();
    ann.Clear(1);
    bob.Enter(3);
    const std::string team = ann.Place().battlegroup_id;
    bob.Leave();
    EXPECT_EQ(ann.Room(team, "nodes")["3"]["state"], 0);
    EXPECT_TRUE(ann.Room(team, "players")["bob"].IsNull());
    ann.Do("update", OutsidePlayer::Details("Owls"));
    bob.Join(owls);
    EXPECT_TRUE(bob.Place().battlegroup_id.empty());
    EXPECT_EQ(bob.JoinTeam(1), 5112);

    PassMinutes(2 * 60 - 1);
    EXPECT_EQ(bob.JoinTeam(1), 5112);
    PassMinutes(1);
    EXPECT_EQ(bob.JoinTeam(1), 0);
    ann.Do("members/kick", ann.About("bob"));
    bob.Join(owls);
    EXPECT_EQ(bob.JoinTeam(1), 5112);
}

TEST_F(RaidServer, ACompletionIsScoredOnceByTheServersClockAndTheNodesLength) {
    Assets::Provide("server/schedule.json",
                    R"([{"item_id": "Raid_Easy", "type": "RaidGrid"},
                        {"item_id": "Contest_RaidRally", "type": "GuildContest", "everyHours": 24, "hours": 24}])");
    BeginWorld();
    BeginRaid();
    const std::string raid = ann.Raid()->id;
    ann.Enter(1);
    bob.Enter(3);
    PassMinutes(15);
    // Before its end, as after a paid skip.
    EXPECT_EQ(bob.Complete(60), 0);
    PassMinutes(25);
    const Value request = ToValue(CompleteNodeRequest{ann.Place().battlegroup_token, 9999});
    const Value answer = ann.Do(RaidPaths::kCompleteWithDetails, request);
    PassMinutes(1);
    EXPECT_EQ(ann.Do(RaidPaths::kCompleteWithDetails, request), answer);
    EXPECT_EQ(ToJson(ann.Board(raid).entries),
              R"([{"player_id":"bob","rank":1,"score":53},{"player_id":"ann","rank":2,"score":15}])");
    EXPECT_EQ(ann.Do("contest/current/leaderboard", Value::Map())["me"]["score"], 53 + 15);

    Clock::Advance(TimeSpan::FromDays(8));
    EXPECT_THAT(ann.Board(raid).recent, IsEmpty());
    EXPECT_EQ(ann.Do(RaidPaths::kHistorical, Value::Map())["all_time"].count(), 2);
    EXPECT_EQ(ann.Try(RaidPaths::kLeaderboard, AbandonRaidRequest{"another"}), 5011);
}

TEST_F(RaidServer, AtItsEndThoseWhoScoredArePaidOnce) {
    BeginRaid();
    for (const int node : {1, 4, 8, 10}) ann.Clear(node);
    EXPECT_THAT(ann.Place().graph_state.reachable_nodes, IsEmpty());
    PassMinutes(48 * 60 - 1);
    EXPECT_TRUE(ann.Raid());
    PassMinutes(1);
    EXPECT_THAT(RaidLetters(ann), ElementsAre("Raid over: Dead End Mall: 60 SilverNugget 5 GoldNugget 400 RaidCash"));
    EXPECT_FALSE(ann.Raid());
    EXPECT_EQ(ann.Enter(2), 5108);

    Clock::Advance(TimeSpan::FromDays(30));
    EXPECT_THAT(RaidMessages(ann), ElementsAre("RaidStarted", "RaidEnded"));
    EXPECT_EQ(RaidLetters(ann).count(), 1);
    EXPECT_THAT(RaidLetters(bob), IsEmpty());
    EXPECT_FALSE(ann.Raid()) << "the next raid is for the real officer to start";
    EXPECT_EQ(ann.StartRaid("Raid_Regular"), 5108);
}

TEST_F(RaidServer, HalfOfAllNodesAreEnoughForTheTierOfAHalf) {
    BeginRaid();
    OutsideRaider cat = Player("cat");
    cat.Join(owls);
    ann.Do("members/accept", ann.About("cat", 0, "requests"));
    ASSERT_EQ(cat.JoinTeam(0), 0);
    for (const int node : {1, 4, 7, 10}) ann.Clear(node);
    for (const int node : {2, 5, 8}) bob.Clear(node);
    for (const int node : {3, 6, 9, 12}) cat.Clear(node);
    PassMinutes(48 * 60);
    EXPECT_THAT(RaidLetters(bob), ElementsAre(testing::HasSubstr(": 120 Silver")));
}

TEST_F(RaidServer, ALonePlayerAlwaysHasAWayUpAndTheirPlayDecidesTheTier) {
    struct Case {
        bool founds;
        int nodes;
        const char* prizes;
        int unlocked;
    };
    for (const auto& [founds, nodes, prizes, unlocked] : {Case{true, 4, "200 Silver", 1},
                                                          {false, 4, "200 Silver", 1},
                                                          {false, 2, "120 Silver", 1},
                                                          {true, 1, "60 Silver", 0}}) {
        SCOPED_TRACE(fmt::format("founds {}, clears {}", founds, nodes));
        BeginWorld();
        OutsideRaider lone = Player("lone");
        if (founds) {
            lone.Found("Owls");
            lone.StartRaid(kEasy);
        } else {
            JoinSimulatedGuild(lone);
        }
        PassMinutes(10 * 60);
        ASSERT_EQ(lone.JoinTeam(0), 0);
        for (int done = 0; done < nodes; ++done) {
            // The one squad node is not for everyone.
            List<int> open = lone.Place().graph_state.reachable_nodes;
            open.Remove(7);
            const auto taken = std::ranges::find_if(open, [&](int node) { return lone.Enter(node) == 0; });
            ASSERT_NE(taken, open.end());
            PassMinutes(4 * 60);
            ASSERT_EQ(lone.Complete(), 0);
        }
        PassMinutes(38 * 60 - nodes * 4 * 60);
        EXPECT_THAT(RaidLetters(lone), ElementsAre(testing::HasSubstr(fmt::format(": {}", prizes))));
        EXPECT_EQ(lone.Guild()["info"]["unlocked_raid_difficulty"], unlocked);
        EXPECT_EQ(RaidMessages(lone).Contains("RaidDifficultyUnlocked"), unlocked == 1);
        if (founds) continue;
        PassMinutes(6 * 60);
        EXPECT_EQ(lone.Raid()->raid_grid_id, "Raid_Regular");
    }
}

TEST_F(RaidServer, APlainMemberWhoClimbsEveryPathLeadsTheGuildToTheHardestRaid) {
    OutsideRaider lone = Player("lone");
    JoinSimulatedGuild(lone);
    for (const char* grid : {kEasy, "Raid_Regular", "Raid_Menacing", "Raid_Tough", "Raid_Hard", "Raid_Horror"}) {
        for (int hour = 0; hour < 7 && !lone.Raid(); ++hour) PassMinutes(60);
        ASSERT_TRUE(lone.Raid()) << grid;
        ASSERT_EQ(lone.Raid()->raid_grid_id, grid);
        ASSERT_EQ(lone.JoinTeam(0), 0);
        Climb(lone, 3 * 60);
        while (lone.Raid()) PassMinutes(60);
    }
    EXPECT_THAT(RaidLetters(lone), testing::Contains(testing::HasSubstr("Midnight Carnival: 1800 Silver")));
}

TEST_F(RaidServer, NoSimulatedMemberOutscoresAQuickClimb) {
    for (int world = 0; world < 4; ++world) {
        BeginWorld();
        OutsideRaider lone = Player(fmt::format("lone{}", world));
        PassMinutes(137 * world);
        lone.Found("Owls");
        PassMinutes(3 * 60);
        lone.StartRaid(kEasy);
        PassMinutes(60);
        ASSERT_EQ(lone.JoinTeam(0), 0);
        Climb(lone, 20);
        PassMinutes(48 * 60);
        EXPECT_THAT(RaidLetters(lone), testing::Contains(testing::HasSubstr(" 400 RaidCash"))) << world;
    }
}

TEST_F(RaidServer, SimulatedMembersAreSeenAtWorkHoweverOftenOneLooks) {
    const auto roomAfterAnHour = [&](int looks) {
        BeginWorld();
        OutsideRaider lone = Player("lone");
        JoinSimulatedGuild(lone);
        const std::string team = lone.Raid()->battlegroups[0].id;
        for (int i = 0; i < looks; ++i) {
            PassMinutes(60.0 / looks);
            lone.Raid();
        }
        return Value::Array({lone.Room(team, "nodes"), lone.Room(team, "players"), lone.Room(team, "progress")});
    };
    const Value room = roomAfterAnHour(1);
    EXPECT_EQ(room, roomAfterAnHour(12));
    EXPECT_EQ(room[1].count(), 3);
    ASSERT_FALSE(room[2].empty());
    for (const auto& [index, report] : room[2].entries())
        EXPECT_TRUE(report["mission"]["last_progression_info"]["offline_pace"] == 60 || report["barrier"].IsMap());
}

TEST_F(RaidServer, ASimulatedRaiderWhoIsKickedAndRecruitedAnewRaidsAgain) {
    ann.Found("Owls");
    PassMinutes(60);
    ann.StartRaid(kEasy);
    const auto raiders = [&] { return ann.Raid()->battlegroups[0].player_ids; };
    PassMinutes(60);
    const std::string kicked = raiders().front();
    ann.Do("members/kick", ann.About(kicked));
    ASSERT_FALSE(raiders().Contains(kicked));
    // Out of fifty thousand, it seldom is the same one.
    server->WithWorld([&](ServerWorld& world, DateTime) {
        world.database.Run(
            "INSERT INTO guild_members (guild_id, player_id, rank, at) "
            "SELECT guild_id, ?, 0, at FROM guild_members WHERE player_id = 'ann'",
            {kicked});
    });
    PassMinutes(60);
    EXPECT_TRUE(raiders().Contains(kicked));
}

TEST_F(RaidServer, TenYearsAwayLeaveOneLetterAndARaidToPlay) {
    JoinSimulatedGuild(ann);
    ann.JoinTeam(0);
    ASSERT_TRUE(ann.Enter(1) == 0 || ann.Enter(2) == 0 || ann.Enter(3) == 0);
    ann.Complete();
    // A whole number of raids and their pauses.
    Clock::Advance(TimeSpan::FromHours(54 * 1623));
    EXPECT_EQ(RaidLetters(ann).count(), 1);
    EXPECT_LE(RaidMessages(ann).count(), 3);
    EXPECT_EQ(ann.JoinTeam(0), 0);
}
