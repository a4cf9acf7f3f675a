/*
 * Exercises the tournament manager against scripted server replies and a clock that the tests move
 * by hand. Joining, scores, standings, upgrades and rushes share one saved state and one wallet,
 * and relaunches show which parts last. Finish runs a routine to its end, while StartRoutine
 * leaves it under way so that a test can change something in between. A reply queued with
 * AnswerNext has to be in place before the call that will use it.
 */
#include "TournamentTest.h"
#include "liveops/tournament/CruxPurchases.h"
#include "liveops/tournament/CruxSaveObject.h"
#include "liveops/tournament/CruxTier.h"
#include "publisher_sdk/LocalRecord.h"
#include "state/startup/GameLoadingManager.h"
#include "telemetry/crash/CrashlyticsManager.h"

using TournamentClient = TournamentTest;
using enum Crux::UpgradeType;

TEST_F(TournamentClient, TheWeeksSaveOutlastsARelaunchButNotTheWeek) {
    LaunchTournament();
    Hold(Crux::kKnuckle, 40);
    Finish(crux().JoinTournament(1));
    // Joining empties the balance left from before, so the 40 are gone.
    EXPECT_EQ(Held(Crux::kKnuckle), 0);
    EXPECT_EQ(crux().joinedBucketId, fmt::format("{}-1-0", crux().GetTournamentId()));
    crux().UpgradeCruxStat(eGameSpeed);
    crux().SaveHeroSlot("H_014_Houston", CruxManager::Slot2);
    crux().IncreaseNbRuns();
    profile().tutorialChangeName = true;
    // Set after the join, so the relaunch has to keep these 9 and not clear them as joining did.
    Hold(Crux::kKnuckle, 9);

    // Five hours on, it is still the same week, so everything saved must return.
    RelaunchTournament(TimeSpan::FromHours(5));
    EXPECT_EQ(std::tuple(crux().GetJoinedTier(), crux().GetNbRunsInCurrentTournament(), Held(Crux::kKnuckle)),
              std::tuple(1, 1, 9));
    EXPECT_FLOAT_EQ(crux().GetStatValue(eGameSpeed), 1.1f);
    EXPECT_EQ(crux().GetSavedSlotHero(CruxManager::Slot2), "H_014_Houston");
    EXPECT_TRUE(profile().tutorialChangeName);

    // As on a new device: the server knows of the league, and the rest starts over.
    RelaunchWith([](Value& save) { save.Set("crux", Value()); });
    RunUntil([] { return crux().IsJoined(); });
    // The league returns from the server, but the upgrade level lived only in the save that was
    // removed and falls to 0.
    EXPECT_EQ(std::pair(crux().GetJoinedTier(), crux().GetUpgradeLevel(eGameSpeed)), std::pair(1, 0));

    crux().UpgradeCruxStat(eGameSpeed);
    const std::string lastWeek = *crux().SerializeSave();
    RelaunchTournament(TimeSpan::FromDays(7));
    EXPECT_FALSE(crux().IsJoined());
    // The old week's save stays as it was until the next join, which is what resets the upgrades.
    EXPECT_EQ(crux().SerializeSave(), lastWeek);
    // Without a joined tournament there is no stat to read, and asking is an error instead of a
    // default value.
    EXPECT_THROW(crux().GetStatValue(eGameSpeed), GameError);
    Finish(crux().JoinTournament(0));
    EXPECT_EQ(crux().GetUpgradeLevel(eGameSpeed), 0);
}

TEST_F(TournamentClient, KeepsTheBestUnpostedScoreUntilTheServerHasIt) {
    LaunchJoined();
    crux().SetSessionScore(700);
    // A lower score must not replace the waiting one.
    crux().SetSessionScore(300);
    EXPECT_EQ(crux().SessionScore(), 700);

    // A refused post must leave the score waiting, or the run's result would be lost.
    AnswerNext("/v2/tournaments/score", {Refusal(400)});
    Finish(crux().PostScore());
    EXPECT_EQ(crux().SessionScore(), 700);

    RelaunchTournament();
    // No post is asked for here: the relaunch itself delivers the 700 and then clears the waiting
    // score.
    EXPECT_EQ(std::pair(crux().GetCurrentScoreInJoinedTournament(), crux().SessionScore()), std::pair(700L, 0L));
    // Equalling the posted score is not enough; 701 is the first worth sending.
    crux().SetSessionScore(700);
    EXPECT_EQ(crux().CanPostScore(), CruxManager::CanPostStatus::eNoHighScore);
    crux().SetSessionScore(701);
    EXPECT_EQ(crux().CanPostScore(), CruxManager::CanPostStatus::eCanPost);

    // As of a run that ended in the background.
    online().RemoveState(OnlineManager::ValidServerTime);
    const RoutineHandle post = crux().StartRoutine(crux().PostScore());
    // The post has to wait while the server's time is unknown and go through by itself once it is
    // back.
    RunFor(0.5);
    online().SetState(OnlineManager::ValidServerTime);
    RunUntil([&] { return post.IsDone(); });
    EXPECT_EQ(crux().GetCurrentScoreInJoinedTournament(), 701);
}

TEST_F(TournamentClient, PostsABetterScoreThatCameUnderTheLastCall) {
    LaunchJoined();
    crux().SetSessionScore(700);
    const RoutineHandle first = crux().StartRoutine(crux().PostScore());
    // The better score arrives while the first post is still under way, so neither that post's
    // reply nor its clean-up may discard the 900.
    crux().SetSessionScore(900);
    Finish(crux().PostScore());
    RunUntil([&] { return first.IsDone(); });
    EXPECT_EQ(crux().GetCurrentScoreInJoinedTournament(), 900);
}

TEST_F(TournamentClient, FetchesTheStandingsAtMostEveryTwoMinutes) {
    LaunchJoined();
    const auto fetchAfter = [&](double seconds) {
        Clock::Advance(TimeSpan::FromSeconds(seconds));
        Finish(crux().RefreshLeaderboard());
        return RequestsTo("/v2/tournaments/results").count();
    };
    // The waits add up: 117 s is too early, and 3 s more makes the 120 s at which the first
    // request goes out.
    EXPECT_EQ(fetchAfter(117), 0);
    AnswerNext("/v2/tournaments/results", {Refusal(400)});
    EXPECT_EQ(fetchAfter(3), 1);
    // The refusal did not start a new interval, so the next call asks again at once. That one
    // succeeds, and the call after it sends nothing.
    EXPECT_EQ(fetchAfter(0), 2);
    EXPECT_EQ(fetchAfter(0), 2);
}

TEST_F(TournamentClient, AtTheEndOfTheWeekItWaitsForTheNext) {
    LaunchTournament();
    const int week = crux().GetTournamentId();
    int expiries = 0;
    GlobalCallbacks::OnTournamentExpired.Register([&](GvOnline::Tournament*) { ++expiries; });
    // Joining closes for the last 30 seconds, so 31 and 29 test either side of the limit.
    SkipToSecondsBeforeEnd(31);
    EXPECT_EQ(crux().CanJoinTournament(), CruxManager::CanJoinStatus::eCanJoin);
    SkipToSecondsBeforeEnd(29);
    EXPECT_EQ(crux().CanJoinTournament(), CruxManager::CanJoinStatus::eTournamentWillExpire);

    SkipToSecondsBeforeEnd(0);
    // For the first minute after the end no new week is scheduled, and the expiry must be
    // announced once, not on every check.
    RunFor(60);
    EXPECT_EQ(expiries, 1);
    EXPECT_FALSE(crux().ScheduledTournament());
    RunFor(3);
    ASSERT_TRUE(crux().ScheduledTournament());

    Clock::Advance(crux().ScheduledTournament()->start_time.AddSeconds(-19) - TimerUtility::CurrentTime());
    OpenHub();
    // The prefix matches 10 to 19 seconds, which leaves room for the time that opening the hub
    // takes from the 19.
    EXPECT_THAT(TextOf("TournamentPending/Panel/Buttons/Go/Face/Label"), testing::StartsWith("Starts in 0m 1"));
    RunFor(22);
    EXPECT_FALSE(Shows("TournamentPending"));
    EXPECT_EQ(crux().GetTournamentId(), week + 1);
}

TEST_F(TournamentClient, StartsUpOnOddReplies) {
    LaunchJoined();
    // A reply with default fields means that nothing was joined; the current week's data must
    // still be usable.
    GvOnline::GetLastJoinedTournamentResult bare;
    AnswerNext("/v2/tournaments/recent", {Reply(bare)});
    RestartTournament();
    EXPECT_TRUE(crux().HasValidTournamentData() && !crux().IsJoined());

    // A real reply serves as the base, so only the three damaged parts differ from a normal
    // launch.
    auto joined = *Await(online().GetLastJoinedTournament()).payload;
    joined.bucket_token = "no token";
    joined.tournament->rules.clear();
    joined.leaderboard.clear();
    AnswerNext("/v2/tournaments/recent", {Reply(joined)});
    RestartTournament();
    EXPECT_TRUE(crux().IsJoined() && !crux().joinedBucketId);
    // An empty board gives rank -1, and a stat gives 0 once the rules are gone, instead of
    // failing.
    EXPECT_EQ(std::pair(crux().GetCurrentRankInJoinedTournament(), crux().GetStatValue(eHeroScore)),
              std::pair(-1, 0.f));
    OpenHub();
    EXPECT_FALSE(Shows("Progress/Content/Column/Week/Standing/Player"));
    Tap("Progress/Content/Column/Tabs/Other");
    EXPECT_TRUE(Shows("Pages/Leaderboard") && !Shows("Home/Player"));

    // Code 4001 turns opening the hub into an update notice, and the menu stays closed.
    AnswerNext("/v2/tournaments/recent", {Refusal(400, 4001)});
    RestartTournament();
    OpenHub();
    EXPECT_EQ(TextOf("InfoPopup/Panel/Ribbon/Title"), "Update needed");
    EXPECT_FALSE(hub().IsInCruxMenu());
}

TEST_F(TournamentClient, TheFreeRunComesBackAfterMidnight) {
    LaunchJoined();
    // Second 86399 of the day is 23:59:59. One second later it is exactly midnight and the run is
    // still used; it returns only past midnight.
    Clock::Advance(TimerUtility::CurrentTime().date().AddSeconds(86399) - TimerUtility::CurrentTime());
    crux().UseFreeTicket();
    Clock::Advance(TimeSpan::FromSeconds(1));
    EXPECT_FALSE(crux().HasFreeRun());
    Clock::Advance(TimeSpan::FromSeconds(1));
    EXPECT_TRUE(crux().HasFreeRun());
}

TEST_F(TournamentClient, ALeagueOpensWithFourOwnedHeroesOfItsStars) {
    LaunchTournament();
    EXPECT_EQ(CruxTier::GetHighestUnlockedTier(), 1);
    // One hero has four stars and the others five, so the weakest of the four decides: league 4
    // opens.
    for (const std::string& id : kTeam) Recruit(id, id == kTeam[0] ? 4 : 5);
    EXPECT_EQ(CruxTier::GetHighestUnlockedTier(), 4);
    EXPECT_FALSE(CruxTier::IsTierUnlocked(6));
    // Each league must point to a mission that exists and is played in the tournament's mode.
    for (int league = 0; CruxTier::Exists(league); ++league)
        EXPECT_EQ(MissionManager::FindMission(crux().FindLeague(league)->missionId)->gameMode(), GameMode::Crux);
}

TEST_F(TournamentClient, AnUpgradeHasEightLevelsAndCostsBothCurrencies) {
    LaunchJoined();
    Hold(Crux::kKnuckle, 5);
    Hold(Crux::kGoldBullet, 1);
    EXPECT_FALSE(crux().IsUpgradePossible() || Crux::BuyUpgrade(eHeroStartLevel));
    Hold(Crux::kKnuckle, 1000);
    Hold(Crux::kGoldBullet, 100);
    // The ninth purchase must fail and cost nothing, so the totals below, 152 and 62, are the
    // price of eight levels.
    for (int level = 1; level <= 9; ++level) EXPECT_EQ(Crux::BuyUpgrade(eHeroStartLevel), level <= 8);
    EXPECT_EQ(std::pair(Held(Crux::kKnuckle), Held(Crux::kGoldBullet)), std::pair(1000L - 152, 100L - 62));
    // The stat starts at 15 and gains 3 a level: 15 + 24 = 39.
    EXPECT_EQ(crux().GetStatValue(eHeroStartLevel), 15 + 8 * 3);
    const Value reported = LocalRecord::Read("analytics", "crux_contest").front();
    EXPECT_EQ(reported["properties"]["action"], "upgrade_bonus");
    EXPECT_EQ(reported["economy"][0]["amount"], "-5");
}

TEST_F(TournamentClient, ARushIsPaidByTheFreeRunThenATicketThenSugarloafs) {
    LaunchJoined();
    // Each paid rush below adds 3 and 7, so the first drop pays more than the 1 set here while the
    // second pays as set.
    crux().SetRunDrops(1, 7);
    Hold(ItemIds::kCruxTicket, 1);
    Hold(ItemIds::kSugarloaf, 99);
    // The price is asked for anew each time, so it moves on as the cheaper means run out.
    const auto rush = [] {
        Crux::Rush(Crux::GetRushRoundPrice());
        return List<int64_t>{Held(ItemIds::kCruxTicket), Held(ItemIds::kSugarloaf), Held(Crux::kKnuckle),
                             Held(Crux::kGoldBullet), crux().GetNbRunsInCurrentTournament()};
    };
    EXPECT_THAT(rush(), testing::ElementsAre(1, 99, 3, 7, 1));
    EXPECT_THAT(rush(), testing::ElementsAre(0, 99, 6, 14, 2));
    EXPECT_THAT(rush(), testing::ElementsAre(0, 49, 9, 21, 3));
    // With 49 left, the price of 50 cannot be met, so neither the rewards nor the run count may
    // change.
    EXPECT_THAT(rush(), testing::ElementsAre(0, 49, 9, 21, 3));
}
