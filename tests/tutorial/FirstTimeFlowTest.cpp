#include <set>

#include "battle/driver/GameTimeManager.h"
#include "battle/hud/WaveDisplayMenu.h"
#include "engine/render/Screen.h"
#include "engine/ui/events/EventSystem.h"
#include "heroes/gear/WeaponData.h"
#include "missions/map/MapManager.h"
#include "support/TutorialTest.h"
#include "tutorial/FtueTargets.h"
#include "tutorial/TutorialCanvas.h"
#include "ui/popups/PopupReferences.h"

namespace {

class FirstTimeFlowTest : public TutorialTest {
protected:
    FirstTimeFlowTest() { tutorials = true; }

    static FTUEManager& ftue() { return *FTUEManager::instance(); }
    static bool FlowIsOver() { return Step(FtueType::HeroSummonTutorial) == 120; }

    // The steps, and what the finger is on.
    static std::string Situation() {
        const GameObject* target = FTUEui::mapInstance()->pointedObject();
        return fmt::format("{} {} {} {}", Step(FtueType::ShowMap), Step(FtueType::FtueMission),
                           Step(FtueType::HeroSummonTutorial), target ? target->path() : "");
    }

    // Does nothing but what the tutorial asks, and now and then tries to leave a screen that it says nothing about.
    // `interrupt` is called once in each situation that it leads to.
    static void Obey(
        const std::function<bool()>& done, const std::function<void()>& interrupt = [] {}) {
        constexpr int kMostMoves = 1500;
        constexpr int kMovesBetweenBackPresses = 8;
        std::set<std::string> seen;
        for (int moves = 0; !done(); ++moves) {
            if (moves == kMostMoves) throw GameError("the tutorial is stuck at " + Situation());
            if (seen.insert(Situation()).second) {
                interrupt();
            } else if (const auto point = TutorialCanvas::RequestedTap()) {
                TapAt(*point);
            } else if (moves % kMovesBetweenBackPresses == 0) {
                InputFeed::PressBack();
                if (ftue().IsGuiding() && !FTUEui::mapInstance()->IsShowing()) TapAt(Screen::size() / 2.f);
            }
            RunFor(0.5);
        }
    }

    static void ExpectEveryLessonTaken() {
        EXPECT_EQ(Step(FtueType::ShowMap), 30);
        EXPECT_EQ(Step(FtueType::FtueMission), 90);
        EXPECT_EQ(Step(FtueType::AbilityTutorial), 97);
        EXPECT_FALSE(ftue().blocked);
        EXPECT_FALSE(MapManager::instance()->blockEnableControls);
        const HeroData& walt = *HeroesManager::FindHero("H_018_Billings");
        EXPECT_GT(walt.GetEquippedWeapon(WeaponType::eRanged)->level, 1);
        EXPECT_TRUE(walt.GetEquippedWeapon(WeaponType::eSpecial));
        EXPECT_TRUE(MissionManager::FindMission(MissionId::Burlington)->heroesInMission().Contains("H_017_Charlotte"));
    }

    void RelaunchAt(std::string_view version, const List<std::pair<std::string, int>>& lines) {
        RelaunchWith([&](Value& save) {
            Value data = Value::Map({});
            for (const auto& [line, step] : lines)
                data.Set(line, Value::Map({{"FtueId", line}, {"FtueProgress", step}}));
            save.Set("ftueData", data);
            save.Set("version", std::string(version));
        });
    }

    static List<int> AllSteps() {
        List<int> steps;
        for (const auto& [line, step] : ftue().ftueProgess()) steps.push_back(static_cast<int>(step));
        std::ranges::sort(steps);
        return steps;
    }
};

TEST_F(FirstTimeFlowTest, EndsWhenTheGameIsClosedInEverySituation) {
    Launch();
    Obey(FlowIsOver, [this] { Relaunch(TimeSpan::FromHours(1)); });
    ExpectEveryLessonTaken();
}

TEST_F(FirstTimeFlowTest, EndsWhenTheGameCrashesInEverySituationAndTheServerIsDown) {
    serverDown = true;
    Launch();
    Obey(FlowIsOver, [this] {
        Save();
        const Value lastWritten = ReadSave();
        RelaunchWith([&](Value& save) { save = lastWritten; });
    });
    ExpectEveryLessonTaken();
}

TEST_F(FirstTimeFlowTest, EndsWhenThePlayerPressesBackAndDawdlesInEverySituation) {
    Launch();
    Obey(FlowIsOver, [] {
        for (int presses = 0; presses < 3; ++presses) {
            InputFeed::PressBack();
            RunFor(4);
        }
    });
    ExpectEveryLessonTaken();
}

TEST_F(FirstTimeFlowTest, KeepsInSightWhatTheFingerSlipsOffInEverySituation) {
    Launch();
    Obey(FlowIsOver, SlipOffTarget);
    ExpectEveryLessonTaken();
}

TEST_F(FirstTimeFlowTest, EndsWhateverThePlayerTapsInEverySituation) {
    Launch();
    RandomGenerator monkey(3);
    Obey(FlowIsOver, [&] {
        for (int taps = monkey.Range(0, 30); taps > 0 && !FlowIsOver(); --taps) {
            List<Tappable> tappables = EventSystem::Tappables();
            // The settings ask questions that Obey cannot answer.
            std::erase_if(tappables, [](const Tappable& each) { return each.object->name() == "Settings"; });
            if (tappables.empty() || monkey.Value() < 0.1f) {
                InputFeed::PressBack();
            } else {
                TapAt(tappables[monkey.Range(0, tappables.count())].position);
            }
            RunFor(monkey.Value() < 0.2f ? 0.5 : 0);
        }
    });
    EXPECT_EQ(Step(FtueType::FtueMission), 90);
    EXPECT_FALSE(ftue().blocked);
}

TEST_F(FirstTimeFlowTest, AReaderIsFightingInHalfAMinuteAndHasWonInAboutThree) {
    const auto read = [] {
        RunFor(FTUEui::mapInstance()->IsShowing() ? 2 : 0);
        const GameObject* target = FTUEui::mapInstance()->pointedObject();
        EXPECT_EQ(GameTimeManager::slowMotion(), target && target->path().ends_with("Ability/Use")) << Situation();
    };
    const double launched = Time::unscaledNow();
    Launch();
    Obey([] { return !battle().activeZombies.empty(); }, read);
    const double began = Time::unscaledNow();
    EXPECT_LT(began - launched, 30);
    Obey([] { return MissionManager::instance()->IsMissionFinished(MissionId::FTUE); },
         [&] {
             read();
             for (Hero* each : Party()) {
                 while (Step(FtueType::FtueMission) > 55 && each->gameObject().activeSelf() && each->CanUpgrade())
                     each->Upgrade();
             }
         });
    EXPECT_NEAR(Time::unscaledNow() - began, 170, 50);
}

// The shop has nothing to sell yet, and would blame the connection.
TEST_F(FirstTimeFlowTest, OnlyTheSettingsAreOpenBesideTheFirstCity) {
    Launch();
    Obey([] { return Step(FtueType::ShowMap) == 20 && TutorialCanvas::RequestedTap(); });
    std::set<std::string> open;
    for (const Tappable& each : EventSystem::Tappables()) open.insert(each.object->name());
    EXPECT_EQ(open, (std::set<std::string>{"Burlington", "Settings", "Watertown"}));
}

TEST_F(FirstTimeFlowTest, HoldsTheFirstMissionForAPlayerWhoDoesNothing) {
    Launch();
    Obey([] { return Step(FtueType::FtueMission) == 60; });
    RunFor(300);
    EXPECT_EQ(MissionManager::CurrentMission()->currentLevel(), 2);
    Obey(FlowIsOver);
    ExpectEveryLessonTaken();
}

TEST_F(FirstTimeFlowTest, AWipeBeforeTheSecondHeroComesRestartsTheWave) {
    Launch();
    Obey([] { return Step(FtueType::FtueMission) == 67; });
    hero().currentHealth = 0;
    hero().ChangeState(hero().dieState);
    RunFor(4);
    EXPECT_FALSE(hero().IsDead());
}

TEST_F(FirstTimeFlowTest, TheSecondHeroIsIntroducedToAPlayerWhoLooksAtTheFight) {
    Launch();
    Obey([] { return Step(FtueType::FtueMission) == 67; });
    TapOn(*FtueTargets::instance()->heroPortrait);
    RunUntil([] { return Step(FtueType::FtueMission) == 70; }, 120);
    RunFor(1);
    EXPECT_FALSE(FTUEui::mapInstance()->IsWaitingForTap());
    InputFeed::PressBack();
    RunFor(1);
    EXPECT_TRUE(FTUEui::mapInstance()->IsWaitingForTap());
}

TEST_F(FirstTimeFlowTest, TheFightButtonIsExplainedToWhoeverLeavesItAndThreePressesEndThat) {
    Launch();
    Obey(FlowIsOver);
    const auto step = [] { return Step(FtueType::FightBossTutorial); };
    const auto loseToBoss = [] {
        JumpTo(1, 5);
        KillParty();
        RunUntil([] { return !battle().isRestarting(); });
    };
    Obey([] { return !battle().activeZombies.empty(); });
    loseToBoss();
    EXPECT_EQ(step(), 505);
    ClearWave();
    ClearWave();
    RunFrame();
    EXPECT_EQ(FTUEui::mapInstance()->pointedObject(), WaveDisplayMenu::instance()->fightBossButton.get());
    battle().BeginFightBoss();
    EXPECT_EQ(step(), 520);
    EXPECT_TRUE(MissionManager::CurrentMission()->hasALoopingWave());
    ftue().GameplayZoneTapped();
    EXPECT_EQ(step(), 500);

    for (const int expected : {500, 500, 530}) {
        battle().BeginFightBoss();
        EXPECT_EQ(step(), expected);
        loseToBoss();
    }
    Relaunch();
    EXPECT_EQ(step(), 530);
    EXPECT_EQ(ftue().nbTimesUsedFightBossButton, 3);
}

TEST_F(FirstTimeFlowTest, SavedLinesResumeAndOldSavesSkipWhatTheyNeverHad) {
    Launch();
    EXPECT_EQ(AllSteps(), (List<int>{10, 50, 95, 100, 200, 300, 500, 600, 710}));
    const struct {
        std::string_view version;
        List<std::pair<std::string, int>> saved;
        List<int> expected;
    } cases[] = {
        {"2.0.0",
         {{"ShowMap", 20}, {"FightBossTutorial", 510}, {"AbilityTutorial", 96}, {"Unheard", 9000}},
         {10, 50, 95, 100, 200, 300, 500, 600, 710, 9000}},
        {"2.0.0",
         {{"ShowMap", 20},
          {"FtueMission", 61},
          {"FightBossTutorial", 505},
          {"AbilityTutorial", 97},
          {"HeroSummonTutorial", 99}},
         {30, 61, 97, 120, 200, 300, 505, 600, 710}},
        {"0.4.0", {}, {30, 50, 95, 100, 200, 300, 500, 620, 710}},
        {"0.3.7", {}, {30, 50, 95, 120, 220, 320, 530, 620, 710}},
    };
    for (const auto& [version, saved, expected] : cases) {
        RelaunchAt(version, saved);
        EXPECT_EQ(AllSteps(), expected) << version;
    }
}

TEST_F(FirstTimeFlowTest, EnteringTheMapFinishesALeftOverFirstMission) {
    Launch();
    ftue().MapEntered();
    EXPECT_FALSE(MissionManager::instance()->IsMissionFinished(MissionId::FTUE));
    ftue().ftueProgess()[FtueType::ShowMap] = FTUE_Step::endShowMapTutorial;
    ftue().MapEntered();
    EXPECT_TRUE(MissionManager::instance()->IsMissionFinished(MissionId::FTUE));
    EXPECT_EQ(MissionManager::FindMission(MissionId::FTUE)->GetNbBreadcrubmsToCollect(), 0);
    Obey(FlowIsOver);
}

TEST_F(FirstTimeFlowTest, AsksForARatingAtTheFirstTenthAndThirtyFirstClaim) {
    Launch();
    List<int> asked;
    for (int claim = 1; claim <= 40; ++claim) {
        PopupReferences::instance()->SetShowRateUsPopup(false);
        ftue().CountTowardRateUs();
        if (PopupReferences::instance()->ShowRateUsPopup()) asked.push_back(claim);
    }
    EXPECT_EQ(asked, (List<int>{1, 10, 31}));
    Save();
    Relaunch();
    EXPECT_EQ(profile().rateUsCounter, 31);
}

}  // namespace
