#include <atomic>

#include "battle/driver/LevelManager.h"
#include "core/events/GlobalCallbacks.h"
#include "core/events/NotificationCenter.h"
#include "engine/scene/Engine.h"
#include "engine/time/Clock.h"
#include "guilds/GuildsRaidsManager.h"
#include "guilds/client/GuildManager.h"
#include "guilds/raids/client/RaidManager.h"
#include "guilds/raids/screens/graph/RaidGraphMenu.h"
#include "heroes/roster/HeroData.h"
#include "heroes/roster/HeroesManager.h"
#include "heroes/rules/RulesManager.h"
#include "heroes/wallet/InventoryManager.h"
#include "missions/map/MapManager.h"
#include "missions/mines/MiningManager.h"
#include "missions/mines/MiningMission.h"
#include "missions/model/MissionId.h"
#include "missions/model/MissionManager.h"
#include "missions/screens/PrestigeMenu.h"
#include "online/cloud/CloudManagerRunner.h"
#include "online/hosted/FirebaseApi.h"
#include "publisher_sdk/LocalRecord.h"
#include "rewards/grant/RewardsManager.h"
#include "standin/server/ServerWorld.h"
#include "support/OnlineTest.h"
#include "support/OutsideRaider.h"
#include "telemetry/crash/CrashlyticsManager.h"
#include "telemetry/notifications/LocalNotificationsManager.h"

using testing::ElementsAre;

// The game in the easiest raid on its real server, in the first team of Ann's closed guild.
class RaidClient : public OnlineTest {
protected:
    static constexpr char kHero[] = "H_018_Billings";
    // The nodes 1 and 3.
    static constexpr char kMission[] = "Miss_Raid_Easy_A1", kSupplyRun[] = "Miss_Raid_Easy_C1";

    void BeginInGuild() {
        LaunchOnline();
        RunUntil([] { return hosted().firebaseIdSyncedWithServer(); });
        Await(guilds().RetrieveGuildState());
        ASSERT_EQ(Await(guilds().JoinGuildAsync(ann.Found("Owls"))), GuildError::NoError);
        ann.Do("update", OutsidePlayer::Details("Owls", true));
        RunUntil([] { return RaidManager::instance()->HasValidData(); });
    }
    void BeginInTeam() {
        BeginInGuild();
        ann.StartRaid("Raid_Easy");
        ann.JoinTeam(0);
        AwaitRaid();
        Show();
        ASSERT_TRUE(Await(hub().JoinRaid()));
    }
    static void AwaitRaid(double seconds = 20) {
        RunUntil([] { return raid() && raid()->LatestRetrievedLeaderboard(); }, seconds);
        RunFor(0.2);
    }
    // As the raid screens do.
    static void Show() {
        hub().SetRaidInstance(raid());
        hub().SetRaidModel(raid()->raidModel);
        hub().SetRaidRoom(raid()->RaidRoomsList()[0]);
    }
    void ComeBack() {
        WatchServer();
        RunUntilOnline();
        Await(guilds().RetrieveGuildState());
        RunUntil([] { return RaidManager::instance()->raidController != nullptr; });
        RunFor(2);
    }

    // As the pickers do.
    static void Fight() {
        ASSERT_TRUE(Await(hub().StartRaidNode(kMission, GuildsRaidsManager::NodeProgressOf(mission()))));
        mission().heroesInMission() = {kHero};
        LevelManager::instance()->StartMission(kMission);
        MapManager::instance()->HideMap();
        RunFor(0.2);
    }
    static void SendOnSupplyRun() {
        ASSERT_TRUE(Await(
            hub().StartRaidNode(kSupplyRun, GuildsRaidsManager::NodeProgressOf(run(), TimerUtility::CurrentTime()))));
        run().heroesInMission = {kHero};
        MiningManager::instance()->StartMiningMission(kSupplyRun);
    }
    static Future<void> PassLastStage() {
        LevelManager::instance()->SetCurrentLevel(11);
        return MissionManager::instance()->CheckMissionEnd();
    }
    int NodeOnServer(const char* index) {
        return ann.Room(ann.Raid()->battlegroups[0].id, "nodes")[index]["state"].AsInt();
    }
    static RawReply Refusal(int errorCode) {
        return {400, fmt::format(R"({{"code": 400, "errorCode": {}}})", errorCode)};
    }
    static RawReply Envelope(const Value& data) {
        return {200, Json::Write(Value::Map({{"code", 200}, {"data", data}}))};
    }

    static std::shared_ptr<RaidInstance> raid() {
        const auto started = RaidManager::StartedRaids();
        return started.empty() ? nullptr : started.front();
    }
    static RaidController& controller() { return *RaidManager::instance()->raidController; }
    static GuildsRaidsManager& hub() { return *GuildsRaidsManager::instance(); }
    static GuildManager& guilds() { return *OnlineManager::GuildApi(); }
    static GvOnline::FirebaseApi& hosted() { return *CloudManagerRunner::instance()->FirebaseInstance(); }
    static Mission& mission() { return *MissionManager::FindMission(kMission); }
    static MiningMission& run() { return *MiningManager::instance()->miningMissions.At(kSupplyRun); }
    static HeroData& hero() { return *HeroesManager::FindHero(kHero); }
    static int64_t cash() { return InventoryManager::generalInventory().Item(ItemIds::kRaidCash); }

    OutsideRaider ann{[this]() -> GameServer& { return server(); }, "ann"};
    std::atomic<int> dropsLeft = 1;
};

TEST_F(RaidClient, TeammatesAreSeenLiveAndOnlyOneGetsANode) {
    BeginInTeam();
    EXPECT_EQ(controller().AvailableRaids().count(), 5);
    EXPECT_EQ(Await(controller().StartRaid(raid()->raidModel)), RaidError::UnkownError);
    EXPECT_TRUE(hub().SomethingToClaimRaids());
    int changes = 0;
    raid()->joinedRoom()->OnRaidDataChangedDelegate().Register([&] { ++changes; });

    ann.Enter(1);
    EXPECT_EQ(Await(raid()->StartNode(1, {})), RaidError::RaidNodeOccupied);
    EXPECT_FALSE(raid()->raidSave->IsActiveInNode());
    ann.Complete();
    RunFor(1.5);
    EXPECT_GT(changes, 0);
    EXPECT_EQ(raid()->joinedRoom()->nodeStates().At(1).completed_by, "ann");
    EXPECT_THAT(raid()->OwnGraphState()->reachable_nodes, ElementsAre(2, 3, 4));
    EXPECT_FLOAT_EQ(GuildsRaidsManager::GetRaidCompletion(raid().get()), 1.f / 22);
    raid()->joinedRoom()->OnRaidDataChangedDelegate().UnregisterAll();

    ann.Leave();
    RunFor(1.5);
    EXPECT_FALSE(raid()->joinedRoom()->HasPlayer("ann"));
}

TEST_F(RaidClient, ABattleWhoseConfirmationIsLostStillPaysAndScoresOnce) {
    BeginInTeam();
    Fight();
    EXPECT_TRUE(Await(hub().SendNodeProgress(MissionManager::instance()->currentMission, true)));
    int floor = 0;
    GlobalCallbacks::OnRaidNodeComplete.Register([&](int reached) { floor = reached; });
    AnswerNext(RaidPaths::kCompleteWithDetails, {Refusal(5109)});
    server().Tamper([this](const ApiRequest& request, RawReply& reply) {
        if (request.path == RaidPaths::kCompleteWithDetails && reply.status == 200 && dropsLeft-- > 0)
            reply = {502, ""};
    });
    const Future<void> end = PassLastStage();
    RunUntil([&] { return end.ready(); }, 25);
    CrashlyticsManager::TakeReports();

    EXPECT_EQ(RequestsTo(RaidPaths::kCompleteWithDetails).count(), 3);
    EXPECT_TRUE(mission().finished());
    EXPECT_EQ(cash(), 50);
    EXPECT_EQ(floor, 1);
    EXPECT_EQ(raid()->LatestRetrievedLeaderboard()->front().score, 20);
    EXPECT_EQ(ann.Board(raid()->raidId()).entries.front().score, 20);

    // A server that lags behind does not take the score away.
    AnswerNext(RaidPaths::kLeaderboard, {Envelope(Json::Parse(R"({"entries": [{"player_id": "ann", "score": 5}]})"))});
    EXPECT_TRUE(Await(hub().GetRaidLeaderboard()));
    EXPECT_EQ(raid()->LatestRetrievedLeaderboard()->front().score, 20);
    EXPECT_EQ(raid()->LatestRetrievedLeaderboard()->back().rank, 2);
}

TEST_F(RaidClient, ABattleThatOnlyTheServerKnowsAsWonIsPaidOnceAtTheNextLaunch) {
    BeginInTeam();
    Fight();
    server().Tamper([](const ApiRequest& request, RawReply& reply) {
        if (request.path == RaidPaths::kCompleteWithDetails) reply = {502, ""};
    });
    PassLastStage();
    RunFor(1);
    CrashlyticsManager::TakeReports();
    ASSERT_LT(cash(), 50);

    for (int launch = 0; launch < 2; ++launch) {
        Relaunch();
        ComeBack();
        RunFor(1);
        EXPECT_EQ(cash(), 50);
        EXPECT_EQ(hero().attachedToMission(), "");
    }
}

TEST_F(RaidClient, ASupplyRunWhoseThreeTriesGoUnansweredIsPaidWhenTheServerIsBack) {
    BeginInTeam();
    SendOnSupplyRun();
    run().SkipTime(false, 3600);
    dropsLeft = 3;
    server().Tamper([this](const ApiRequest& request, RawReply& reply) {
        if (request.path == RaidPaths::kCompleteWithDetails && dropsLeft-- > 0) reply = {502, ""};
    });
    EXPECT_FALSE(Await(hub().CompleteRaidNode(kSupplyRun, 60, RaidScoreKind::Barrier), 60));
    RunUntil([] { return cash() == 40; });
    EXPECT_TRUE(run().isCollected);
    CrashlyticsManager::TakeReports();
}

TEST_F(RaidClient, ATeamThatWasJoinedWithoutAnAnswerOpensAtTheNextTry) {
    BeginInGuild();
    ann.StartRaid("Raid_Easy");
    AwaitRaid();
    Show();
    hub().ShowContentInterface(GuildsRaidsInterface::RaidGraphMenu);
    dropsLeft = 3;
    server().Tamper([this](const ApiRequest& request, RawReply& reply) {
        if (request.path == RaidPaths::kJoin && dropsLeft-- > 0) reply = {502, ""};
    });
    RaidGraphMenu& graph = *RaidGraphMenu::instance();
    const GameObject& join = *graph.gameObject().FindDescendant("Join");
    graph.JoinTeam();
    RunFor(60);
    EXPECT_TRUE(join.activeSelf());
    graph.JoinTeam();
    RunFor(1);
    EXPECT_FALSE(join.activeSelf());
    CrashlyticsManager::TakeReports();
}

TEST_F(RaidClient, AFailedNodeCallBringsTheRaidUpToDate) {
    BeginInTeam();
    dropsLeft = 3;
    server().Tamper([this](const ApiRequest& request, RawReply& reply) {
        if (request.path == RaidPaths::kStartNode && dropsLeft-- > 0) reply = {502, ""};
    });
    EXPECT_FALSE(Await(hub().StartRaidNode(kSupplyRun, {}), 60));
    EXPECT_EQ(NodeOnServer("3"), 1);
    RunFor(3);
    SendOnSupplyRun();

    // As when an older database was put in its place.
    server().WithWorld([](ServerWorld& world, DateTime) { world.database.Run("DELETE FROM raids"); });
    EXPECT_FALSE(Await(hub().CompleteRaidNode(kSupplyRun, 60, RaidScoreKind::Barrier)));
    RunUntil([] { return hero().attachedToMission().empty(); });
    CrashlyticsManager::TakeReports();
}

TEST_F(RaidClient, ASupplyRunThatWasCompletedWithoutAnAnswerIsPaidOnceThoughTheRaidIsOver) {
    BeginInTeam();
    SendOnSupplyRun();
    run().SkipTime(false, 3600);
    server().Tamper([](const ApiRequest& request, RawReply& reply) {
        if (request.path == RaidPaths::kCompleteWithDetails) reply = {502, ""};
    });
    hub().StartTask(hub().CompleteRaidNode(kSupplyRun, 60, RaidScoreKind::Barrier));
    RunFor(1);
    CrashlyticsManager::TakeReports();
    ASSERT_EQ(NodeOnServer("3"), 2);
    const Value killed = ReadSave();
    RelaunchWith([&](Value& save) {
        save = killed;
        Clock::Advance(TimeSpan::FromDays(3));
    });
    ComeBack();
    EXPECT_EQ(cash(), 40);
    Relaunch();
    ComeBack();
    EXPECT_EQ(cash(), 40);
    EXPECT_EQ(hero().attachedToMission(), "");
}

TEST_F(RaidClient, ABattleThatIsWonWhileThePlayerLeavesIsPaidOnTheMap) {
    BeginInTeam();
    Fight();
    const Future<void> end = PassLastStage();
    MapManager::instance()->MapButtonClicked(true);
    RunUntil([] { return cash() == 50; });
    EXPECT_TRUE(end.ready());
    EXPECT_FALSE(mission().started());
}

TEST_F(RaidClient, ACityIsWonWhileABattleThatThePlayerHasLeftAwaitsTheServer) {
    BeginInTeam();
    Fight();
    const Future<void> end = PassLastStage();
    MapManager::instance()->MapButtonClicked(true);
    Mission& city = *MissionManager::FindMission(MissionId::Burlington);
    city.heroesInMission() = {"H_014_Houston"};
    LevelManager::instance()->StartMission(MissionId::Burlington);
    MapManager::instance()->HideMap();
    LevelManager::instance()->SetCurrentLevel(city.nbLevels() + 1);
    MissionManager::instance()->CheckMissionEnd();
    EXPECT_FALSE(end.ready());
    EXPECT_TRUE(city.finished());
}

TEST_F(RaidClient, ARaidThatEndsPaysTheStagesWonByThenAndTheSupplyRunThatNobodyCollected) {
    BeginInTeam();
    Fight();
    MapManager::instance()->MapButtonClicked(false);
    RunFor(1);
    // Enough for six stages of ten.
    mission().save->closedAt = mission().save->offlineTimeStarted = raid()->endsAt() - TimeSpan::FromMinutes(31);
    hero().HeroSave().currentDPS = 1e30;
    MiningManager::instance()->StartMiningMission(kSupplyRun);
    for (int launch = 0; launch < 2; ++launch) {
        RelaunchWith([](Value&) { Clock::Advance(TimeSpan::FromDays(3)); });
        RunUntilOnline();
        // The hero's card looks before the raids are known.
        mission().GetOfflineProgression(Mission::GetOfflineProgressionOptions::CurrentProgress);
        ComeBack();
        EXPECT_EQ(cash(), 40);
        EXPECT_EQ(InventoryManager::generalInventory().Item("Item_Guilds_001_SilverNugget"), 2);
        EXPECT_FALSE(mission().started() || run().started);
    }
}

TEST_F(RaidClient, ASupplyRunThatTheRaidsEndCutsShortPaysNothingToWhoeverIsAwayEither) {
    BeginInTeam();
    Clock::Advance(raid()->endsAt() - TimerUtility::CurrentTime() - TimeSpan::FromMinutes(30));
    SendOnSupplyRun();
    Relaunch(TimeSpan::FromDays(1));
    ComeBack();
    EXPECT_EQ(cash(), 0);
    EXPECT_EQ(hero().attachedToMission(), "");
}

TEST_F(RaidClient, ARaidThatEndsOverAMinimisedBattlePaysWhatTheSquadHasWonSince) {
    BeginInTeam();
    Clock::Advance(raid()->endsAt() - TimerUtility::CurrentTime() - TimeSpan::FromMinutes(8));
    Fight();
    // The prize of this stage takes five waves of a minute.
    LevelManager::instance()->SetCurrentLevel(4);
    Engine::SetPaused(true);
    Clock::Advance(TimeSpan::FromMinutes(9));
    Engine::SetPaused(false);
    hero().HeroSave().currentDPS = 1e30;
    RunUntil([] { return !raid(); }, 60);
    EXPECT_EQ(InventoryManager::generalInventory().Item("Item_Guilds_001_SilverNugget"), 2);
}

TEST_F(RaidClient, ABattleGoesOnAfterALaunchWithoutAnyRaidScreen) {
    BeginInTeam();
    Fight();
    Relaunch();
    ComeBack();
    hero().RefreshMissionAttachedStatus();
    EXPECT_EQ(hero().attachedToMission(), kMission);
    LevelManager::instance()->StartMission(kMission);
    EXPECT_TRUE(Await(hub().SendNodeProgress(MissionManager::instance()->currentMission, false)));
    PassLastStage();
    RunUntil([] { return mission().finished(); });
    hub().AddHeroCooldown(kHero);
    EXPECT_TRUE(hub().IsHeroInCooldown(kHero));
}

TEST_F(RaidClient, GivingABattleUpFreesItsNodeAndItsHeroes) {
    BeginInTeam();
    Fight();
    PrestigeMenu::instance()->Prestige();
    RunFor(5);
    EXPECT_EQ(NodeOnServer("1"), 0);
    EXPECT_FALSE(mission().started());
    EXPECT_EQ(hero().attachedToMission(), "");

    // The raid's end must not call them back from where they went next.
    hero().SetAttachedToMission("Miss_Mine_01");
    raid()->ResetAllRaidNodes();
    EXPECT_EQ(hero().attachedToMission(), "Miss_Mine_01");
}

TEST_F(RaidClient, AStagePaysOnceARaidAlsoIfTheGameIsKilledAfterARetreat) {
    BeginInTeam();
    Fight();
    const auto passFourthStage = [] {
        RewardsManager::instance()->CollectBreadcrumbReward(kMission, 4);
        return InventoryManager::generalInventory().Item(ItemIds::kSilverNugget);
    };
    EXPECT_EQ(passFourthStage(), 2);
    Save();
    const Value beforeRetreat = ReadSave();
    ASSERT_EQ(Await(raid()->BailNode()), RaidError::NoError);
    RelaunchWith([&](Value& save) { save = beforeRetreat; });
    ComeBack();
    EXPECT_FALSE(mission().started());
    EXPECT_EQ(passFourthStage(), 2);

    raid()->ResetAllRaidNodes();
    EXPECT_EQ(passFourthStage(), 4);
}

TEST_F(RaidClient, ABattleThatIsWonDuringARetreatCountsOnlyIfTheNodeIsNotReleased) {
    BeginInTeam();
    for (const bool released : {true, false}) {
        Fight();
        released ? AnswerNext(RaidPaths::kBail, {{502, ""}}) : AnswerNext(RaidPaths::kBail, {Refusal(5000)});
        PrestigeMenu::instance()->Prestige();
        const Future<void> end = PassLastStage();
        RunUntil([&] { return end.ready(); }, 25);
        EXPECT_EQ(RequestsTo(RaidPaths::kCompleteWithDetails).count(), released ? 0 : 1);
        EXPECT_EQ(cash(), released ? 0 : 50);
        RunFor(5);
        EXPECT_EQ(hero().attachedToMission(), released ? "" : kMission);
        CrashlyticsManager::TakeReports();
    }
}

TEST_F(RaidClient, HeroesRestAfterASupplyRunAlsoAcrossALaunch) {
    BeginInTeam();
    SendOnSupplyRun();
    const auto report = raid()->joinedRoom();
    RunUntil([&] { return report->progressStates().Contains(3); });
    EXPECT_EQ(report->progressStates().At(3).barrier->end_ts - report->progressStates().At(3).barrier->start_ts, 3600);
    EXPECT_FALSE(hub().SomethingToClaimRaids());
    run().SkipTime(false, 3600);
    EXPECT_TRUE(hub().SomethingToClaimRaids());
    ASSERT_TRUE(Await(hub().CompleteRaidNode(kSupplyRun, 60, RaidScoreKind::Barrier)));
    MiningManager::instance()->FinishMission(kSupplyRun);
    EXPECT_EQ(cash(), 40);
    const auto hoursLeft = [] {
        return (DateTime::FromBinary(hub().GetHeroCooldownTime(kHero)) - TimerUtility::CurrentTime()).totalHours();
    };
    EXPECT_NEAR(hoursLeft(), 2, 0.01);

    Relaunch();
    ComeBack();
    hub().UpdateHeroCooldown(kHero, 1);
    EXPECT_NEAR(hoursLeft(), 1, 0.01);
    hub().UpdateHeroCooldown(kHero, 1);
    EXPECT_FALSE(hub().IsHeroInCooldown(kHero));
}

TEST_F(RaidClient, TheRaidRulesChangeRestsRunsAndCashByTheirPercent) {
    BeginInTeam();
    for (const char* id : {"Rule_TakeFive", "Rule_TravelLight", "Rule_PassTheHat"}) {
        Rule& rule = *RulesManager::instance()->rules.At(id);
        rule.isUnlocked = true;
        rule.currentLevel = 5;
    }
    NotificationCenter::PostNotification("InvalidateCache");

    SendOnSupplyRun();
    EXPECT_NEAR(run().ComputeTimeLeft().totalMinutes(), 60 * 0.9, 0.1);
    run().SkipTime(false, 3600);
    ASSERT_TRUE(Await(hub().CompleteRaidNode(kSupplyRun, 60, RaidScoreKind::Barrier)));
    MiningManager::instance()->FinishMission(kSupplyRun);
    const TimeSpan rest = DateTime::FromBinary(hub().GetHeroCooldownTime(kHero)) - TimerUtility::CurrentTime();
    EXPECT_NEAR(rest.totalHours(), 2 * 0.9, 0.01);

    const int64_t before = cash();
    for (int times = 1; times <= 2; ++times) {
        RewardsManager::instance()->CollectBreadcrumbReward(kMission, 10, true);
        EXPECT_EQ(cash() - before, times * 60);
        mission().UnclaimBreadcrumbs();
    }
}

TEST_F(RaidClient, ACrashBetweenTheServerAndTheSaveIsRepairedAtTheNextLaunch) {
    BeginInTeam();
    Save();
    const Value beforeStart = ReadSave();
    SendOnSupplyRun();
    RelaunchWith([&](Value& save) { save = beforeStart; });
    ComeBack();
    EXPECT_EQ(NodeOnServer("3"), 0);

    SendOnSupplyRun();
    Save();
    const Value beforeCompletion = ReadSave();
    ASSERT_EQ(Await(raid()->CompleteNode(60, RaidScoreKind::Barrier)), RaidError::NoError);
    RelaunchWith([&](Value& save) { save = beforeCompletion; });
    ComeBack();
    EXPECT_TRUE(run().isCollected);
    EXPECT_EQ(cash(), 40);
    EXPECT_EQ(hero().attachedToMission(), "");
    EXPECT_EQ(NodeOnServer("3"), 2);
}

TEST_F(RaidClient, TheGraphsChecksGiveUpANodeThatOnlyOneSideKnows) {
    BeginInTeam();
    Await(raid()->StartNode(1, {}));
    AnswerNext(RaidPaths::kBail, {Refusal(5110)});
    Await(hub().IsDataConsistentOnServer());
    EXPECT_EQ(NodeOnServer("1"), 1);
    Await(hub().IsDataConsistentOnServer());
    EXPECT_EQ(NodeOnServer("1"), 0);

    SendOnSupplyRun();
    hub().CheckForConsistentDataOnLocal();
    Await(hub().IsDataConsistentOnServer());
    EXPECT_TRUE(run().started);
    Await(raid()->BailNode());
    hub().CheckForConsistentDataOnLocal();
    EXPECT_FALSE(run().started);
}

TEST_F(RaidClient, ARaidThatEndsInBattleIsAnnouncedOnceAndResetsIt) {
    BeginInTeam();
    Fight();
    const auto ended = raid();
    int removals = 0;
    controller().OnRaidInstanceWillBeRemoved.Register([&](std::shared_ptr<RaidInstance>) { ++removals; });
    Value listed = ann.Do(RaidPaths::kActive);
    listed.At("raids").At(0).Set("state", "Ended");
    AnswerNext(RaidPaths::kActive, {Envelope(listed), Envelope(listed)});
    Await(controller().RefreshActiveRaids());
    Await(controller().RefreshActiveRaids());

    EXPECT_EQ(removals, 1);
    EXPECT_FALSE(raid());
    EXPECT_FALSE(mission().started());
    EXPECT_FALSE(MissionManager::CurrentMission());
    EXPECT_EQ(hero().attachedToMission(), "");
    EXPECT_TRUE(profile().raidSave.diskSavesCache.empty());
    RunFor(1);
}

TEST_F(RaidClient, ARaiderIsRemindedTwoMinutesAfterTheEnd) {
    BeginInTeam();
    profile().notificationSettings.userPolicyAccepted = true;
    LocalNotificationsManager::ApplicationPaused(true);
    List<Value> reminders = LocalRecord::Read("notifications", "schedule");
    reminders.RemoveIf([](const Value& each) { return each["title"].AsString() != "The raid is over"; });
    ASSERT_EQ(reminders.count(), 1);
    EXPECT_NEAR(reminders[0]["delay"].AsInt(), 48 * 3600 + 120, 30);
}

TEST_F(RaidClient, HeroesComeHomeWhenTheRaidOrTheGuildIsLostWhileTheGameIsClosed) {
    BeginInTeam();
    SendOnSupplyRun();
    Relaunch(TimeSpan::FromDays(3));
    ComeBack();
    EXPECT_FALSE(run().started);
    EXPECT_EQ(hero().attachedToMission(), "");

    ann.StartRaid("Raid_Easy");
    AwaitRaid();
    Show();
    ASSERT_TRUE(Await(hub().JoinRaid()));
    SendOnSupplyRun();
    ann.Do("members/kick", ann.About(OnlineManager::PlayerId()));
    Relaunch();
    ComeBack();
    EXPECT_FALSE(run().started);
    EXPECT_EQ(hero().attachedToMission(), "");
}

TEST_F(RaidClient, AnOfficerWhoIsKickedWhileTheRaidStartsIsNotLeftWaiting) {
    BeginInGuild();
    ann.Do("members/promote", ann.About(OnlineManager::PlayerId(), 1));
    Await(guilds().RetrieveGuildState());
    server().Tamper([this](const ApiRequest& request, RawReply& reply) {
        if (request.path == RaidPaths::kStart && dropsLeft-- > 0) reply = {502, ""};
    });
    hub().SetRaidModel(controller().AvailableRaids().At("Raid_Easy"));
    hub().StartRaid();
    RunUntil([&] { return dropsLeft == 0; });
    ann.Do("members/kick", ann.About(OnlineManager::PlayerId()));
    RunFor(20);
    EXPECT_FALSE(guilds().IsMember());
    const auto popup = Scenes::FindFirst<BlockingGuildPopup>();
    EXPECT_FALSE(popup && popup->IsWaiting());
}

TEST_F(RaidClient, LeavingTheGuildDuringARefreshDropsTheRaid) {
    BeginInTeam();
    SendOnSupplyRun();
    const auto refresh = Tasks::Start(controller().RefreshActiveRaids());
    Await(guilds().LeaveGuildAsync());
    RunUntil([&] { return refresh.ready() && !raid(); });
    EXPECT_FALSE(run().started);
    EXPECT_EQ(controller().AvailableRaids().count(), 6);
}

TEST_F(RaidClient, AnAnswerMayComeAfterTheSeatWasGivenUpAndTheGuildJoinedAgain) {
    BeginInTeam();
    ann.Do("update", OutsidePlayer::Details("Owls"));
    server().Tamper([this](const ApiRequest& request, RawReply& reply) {
        if (request.path == RaidPaths::kBail && dropsLeft-- > 0) reply = {502, ""};
    });
    const auto answer = hub().StartTask(raid()->BailNode());
    RunUntil([&] { return dropsLeft == 0; });
    const std::string guildId = guilds().LatestGuildId();
    Await(guilds().LeaveGuildAsync());
    RunFor(2);
    ASSERT_EQ(Await(guilds().JoinGuildAsync(guildId)), GuildError::NoError);
    RunUntil([&] { return answer.ready(); }, 20);
    EXPECT_EQ(answer.result(), RaidError::NoError);
}

TEST_F(RaidClient, AReplyWithoutItsListChangesNothingAndIsAskedForAgain) {
    BeginInTeam();
    const int asked = RequestsTo(RaidPaths::kActive).count();
    AnswerNext(RaidPaths::kActive, {Envelope(Value::Map())});
    for (int i = 0; i < 3; ++i) RaidManager::instance()->RequestRefresh();
    RunFor(29);
    EXPECT_TRUE(raid());
    EXPECT_EQ(RequestsTo(RaidPaths::kActive).count(), asked + 1);
    RunFor(3);
    EXPECT_EQ(RequestsTo(RaidPaths::kActive).count(), asked + 2);
}

TEST_F(RaidClient, AJoinGivesUpWhenTheRoomNeverListsThePlayer) {
    BeginInGuild();
    ann.StartRaid("Raid_Easy");
    AwaitRaid();
    AnswerNext(RaidPaths::kJoin, {Envelope(Json::Parse(R"({"raids": []})"))});
    EXPECT_EQ(Await(controller().JoinRaid(raid()->RaidRoomsList()[0], false), 31),
              RaidError::MaximumRetryAttemptsReached);
}

TEST_F(RaidClient, TheRoomsOpenAgainAfterASignInAndAfterAFailedRead) {
    BeginInTeam();
    hosted().SignOut();
    server().Tamper([this](const ApiRequest& request, RawReply& reply) {
        if (request.body["queries"][0]["path"].AsString().ends_with("1//nodes") && dropsLeft-- > 0) reply = {502, ""};
    });
    RunUntil([] { return !raid()->joinedRoom()->IsLive(); });
    ann.Clear(2);
    RunUntil([] { return raid()->joinedRoom()->CompletedNodeCount() == 1; }, 40);
    EXPECT_LE(dropsLeft, 0);
}

TEST_F(RaidClient, ADamagedSaveIsReportedAndReplaced) {
    BeginInTeam();
    const std::string id = raid()->raidId();
    RelaunchWith([&](Value& save) { save.At("RaidSaves").At(id).Set("save", "{broken"); });
    ComeBack();
    AwaitRaid(40);
    EXPECT_TRUE(raid()->HasJoinedData());
    EXPECT_THAT(CrashlyticsManager::TakeReports(), testing::Contains(testing::HasSubstr("[raidSaveDict = 1]")));
}

TEST_F(RaidClient, NothingCallsToARaidWhoseTeamsAreFull) {
    LaunchOnline();
    RunUntil([] { return hosted().firebaseIdSyncedWithServer(); });
    Await(guilds().RetrieveGuildState());
    const std::string owls = ann.Found("Owls");
    ASSERT_EQ(Await(guilds().JoinGuildAsync(owls)), GuildError::NoError);
    RunUntil([] { return RaidManager::instance()->HasValidData(); });
    ann.StartRaid("Raid_Easy");
    ann.JoinTeam(0);
    const auto join = [&](int number) {
        OutsideRaider other([this]() -> GameServer& { return server(); }, fmt::format("raider{}", number));
        other.Join(owls);
        EXPECT_EQ(other.JoinTeam(number < 4 ? 0 : 1), 0);
    };
    for (int number = 1; number < 7; ++number) join(number);
    AwaitRaid();
    EXPECT_TRUE(hub().SomethingToClaimRaids());

    join(7);
    RunFor(3);
    EXPECT_FALSE(hub().SomethingToClaimRaids());
    Show();
    EXPECT_FALSE(Await(hub().JoinRaid()));
}
