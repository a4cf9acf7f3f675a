#include "battle/driver/GameTimeManager.h"
#include "battle/powerups/PowerupIcon.h"
#include "battle/powerups/PowerupsManager.h"
#include "engine/text/Label.h"
#include "engine/time/Clock.h"
#include "missions/model/MissionStateProcessor.h"
#include "online/session/OnlineManager.h"
#include "support/BattleTest.h"

using PowerupsTest = BattleTest;

TEST_F(PowerupsTest, SpeedCountsOnceAndEndsOnTime) {
    StartBattle();
    const TimeSpan duration = TimeSpan::FromMinutes(PowerupsManager::GetDurationForPowerupType(PowerupType::Speed));
    PowerupsManager::instance()->ActivatePowerup(PowerupType::Speed);
    Clock::Advance(TimeSpan::FromMinutes(2));
    PowerupsManager::instance()->ActivatePowerup(PowerupType::Speed);
    PowerupsManager::instance()->ActivatePowerup(PowerupType::AbilityCooldown);
    EXPECT_EQ(Time::scale(), 2);
    EXPECT_FLOAT_EQ(Time::fixedDelta(), 0.04f);
    EXPECT_EQ(GameTimeManager::GetAbilityCooldownMultiplier(), 4);

    Clock::Advance(duration - TimeSpan::FromSeconds(59.5));
    PowerupIcon& icon = *Scenes::FindAll<PowerupIcon>(true).front();
    icon.UpdateStatus();
    EXPECT_EQ(icon.GetComponentInChildren<Label>()->text(), "00:59");

    Clock::Advance(TimeSpan::FromSeconds(60));
    EXPECT_EQ(PowerupsManager::GetActivePowerupOfType(PowerupType::Speed), nullptr);
    RunFor(1.1);
    EXPECT_EQ(Time::scale(), 1);
    EXPECT_FALSE(icon.gameObject().activeSelf());
}

TEST_F(PowerupsTest, TheSpeedRuleAddsOneInTheEarlyStages) {
    StartBattle();
    Enact(AbilityId::RuleSpeedUp, 50);
    PowerupsManager::instance()->ActivatePowerup(PowerupType::Speed);
    MissionStateProcessor::MaxStagesReachedStory = 200;
    mission().model->nbLevels = 20;
    using enum GameMode;
    const std::tuple<GameMode, SubSet, int, float> cases[] = {
        {Story, SubSet::Default, 99, 3}, {Story, SubSet::Default, 100, 2}, {Story, SubSet::Seasonal, 1, 2},
        {Raid, SubSet::Default, 10, 3},  {Raid, SubSet::Default, 11, 2},   {ToB, SubSet::Default, 1, 2},
        {Crux, SubSet::Default, 1, 1}};
    for (const auto& [mode, subSet, stage, speed] : cases) {
        mission().model->gameMode = mode;
        mission().model->subSet = subSet;
        mission().SetCurrentLevel(stage);
        GameTimeManager::RecalculateSpeedMultiplier();
        EXPECT_EQ(Time::scale(), speed) << EnumName(mode) << " " << stage;
    }
}

TEST_F(PowerupsTest, OneBelongsToItsMissionAndRunsOnWhileTheGameIsClosed) {
    StartBattle();
    PowerupsManager::instance()->ActivatePowerup(PowerupType::Gold);
    EXPECT_EQ(PowerupsManager::GetActiveFactor(PowerupType::Gold), 2);
    EXPECT_EQ(PowerupsManager::GetActivePowerupOfType(PowerupType::Gold, MissionId::FTUE), nullptr);

    Relaunch(TimeSpan::FromMinutes(PowerupsManager::GetDurationForPowerupType(PowerupType::Gold) / 2));
    const Powerup* gold = PowerupsManager::GetActivePowerupOfType(PowerupType::Gold, MissionId::Burlington);
    ASSERT_NE(gold, nullptr);
    EXPECT_NEAR(gold->GetNormalizedProgress(), 0.5f, 0.05f);
}

TEST_F(PowerupsTest, OneIsNotLostToADevicesFastClock) {
    StartBattle();
    PowerupsManager::instance()->ActivatePowerup(PowerupType::Speed);
    OnlineManager::instance()->RemoveState(OnlineManager::ValidServerTime);
    Clock::Advance(TimeSpan::FromDays(1));
    RunFrame();
    EXPECT_EQ(Time::scale(), 1);
    TimerUtility::SetServerDateTime(Clock::UtcNow() - TimeSpan::FromDays(1));
    RunFrame();
    EXPECT_EQ(Time::scale(), 2);
}
