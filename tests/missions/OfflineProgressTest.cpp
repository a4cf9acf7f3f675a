#include "battle/driver/LevelManager.h"
#include "battle/modes/GameModeManager.h"
#include "battle/modes/RuleSet.h"
#include "battle/zombies/ZombieNumbers.h"
#include "core/events/GlobalCallbacks.h"
#include "missions/idle/OfflineProgressionManager.h"
#include "publisher_sdk/LocalRecord.h"
#include "state/tuning/GameVars.h"
#include "support/MissionTest.h"
#include "telemetry/notifications/LocalNotificationsManager.h"

// A wave takes 60 seconds away, a stage has five, and Burlington has ten stages.
class OfflineProgressTest : public MissionTest {
protected:
    using Options = Mission::GetOfflineProgressionOptions;

    OfflineProgressTest() {
        Finish({MissionId::FTUE});
        Begin(MissionId::Burlington);
        city().save->closedAt = city().save->offlineTimeStarted = TimerUtility::CurrentTime();
        SetDamage(1e30);
    }

    static Mission& city() { return mission(MissionId::Burlington); }
    static Mission::OfflineProgressionInfo CatchUp() { return city().GetOfflineProgression(Options::CurrentProgress); }
    static void SetDamage(GVNumber perSecond) { HeroesManager::FindHero(kHero)->HeroSave().currentDPS = perSecond; }
};

TEST_F(OfflineProgressTest, WavesAreAppliedOnceAndTheRestOfAWaveCarriesOver) {
    Clock::Advance(TimeSpan::FromSeconds(600));
    const auto gained = CatchUp();
    EXPECT_EQ(gained.waveCount, 9);
    EXPECT_EQ(gained.levelCount, 1);
    EXPECT_EQ(gained.offlineTimeLeft, 540);
    EXPECT_EQ(city().currentLevel(), 2);
    EXPECT_EQ(city().currentWaveForLevel(), 5);
    EXPECT_EQ(CatchUp().waveCount, 9);

    const auto best = city().GetOfflineProgression(Options::MaximumAchievable);
    EXPECT_EQ(best.waveCount, 41);
    EXPECT_EQ(best.levelReached, 11);

    Clock::Advance(TimeSpan::FromSeconds(1));
    EXPECT_EQ(CatchUp().levelReached, 3);
    Clock::Advance(TimeSpan::FromDays(30));
    EXPECT_EQ(CatchUp().levelReached, 11);
    EXPECT_EQ(missions().GetOfflineTimePassed(city(), true), TimeSpan::FromHours(8));
}

TEST_F(OfflineProgressTest, TheSquadStopsAtTheFirstStageThatIsTooHealthy) {
    const GVNumber health = ZombieNumbers::instance()->GetZombiesHealth(WaveType::Standard, &city(), 4);
    SetDamage(health * (0.99f / GameVars::offlineZombiePacing()));
    city().heroesInMission().push_back("H_Gone");
    Clock::Advance(TimeSpan::FromHours(5));
    EXPECT_EQ(CatchUp().waveCount, 15);
    EXPECT_EQ(city().currentLevel(), 4);
}

TEST_F(OfflineProgressTest, ATournamentRunLeavesOtherSquadsTheirOwnZombies) {
    const GVNumber health = ZombieNumbers::instance()->GetZombiesHealth(WaveType::Standard, &city(), 4);
    SetDamage(health * (0.99f / GameVars::offlineZombiePacing()));
    missions().ChangeCurrentMission("Miss_ZiRU_01");
    LevelManager::instance()->currentGameRules = GameModeManager::instance()->GetGameRules(GameMode::Crux);
    Clock::Advance(TimeSpan::FromHours(5));
    EXPECT_EQ(CatchUp().waveCount, 15);
}

TEST_F(OfflineProgressTest, TheForecastIsTheStageWhereTheSquadGetsStuck) {
    SetDamage(ZombieNumbers::instance()->GetZombiesHealth(WaveType::Standard, &city(), 10) *
              (0.99f / GameVars::offlineZombiePacing()));
    city().save->currentWaveForLevel = 4;
    EXPECT_EQ(city().GetOfflineProgression(Options::MaximumAchievable).levelReached, 10);

    profile().notificationSettings = {.userPolicyAccepted = true, .missionsOn = true};
    LocalNotificationsManager::ApplicationPaused(true);
    const List<Value> reminders = LocalRecord::Read("notifications", "schedule");
    ASSERT_EQ(reminders.count(), 1);
    EXPECT_EQ(reminders[0]["title"].AsString(), "Stuck in Burlington");
    // Two waves of the first stage, and eight stages.
    EXPECT_EQ(reminders[0]["delay"].ToString(), "2520");

    Clock::Advance(TimeSpan::FromHours(8));
    const auto gained = CatchUp();
    EXPECT_EQ(gained.levelReached, 10);
    EXPECT_EQ(gained.levelCount, 9);
}

TEST_F(OfflineProgressTest, ASquadThatHasGrownIsNoLongerReportedStuck) {
    profile().notificationSettings = {.userPolicyAccepted = true, .missionsOn = true};
    SetDamage(ZombieNumbers::instance()->GetZombiesHealth(WaveType::Standard, &city(), 10) *
              (0.99f / GameVars::offlineZombiePacing()));
    LocalNotificationsManager::ApplicationPaused(true);
    SetDamage(1e30);
    LocalNotificationsManager::ApplicationPaused(true);

    const List<Value> reminders = LocalRecord::Read("notifications", "schedule");
    ASSERT_EQ(reminders.count(), 2);
    EXPECT_EQ(reminders[0]["title"].AsString(), "Stuck in Burlington");
    EXPECT_EQ(reminders[1]["title"].AsString(), "Burlington is clear!");
}

TEST_F(OfflineProgressTest, TheZeppelinAndSkillsQuickenThePace) {
    const DateTime left = city().closedAt();
    profile().zeppelinTime = {left, left.AddSeconds(130)};
    Clock::Advance(TimeSpan::FromSeconds(300));
    // 60 + 30 + 30 + 30 + 60 + 60.
    EXPECT_EQ(CatchUp().offlineTimeLeft, 270);
    EXPECT_EQ(city().wavesProgressedOffline(), 6);

    city().save->offlineAccelerationSeconds = 70;
    EXPECT_EQ(OfflineProgressionManager::GetOfflinePaceForTimestamp(left, city()), 5);
}

TEST_F(OfflineProgressTest, TheNextFlightTakesNothingOfWhatTheLastOneWon) {
    const DateTime left = city().closedAt();
    profile().zeppelinTime = {left, left.AddSeconds(130)};
    Clock::Advance(TimeSpan::FromSeconds(300));
    OfflineProgressionManager::instance()->ActivateSpeedup();
    EXPECT_EQ(CatchUp().waveCount, 6);
}

TEST_F(OfflineProgressTest, AFlightCountsFromTheStartOfALongVideo) {
    OfflineProgressionManager::instance()->RequestAd();
    Clock::Advance(TimeSpan::FromSeconds(310));
    OfflineProgressionManager::instance()->ActivateSpeedup();
    // 60 and eight times 30.
    EXPECT_EQ(CatchUp().waveCount, 9);
}

TEST_F(OfflineProgressTest, OnlyTheServersClockCounts) {
    Reopen(TimeSpan::FromSeconds(130), TimeSpan::FromHours(6));
    EXPECT_EQ(CatchUp().waveCount, 2);
    Quit();
    Clock::Adjust(TimeSpan::FromHours(-6));
    Reopen(TimeSpan::FromSeconds(120), TimeSpan::FromHours(-6));
    EXPECT_EQ(CatchUp().waveCount, 4);

    Quit();
    Clock::Advance(TimeSpan::FromDays(1));
    BeginLaunch();
    server().SetDown(true);
    FinishLoading();
    EXPECT_EQ(CatchUp().levelReached, 1);
    EXPECT_EQ(city().wavesProgressedOffline(), 4);
}

TEST_F(OfflineProgressTest, ASquadThatWasSentOutDuringAnOutageFightsOnOnceTheServerIsBack) {
    Quit();
    BeginLaunch();
    server().SetDown(true);
    FinishLoading();
    Begin(MissionId::Burlington);
    Save();
    server().SetDown(false);
    RunUntilOnline(40);
    Reopen(TimeSpan::FromSeconds(130));
    EXPECT_EQ(CatchUp().waveCount, 2);
}

TEST_F(OfflineProgressTest, GoldGrowsByWholeStepsUpToItsCap) {
    city().model->goldCurves.clear();
    city().model->defaultGoldCurve = std::make_shared<GoldFormulaData>(GoldFormulaData{10, 0});
    missions().ChangeCurrentMission(MissionId::Burlington);
    // A wave is worth 100, and each minute half a wave.
    for (const auto& [seconds, gold] : {std::pair{59, 0}, {119, 50}, {3600, 3000}, {86400, 24000}})
        EXPECT_NEAR(missions().CalculateOfflineGoldForCurrentMission(seconds).ToDouble_Unsafe(), gold, 1e-6) << seconds;

    GlobalCallbacks::OnServerFlagRefresh.NotifyAction(
        GvOnline::Flag{"OfflineProgress.offlineGoldTimeStep", GvOnline::FlagType::Float, 0});
    EXPECT_NEAR(missions().CalculateOfflineGoldForCurrentMission(1).ToDouble_Unsafe(), 24000, 1e-6);
}
