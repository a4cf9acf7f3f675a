#include "battle/hud/WaveDisplayMenu.h"
#include "core/events/NotificationCenter.h"
#include "engine/scene/Scenes.h"
#include "engine/text/Label.h"
#include "engine/time/Clock.h"
#include "heroes/roster/HeroData.h"
#include "missions/idle/OfflineProgressionMenu.h"
#include "online/session/OnlineManager.h"
#include "support/BattleTest.h"

class ReturnToBattleTest : public BattleTest {
protected:
    void StartBattleOnline() {
        PrepareMission();
        MissionManager::FindMission(MissionId::FTUE)->save->finished = true;
        RunUntil([] { return OnlineManager::instance()->IsCurrentTimeValid(); });
        StartBattle();
    }
    // Closes the game in the middle of the first city, and enters it again with an unbeatable squad.
    void ReturnAfter(TimeSpan away) {
        StartBattleOnline();
        Relaunch(away);
        RunUntil([] { return OnlineManager::instance()->IsCurrentTimeValid(); });
        Enter(*MissionManager::FindMission(MissionId::Burlington));
        // The game may be minimised before it has paid.
        MissionManager::instance()->SaveMissionClosedTime();
        HeroesManager::FindHero(kBillings)->HeroSave().currentDPS = 1e30;
        RunFrame();
    }
    static void MinimiseFor(TimeSpan away) {
        Engine::SetPaused(true);
        Clock::Advance(away);
        Engine::SetPaused(false);
        hero().data->HeroSave().currentDPS = 1e30;
    }
};

TEST_F(ReturnToBattleTest, TheBattleGoesOnFromTheWaveReachedWhileAway) {
    ReturnAfter(TimeSpan::FromMinutes(12.5));
    EXPECT_EQ(battle().GetCurrentLevel(), 3);
    EXPECT_EQ(mission().currentWaveForLevel(), 3);
    EXPECT_EQ(mission().wavesProgressedOffline(), 0);
    RunUntil([] { return !battle().activeZombies.empty(); });
}

TEST_F(ReturnToBattleTest, AWaveWonWhileAwayLeadsFromALoopOnToTheBoss) {
    StartBattleOnline();
    const GameObject& fightBoss = *WaveDisplayMenu::instance()->fightBossButton;
    JumpTo(1, 5);
    KillParty();
    RunUntil([] { return battle().isRestarting(); });
    RunUntil([] { return !battle().isRestarting(); });
    ASSERT_TRUE(fightBoss.activeSelf());
    ASSERT_EQ(mission().currentWaveForLevel(), 4);

    MinimiseFor(TimeSpan::FromSeconds(65));
    RunUntil([] { return mission().currentWaveForLevel() == 5; });
    RunFrame();
    EXPECT_FALSE(fightBoss.activeSelf());
    battle().BeginFightBoss();
    EXPECT_EQ(mission().currentWaveForLevel(), 5) << "a late press ends no wave without a fight";
    ClearWave();
    EXPECT_EQ(battle().GetCurrentLevel(), 2);
}

TEST_F(ReturnToBattleTest, TheCratesFlagNamesNoStageThatWasPassedWhileAway) {
    StartBattleOnline();
    JumpTo(2, 1);
    const Label& flag = *Scenes::Find("RewardsButton/NextStage/Label")->GetComponent<Label>();
    ASSERT_EQ(flag.text(), "2");
    MinimiseFor(TimeSpan::FromSeconds(305));
    RunUntil([] { return battle().GetCurrentLevel() == 3; });
    RunFrame();
    EXPECT_EQ(flag.text(), "4");
}

TEST_F(ReturnToBattleTest, AMissionWonWhileAwayEndsOnce) {
    ReturnAfter(TimeSpan::FromDays(30));
    EXPECT_TRUE(mission().finished());
    EXPECT_TRUE(battle().activeZombies.empty());
    const auto finishScreens = std::make_shared<int>();
    NotificationCenter::AddObserver([=](const Notification&) { ++*finishScreens; }, "MissionFinished");
    RunFor(5);
    EXPECT_EQ(*finishScreens, 1);
    EXPECT_FALSE(MissionManager::instance()->IsMissionLocked(MissionId::Boston));
}

TEST_F(ReturnToBattleTest, AnAbsenceIsNotPaidAgainAfterACrash) {
    ReturnAfter(TimeSpan::FromMinutes(12.5));
    ASSERT_TRUE(OfflineProgressionMenu::instance()->IsMenuActive());
    OfflineProgressionMenu::instance()->CloseButtonPressed();
    Save();
    const Value beforeTheCrash = ReadSave();
    RelaunchWith([&](Value& save) { save = beforeTheCrash; });
    RunUntil([] { return OnlineManager::instance()->IsCurrentTimeValid(); });
    Enter(*MissionManager::FindMission(MissionId::Burlington));
    RunFrame();
    EXPECT_FALSE(OfflineProgressionMenu::instance()->IsMenuActive());
}
