#include <set>

#include "core/locale/Locale.h"
#include "core/tables/TutorialTables.h"
#include "heroes/gear/WeaponData.h"
#include "heroes/rules/RulesManager.h"
#include "heroes/screens/page/HeroMenu.h"
#include "heroes/screens/rules/NewRulesMenu.h"
#include "heroes/wallet/InventoryManager.h"
#include "missions/map/MapManager.h"
#include "missions/screens/BigPopup_MissionDetails.h"
#include "rewards/summons/SummonMenu.h"
#include "support/TutorialTest.h"
#include "tutorial/MapIsClear.h"
#include "tutorial/TutorialCanvas.h"
#include "tutorial/goals/GoalManager.h"
#include "tutorial/goals/GoalPopup.h"
#include "tutorial/hints/TutorialStateMachine.h"
#include "ui/popups/PopupReferences.h"

namespace {

// What leads a player on once the first-time flow is over: goals, hints, and the lines of the rules and the ten pull.
class GuidanceTest : public TutorialTest {
protected:
    using enum TutorialName;

    static TutorialStateMachine& machine() { return TutorialStateMachine::Instance(); }
    static GoalManager& goals() { return *GoalManager::instance(); }
    static int64_t Owned(std::string_view item) { return InventoryManager::generalInventory().Item(item); }
    static bool IsOver(TutorialName tutorial) { return machine().StateOf(tutorial) == TutorialState::Finished; }

    // Relaunches with tutorials, as a player who has cleared the road up to that mission and has only those lines and
    // that data-driven tutorial still to come.
    void ArriveAfter(std::string_view missionId, const List<std::pair<std::string_view, FTUE_Step>>& lines = {},
                     TutorialName tutorial = None) {
        Launch();
        RunFor(2);
        for (Mission* city = MissionManager::FindMission(missionId); city;
             city = MissionManager::instance()->GetLockMission(*city))
            city->save->finished = true;
        for (const auto& [line, step] : lines) profile().ftueProgess[line] = step;
        for (auto& [name, state] : machine().persistentTutorialStates) {
            if (name != tutorial) state = TutorialState::Finished;
        }
        tutorials = true;
        // Nobody would be told to close one.
        profile().lastInterstitialShowTime = DateTime::Max();
        Relaunch();
    }

    // Taps wherever it is told to. `interrupt` is called once for each thing that the finger is on.
    static void DoAsTold(
        const std::function<bool()>& done, const std::function<void()>& interrupt = [] {}) {
        constexpr int kMostMoves = 400;
        std::set<std::string> seen;
        for (int moves = 0; !done(); ++moves) {
            if (moves == kMostMoves) throw GameError("the guidance is stuck");
            const GameObject* target = FTUEui::mapInstance()->pointedObject();
            if (target && seen.insert(target->path()).second) {
                interrupt();
            } else if (const auto point = TutorialCanvas::RequestedTap()) {
                TapAt(*point);
            }
            RunFor(0.5);
        }
    }

    void ExpectLinesToEnd(const std::function<void()>& interrupt) {
        ArriveAfter(MissionId::Boston,
                    {{FtueType::RulesTutorial, FTUE_Step::brainstormNewRule},
                     {FtueType::BigSummonTutorial, FTUE_Step::bigSummonHeroTutorialInactive}},
                    Rules_for_New_Users_Tutorial);
        DoAsTold([] { return Step(FtueType::BigSummonTutorial) == 620; }, interrupt);
        EXPECT_TRUE(HeroesManager::FindHero("H_003_Topeka")->IsHeroUnlocked());
        EXPECT_LT(Owned(ItemIds::kSim), 10);
        Relaunch();
        DoAsTold([] { return Step(FtueType::RulesTutorial) == 320; }, interrupt);
        EXPECT_TRUE(RulesManager::instance()->AnyNuggetSpent());
    }
};

TEST_F(GuidanceTest, TheTenPullAndTheRulesEndWhenTheGameIsClosedAtEveryStep) {
    ExpectLinesToEnd([this] { Relaunch(); });
}

TEST_F(GuidanceTest, TheTenPullAndTheRulesEndWhenBackIsPressedAtEveryStep) {
    ExpectLinesToEnd([] {
        InputFeed::PressBack();
        RunFor(6);
    });
}

TEST_F(GuidanceTest, TheTenPullAndTheRulesBringBackWhatWasDraggedAwayOrLeftOnAnotherTab) {
    ExpectLinesToEnd([] {
        SlipOffTarget();
        NewRulesMenu& rules = *NewRulesMenu::instance();
        if (rules.IsContentActive()) rules.TabButtonPressed(RuleTab::Raid);
    });
}

TEST_F(GuidanceTest, ATenPullThatCannotBeMadeNeitherKeepsTheCitiesShutNorCostsItsHero) {
    ArriveAfter(MissionId::Boston, {{FtueType::BigSummonTutorial, FTUE_Step::bigSummonHero}});
    RunUntil([] { return Step(FtueType::BigSummonTutorial) == 620; });
    EXPECT_TRUE(HeroesManager::FindHero("H_003_Topeka")->IsHeroUnlocked());
}

TEST_F(GuidanceTest, ASaveOlderThanTheRulesIsGivenItsNuggetsOnce) {
    ArriveAfter(MissionId::NewYork, {}, Rules_for_Old_Users_Tutorial);
    const int64_t before = Owned(ItemIds::kNugget);
    RunFor(10);
    Relaunch();
    RunFor(10);
    EXPECT_EQ(Owned(ItemIds::kNugget), before + 20);
}

TEST_F(GuidanceTest, WhoeverSpendsANuggetBeforeTheFirstTenComeIsStillGivenThem) {
    ArriveAfter(MissionId::Burlington, {{FtueType::RulesTutorial, FTUE_Step::brainstormNewRule}},
                Rules_for_New_Users_Tutorial);
    const int64_t before = Owned(ItemIds::kNugget);
    RulesManager::instance()->FindRule("Rule_KeepItOiled")->AddNuggets(1);
    RunFor(10);
    EXPECT_EQ(Owned(ItemIds::kNugget), before + 10);
    EXPECT_EQ(Step(FtueType::RulesTutorial), 320);
}

TEST_F(GuidanceTest, AReminderThatIsIgnoredComesSixTimesAcrossLaunches) {
    ArriveAfter(MissionId::FTUE, {}, Upgrade_Hero);
    int reminders = 0;
    for (int launches = 0; launches < 7; ++launches) {
        StartBattle();
        battle().ResetZombies();
        RunFor(31);
        InventoryManager::instance()->AddGold(1e6);
        machine().CheckCondition(TutorialCondition::UpgrHero_ShowHintCondition);
        RunFor(1);
        reminders += TutorialCanvas::instance()->hints->IsShowing();
        RunFor(12);
        EXPECT_FALSE(TutorialCanvas::instance()->hints->IsShowing());
        Relaunch();
    }
    EXPECT_EQ(reminders, 6);
}

TEST_F(GuidanceTest, TheWeaponHintLeadsToAnUpgrade) {
    ArriveAfter(MissionId::FTUE, {}, Upgrade_Weapon);
    for (const char* scrap : {"Item_003_Scraps1", "Item_010_Scraps2", "Item_011_Scraps3"})
        InventoryManager::instance()->AddInventoryItem(scrap, 100);
    StartBattle({"H_017_Charlotte", kHouston});
    const WeaponData& gun = *hero().data->GetEquippedWeapon(WeaponType::eRanged);
    DoAsTold([] { return IsOver(Upgrade_Weapon); });
    EXPECT_GT(gun.level, 1);
}

TEST_F(GuidanceTest, TheWeaponHintStaysInTheBattle) {
    ArriveAfter(MissionId::FTUE, {}, Upgrade_Weapon);
    for (const char* scrap : {"Item_003_Scraps1", "Item_010_Scraps2", "Item_011_Scraps3"})
        InventoryManager::instance()->AddInventoryItem(scrap, 100);
    StartBattle({"H_017_Charlotte", kHouston});
    const std::shared_ptr<HeroData> first = hero().data;
    RunFor(31);
    machine().CheckCondition(TutorialCondition::UpWeapon_ShowHintCondition);
    ASSERT_EQ(machine().StateOf(Upgrade_Weapon), TutorialState::UpWeapon_HeroShown);
    MapManager::instance()->LeaveBattle();
    RunFor(1);
    HeroMenu::mapInstance()->ShowHeroMenu(*first, 0, false);
    EXPECT_EQ(machine().StateOf(Upgrade_Weapon), TutorialState::UpWeapon_Waiting);
}

TEST_F(GuidanceTest, AugustaShowsWhatASquadDoesAloneAndLeadsBackToIt) {
    ArriveAfter(MissionId::Boston, {}, Full_Guidance_Offline_Tutorial);
    MapManager::instance()->EnableControls();
    RunUntil([] { return machine().StateOf(Full_Guidance_Offline_Tutorial) == TutorialState::FGOffTut_AugustaKnown; });
    StartBattle({kBillings, kHouston}, MissionId::Augusta);
    RunFor(1);
    battle().IncrementLevel();
    DoAsTold([] { return static_cast<bool>(BigPopup_MissionDetails::instance()); });
    DoAsTold([] { return IsOver(Full_Guidance_Offline_Tutorial); });
    EXPECT_FALSE(MapManager::instance()->IsContentActive());
    EXPECT_EQ(mission().missionId(), MissionId::Augusta);
}

TEST_F(GuidanceTest, AugustaIsExplainedOnceToWhoeverLeavesASquadThereLater) {
    const auto leave = [] {
        MapManager::instance()->MapButtonClicked(false);
        RunFor(1);
        return static_cast<bool>(BigPopup_MissionDetails::instance());
    };
    ArriveAfter(MissionId::Boston, {}, Full_Guidance_Offline_Tutorial);
    MapManager::instance()->EnableControls();
    RunUntil([] { return machine().StateOf(Full_Guidance_Offline_Tutorial) == TutorialState::FGOffTut_AugustaKnown; });
    StartBattle({kBillings, kHouston}, MissionId::Augusta);
    RunFor(1);
    battle().IncrementLevel();
    // Longer than the hint stays.
    RunFor(14);
    EXPECT_EQ(machine().StateOf(Full_Guidance_Offline_Tutorial), TutorialState::FGOffTut_Fighting);

    // At a launch, and from elsewhere, it would come out of the blue.
    Relaunch();
    RunFor(1);
    EXPECT_FALSE(BigPopup_MissionDetails::instance());
    StartBattle({"H_017_Charlotte"});
    EXPECT_FALSE(leave());

    // Its only button leads into the battle, which would then go on beneath the summons.
    Enter(*MissionManager::FindMission(MissionId::Augusta));
    MapManager::instance()->LeaveBattle();
    SummonMenu::instance()->ShowContent();
    RunFor(1);
    EXPECT_FALSE(BigPopup_MissionDetails::instance());
    SummonMenu::instance()->HideContent();

    Enter(*MissionManager::FindMission(MissionId::Augusta));
    EXPECT_TRUE(leave());
    DoAsTold([] { return IsOver(Full_Guidance_Offline_Tutorial); });
    EXPECT_FALSE(leave());
}

TEST_F(GuidanceTest, HardModeBeginsAgainAfterAQuitAndEndsInItsFirstCity) {
    ArriveAfter(MissionId::Shreveport, {}, Hard_Mode_Tutorial);
    DoAsTold([] { return machine().StateOf(Hard_Mode_Tutorial) == TutorialState::HardMode_BurlingtonShown; });
    const auto another = PopupReferences::instance()->ShowMissionDetailsPopup("Miss_PvE_08_NewOrleans");
    RunFor(1);
    EXPECT_EQ(machine().StateOf(Hard_Mode_Tutorial), TutorialState::HardMode_BurlingtonShown);
    another->DisableObject();
    DoAsTold([] { return machine().StateOf(Hard_Mode_Tutorial) == TutorialState::HardMode_RewardsShown; });
    Relaunch();
    EXPECT_EQ(machine().StateOf(Hard_Mode_Tutorial), TutorialState::HardMode_BurlingtonShown);
    DoAsTold([] { return IsOver(Hard_Mode_Tutorial); });
    EXPECT_TRUE(BigPopup_MissionDetails::instance());
}

TEST_F(GuidanceTest, AHintLosesNoTimeBehindTheLoadingScreenOrAnAnnouncement) {
    ArriveAfter(MissionId::Shreveport, {}, Hard_Mode_Tutorial);
    RunUntil(AnyPopupIsOpen);
    RunFor(15);
    InputFeed::PressBack();
    RunFor(10);
    EXPECT_TRUE(TutorialCanvas::instance()->hints->IsShowing());
    RunFor(4);
    EXPECT_FALSE(TutorialCanvas::instance()->hints->IsShowing());
}

TEST_F(GuidanceTest, EveryGoalIsAnnouncedUntilItsPopupHasBeenClosed) {
    ArriveAfter(MissionId::FTUE);
    for (const GoalsEntry& row : GoalsData::Get().list) {
        ASSERT_EQ(goals().CurrentGoal()->id, row.Goal_Id);
        EXPECT_EQ(goals().CurrentGoal()->status, EStatus::New);
        EXPECT_TRUE(Locale::StringExists(row.Goal_Hint_String));
        goals().TriggerMissionCompletion(row.Mission_Id);
        Relaunch();
        RunUntil(AnyPopupIsOpen);
        Scenes::FindFirst<GoalPopup>()->Go();
        RunFor(1);
        goals().TriggerMissionCompletion(row.Mission_Id);
        EXPECT_FALSE(goals().HasCompletedGoal());
    }
    EXPECT_FALSE(goals().CurrentGoal());
    EXPECT_TRUE(Locale::missingKeys().empty());
}

TEST_F(GuidanceTest, GoalsAreReadByNameOrNumberAndAnythingElseIsObsolete) {
    Launch();
    RelaunchWith([](Value& save) {
        save.Set("Goals", Value::Map({{"Goal_Mine", "Done"}, {"Goal_Summon", "Active"}, {"Goal_Daily", "10"}}));
    });
    EXPECT_EQ(goals().goalList[0].status, EStatus::Obsolete);
    EXPECT_EQ(goals().goalList[1].status, EStatus::Active);
    EXPECT_EQ(goals().goalList[2].status, EStatus::New);
    EXPECT_EQ(machine().tutorialSchema.tutorialSteps.count(), TutorialSchemaData::Get().list.count());
}

}  // namespace
