#include "battle/driver/ActionPhaseCallbacks.h"
#include "battle/driver/ZombiePool.h"
#include "battle/hud/WaveDisplayMenu.h"
#include "battle/modes/GameModeManager.h"
#include "battle/modes/RuleSet.h"
#include "core/events/GlobalCallbacks.h"
#include "core/events/NotificationCenter.h"
#include "engine/platform/SleepWatch.h"
#include "engine/time/Clock.h"
#include "engine/ui/Image.h"
#include "heroes/wallet/InventoryManager.h"
#include "missions/model/GoldNumbers.h"
#include "missions/screens/PrestigeMenu.h"
#include "state/tuning/GameVars.h"
#include "support/BattleTest.h"
#include "tutorial/FTUEManager.h"

namespace {

class LevelManagerTest : public BattleTest {
protected:
    // Stage, wave of the stage, wave of the mission.
    using Position = std::tuple<int, int, int>;

    // Three waves to a stage, and a horde at the end of every second stage.
    Mission& PrepareShortMission() {
        Mission& mission = PrepareMission();
        mission.model->waves = 3;
        mission.model->hordeFrequency = 2;
        mission.model->nbLevels = 3;
        return mission;
    }

    static Position position() {
        return {battle().GetCurrentLevel(), battle().GetCurrentWaveForLevel(), battle().GetCurrentWave()};
    }

    static List<std::pair<ZombieTypes, float>> Lanes() {
        List<std::pair<ZombieTypes, float>> lanes;
        for (Zombie* zombie : battle().activeZombies)
            lanes.emplace_back(zombie->Type, zombie->transform().position().z);
        return lanes;
    }

    static void WipeAndRestart() {
        KillParty();
        RunUntil([] { return battle().isRestarting(); });
        RunUntil([] { return !battle().isRestarting(); });
    }

    static bool OffersBoss() { return WaveDisplayMenu::instance()->fightBossButton->activeSelf(); }
    static bool OffersHorde() { return WaveDisplayMenu::instance()->fightHordeButton->activeSelf(); }
    static bool ScreenIsBlack() { return PrestigeMenu::instance()->blackScreen->gameObject().activeSelf(); }
    static int Bosses() {
        return static_cast<int>(std::ranges::count_if(battle().activeZombies, [](Zombie* z) { return z->isBoss; }));
    }
};

struct HoldoutRules : RuleSet {
    bool AutoStart() override { return false; }
    bool RestartAfterDeath() override { return false; }
};

}  // namespace

TEST_F(LevelManagerTest, HeroesFightTheirWayThroughAStage) {
    StartBattle();
    EXPECT_EQ(mission().attemptCount(), 1);
    RunUntil([] { return battle().GetCurrentLevel() == 2; }, 240);
    EXPECT_GT(InventoryManager::instance()->GetCurrentGold(), GVNumber::Zero);
}

TEST_F(LevelManagerTest, WavesRunThroughBossesAndHordesToTheEnd) {
    using enum WaveType;
    Enter(PrepareShortMission());
    List<WaveType> defeated;
    int stagesEntered = 0;
    ActionPhaseCallbacks::OnWaveDefeated.Register([&](WaveType type) { defeated.push_back(type); });
    NotificationCenter::AddObserver([&](const Notification&) { ++stagesEntered; }, "LevelIncrease");

    for (int wave = 1; wave <= 9; ++wave) {
        ASSERT_EQ(position(), Position((wave + 2) / 3, (wave + 2) % 3 + 1, wave));
        EXPECT_EQ(Bosses(), wave == 3 || wave == 9);
        EXPECT_EQ(battle().activeZombies.front()->isInHorde, wave == 6);
        ClearWave();
    }
    EXPECT_THAT(defeated, testing::ElementsAre(Standard, Standard, Boss, Standard, Standard, HordeAndBoss, Standard,
                                               Standard, Boss));
    EXPECT_EQ(stagesEntered, 2);
    EXPECT_TRUE(battle().activeZombies.empty());
}

TEST_F(LevelManagerTest, SkipsSpareBossesHordesAndTheLastStage) {
    Mission& mission = PrepareMission();
    mission.model->waves = 6;
    mission.model->hordeFrequency = 4;
    mission.model->nbLevels = 9;
    Enter(mission);
    const auto after = [](int stage, int wave) {
        JumpTo(stage, wave);
        ClearWave();
        return position();
    };
    Enact(AbilityId::ChanceToSkipStage, 101, 5);
    EXPECT_EQ(after(1, 6), Position(3, 1, 13));
    EXPECT_EQ(after(3, 6), Position(4, 1, 19)) << "a horde stage";
    EXPECT_EQ(after(5, 6), Position(6, 1, 31)) << "past the rule's reach";
    Enact(AbilityId::ChanceToSkipStage, 0, 99);
    EXPECT_EQ(after(8, 6), Position(9, 1, 49)) << "the last stage";

    Enact(AbilityId::ChanceSkipWave, 101);
    EXPECT_EQ(after(1, 1), Position(1, 3, 3));
    EXPECT_EQ(after(1, 4), Position(1, 5, 5)) << "the wave before the boss";
}

TEST_F(LevelManagerTest, AMissionThatCannotBePlayedIsRefusedUntouched) {
    Mission& mission = PrepareMission();
    mission.heroesInMission() = {"H_999_Nobody"};
    EXPECT_THROW(battle().StartMission(mission.missionId()), GameError);
    EXPECT_THROW(battle().StartMission("Miss_Nowhere"), GameError);
    EXPECT_FALSE(mission.started());

    mission.heroesInMission() = {"H_999_Nobody", kHouston};
    Enter(mission);
    EXPECT_EQ(Party().count(), 1);
}

TEST_F(LevelManagerTest, AWipeRepeatsTheWaveWithItsRandomChoices) {
    Enter(PrepareShortMission());
    ClearWave();
    // The first time its zombies are newly made and the heroes stand in their slots. After the wipe neither holds.
    RunFor(2);
    battle().ResetZombies();
    ZombiePool::instance()->Clear();
    JumpTo(1, 2);
    const auto lanes = Lanes();
    const bool lucky = battle().luckyWave;
    RunFor(2);

    KillParty();
    hero().dieTime = Clock::LocalNow().AddSeconds(1 - hero().GetReviveTime());
    RunUntil(ScreenIsBlack);
    EXPECT_TRUE(hero().IsDead()) << "nobody gets up in a lost wave";
    RunUntil([] { return !ScreenIsBlack(); });
    EXPECT_EQ(position(), Position(1, 2, 2));
    ASSERT_EQ(Lanes().count(), lanes.count());
    for (int i = 0; i < lanes.count(); ++i) {
        EXPECT_EQ(Lanes()[i].first, lanes[i].first);
        EXPECT_NEAR(Lanes()[i].second, lanes[i].second, 0.5f);
    }
    EXPECT_EQ(battle().luckyWave, lucky);
    EXPECT_FALSE(hero().IsDead());
    EXPECT_FALSE(OffersBoss());
}

TEST_F(LevelManagerTest, AWipeAtTheBossLoopsTheWaveBeforeUntilTheButtonIsPressed) {
    Enter(PrepareShortMission());
    JumpTo(1, 3);
    KillParty();
    RunUntil([] { return ScreenIsBlack() && !hero().IsDead(); });
    battle().BeginFightBoss();
    RunUntil([] { return !battle().isRestarting(); });
    EXPECT_EQ(position(), Position(1, 2, 2)) << "a press during the restart is ignored";
    ClearWave();
    EXPECT_EQ(position(), Position(1, 2, 2));

    Relaunch();
    Enter(PrepareShortMission());
    EXPECT_EQ(mission().attemptCount(), 1);
    EXPECT_TRUE(OffersBoss());

    FTUEManager::instance()->ftueProgess()[FtueType::FightBossTutorial] = FTUE_Step::pressFightBossButton;
    battle().BeginFightBoss();
    EXPECT_TRUE(mission().hasALoopingWave()) << "the tutorial's press only explains";
    FTUEManager::instance()->ftueProgess()[FtueType::FightBossTutorial] = FTUE_Step::endFightBossTutorial;
    battle().BeginFightBoss();
    EXPECT_EQ(position(), Position(1, 3, 3));
    EXPECT_EQ(Bosses(), 1);
    EXPECT_FALSE(OffersBoss());
}

TEST_F(LevelManagerTest, ALoopBeforeAnythingButABossOffersTheHorde) {
    Mission& mission = PrepareShortMission();
    mission.save->started = true;
    mission.SetCurrentLevel(1);
    mission.save->hasALoopingWave = true;
    Enter(mission);
    EXPECT_TRUE(OffersHorde());
    EXPECT_FALSE(OffersBoss());
}

TEST_F(LevelManagerTest, ABossThatOpensItsStageIsFoughtAgainInPlace) {
    Mission& mission = PrepareShortMission();
    mission.model->waves = 1;
    Enter(mission);
    WipeAndRestart();
    EXPECT_EQ(position(), Position(1, 1, 1));
    EXPECT_FALSE(mission.hasALoopingWave());
}

TEST_F(LevelManagerTest, HeroesRunIntoPlaceBeforeTheSceneryMoves) {
    StartBattle();
    JumpTo(2, 1);
    KillParty();
    RunUntil([] { return ScreenIsBlack() && !hero().IsDead(); });
    float place = hero().transform().position().x;
    float longestStep = 0;
    RunUntil([&] {
        const float last = std::exchange(place, hero().transform().position().x);
        longestStep = std::max(longestStep, std::abs(place - last));
        return !battle().activeZombies.empty();
    });
    EXPECT_LT(longestStep, 1);
}

TEST_F(LevelManagerTest, ARestartThatIsCutShortLiftsTheBlackScreen) {
    StartBattle();
    RunUntil([] { return !ScreenIsBlack(); });
    KillParty();
    RunUntil(ScreenIsBlack);
    battle().StopAllRoutines();
    RunFrame();
    EXPECT_FALSE(ScreenIsBlack());
}

TEST_F(LevelManagerTest, EnrageGrowsUntilTheNextWave) {
    StartBattle();
    battle().UpdateEnrageTimer(GameVars::GetEnrageTimer() / 2);
    EXPECT_FLOAT_EQ(battle().GetEnrageTimerNormalized(), 0.5f);
    battle().UpdateEnrageTimer(GameVars::GetEnrageTimer());
    battle().UpdateEnrageTimer(GameVars::enrageFrequency);
    EXPECT_FLOAT_EQ(battle().enrageMultiplier.ToFloat_Unsafe(), std::pow(GameVars::enrageMultiplier.Value(), 2.0f));
    EXPECT_FLOAT_EQ(battle().GetEnrageTimerNormalized(), 1);
    ClearWave();
    EXPECT_EQ(battle().enrageMultiplier, GVNumber(1));

    mission().model->gameMode = GameMode::Crux;
    battle().UpdateEnrageTimer(1000);
    EXPECT_EQ(battle().enrageMultiplier, GVNumber(1));
}

TEST_F(LevelManagerTest, OnlyALongPauseRestartsTheGame) {
    StartBattle();
    GlobalCallbacks::OnGameRequiresRestart.UnregisterAll();
    int restarts = 0;
    GlobalCallbacks::OnGameRequiresRestart.Register([&] { ++restarts; });
    for (const auto& [minutes, expected] : {std::pair(9.9, 0), {10.1, 1}}) {
        Engine::SetPaused(true);
        Clock::Advance(TimeSpan::FromMinutes(minutes));
        Engine::SetPaused(false);
        EXPECT_EQ(restarts, expected);
    }

    // The machine sleeps while the window is open.
    SleepWatch watch;
    for (int check = 0; check < 2; ++check) {
        if (check == 0) Clock::Advance(TimeSpan::FromMinutes(10.1));
        watch.Check();
        EXPECT_EQ(restarts, 2);
    }
}

TEST_F(LevelManagerTest, TargetsAreAliveAndPastTheEntryLine) {
    Mission& mission = PrepareMission();
    mission.model->averageZombies = 12;
    Enter(mission);
    EXPECT_EQ(battle().AcquireStrongestTarget(&hero()), nullptr);

    const List<Ref<Zombie>> zombies = battle().activeZombies;
    const float lane = hero().transform().position().z;
    const std::pair<float, int> places[] = {{10, 5}, {0, 7}, {15, 6}, {battle().minPositionForTarget, 9}};
    for (int i = 0; i < 4; ++i) {
        zombies[i]->transform().SetPosition({places[i].first, 0, lane});
        zombies[i]->currentHp = places[i].second;
    }
    using testing::ElementsAre;
    EXPECT_EQ(battle().AcquireTarget(&hero()), zombies[1]);
    EXPECT_EQ(battle().AcquireFarthestTarget(&hero()), zombies[2]);
    EXPECT_EQ(battle().AcquireStrongestTarget(&hero()), zombies[1]);
    EXPECT_THAT(battle().GetZombies_OrderByHP(-1, false, false), ElementsAre(zombies[0], zombies[2], zombies[1]));
    EXPECT_THAT(battle().GetZombies_OrderByDistance({0, 0, 99}, 2, true, false), ElementsAre(zombies[2], zombies[0]));
    EXPECT_TRUE(battle().GetZombies_OrderByHP(3, true, true).empty());

    zombies[0]->transform().SetPosition({0.5f, 0, lane});
    EXPECT_TRUE(battle().CheckIfBlocked(zombies[0]));
    EXPECT_FALSE(battle().CheckIfBlocked(zombies[1]));
    EXPECT_EQ(battle().GetRandomHeroFromLevel(&hero(0)), &hero(1));
}

TEST_F(LevelManagerTest, ARuleSetTakesOverItsPartsOfTheBattle) {
    Mission& mission = PrepareMission();
    const Ref<RuleSet> rules = Spawn<HoldoutRules>();
    GameModeManager::instance()->rules.push_back({GameMode::Story, rules});
    Enter(mission);
    EXPECT_EQ(mission.attemptCount(), 1);
    EXPECT_TRUE(battle().activeZombies.empty());

    JumpTo(1, 1);
    const double kill = (GoldNumbers::instance()->GetGoldForWave() / battle().activeZombies.count()).ToDouble_Unsafe();
    const GVNumber before = InventoryManager::instance()->GetCurrentGold();
    rules->GiveRewardForZombie(battle().activeZombies[0], nullptr, false);
    rules->GiveRewardForZombie(battle().activeZombies[0], nullptr, true);
    FTUEManager::instance()->blocked = true;
    rules->GiveRewardForZombie(battle().activeZombies[0], nullptr, false);
    EXPECT_NEAR((InventoryManager::instance()->GetCurrentGold() - before).ToDouble_Unsafe(), kill * 1.1, kill * 1e-4);

    bool partyKilled = false;
    ActionPhaseCallbacks::OnPartyKilled.Register([&](const List<Ref<Hero>>&) { partyKilled = true; });
    KillParty();
    RunUntil([&] { return partyKilled; });
    EXPECT_FALSE(battle().isRestarting());
}
