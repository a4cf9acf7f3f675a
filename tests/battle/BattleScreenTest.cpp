#include "battle/abilities/ActivatedAbility.h"
#include "battle/powerups/PowerupsManager.h"
#include "core/events/NotificationCenter.h"
#include "engine/base/Strings.h"
#include "engine/input/Input.h"
#include "engine/render/Screen.h"
#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "engine/ui/widgets/Button.h"
#include "heroes/roster/HeroData.h"
#include "heroes/wallet/InventoryManager.h"
#include "missions/idle/PrestigeManager.h"
#include "missions/map/Locations.h"
#include "missions/map/MapManager.h"
#include "missions/map/plates/CityPlate.h"
#include "missions/screens/MissionFinishedMenu.h"
#include "missions/screens/MissionMenu.h"
#include "missions/screens/PrestigeMenu.h"
#include "support/BattleTest.h"
#include "tutorial/FTUEManager.h"
#include "tutorial/goals/GoalPopup.h"
#include "ui/popups/EventListeners.h"
#include "ui/tooltips/TooltipManager.h"
#include "ui/widgets/RewardIcon.h"

namespace {

// Plays the screens of a battle with the pointer.
class BattleScreenTest : public BattleTest {
protected:
    // The first name is looked for in the whole scene, and each further one below the last.
    static GameObject& Part(std::string_view names) {
        Ref<GameObject> part = names.starts_with("Curtain") ? Scenes::Find("Battle") : Scenes::Find("MainCanvas");
        for (const auto& name : Strings::Split(names, " ")) part = part->FindDescendant(name);
        return *part;
    }
    static bool Shows(std::string_view names) { return Part(names).activeInHierarchy(); }
    static std::string Text(std::string_view names) { return std::string(Part(names).GetComponent<Label>()->text()); }
    static void Tap(std::string_view names, double heldSeconds = 0.05) {
        RunFrame();
        const Vec2 point = Part(names).rectTransform().WorldBounds().center();
        InputFeed::PressPointer(point);
        RunFor(heldSeconds);
        InputFeed::ReleasePointer(point);
        RunFor(0.05);
    }
    static void Back() { EventListeners::instance()->PopMenu(); }
    static bool OnMap() { return MapManager::instance()->IsContentActive(); }
    static int StepsBought() { return (hero().data->heroLevel() - 1) * 10 + hero().data->heroLevelIncrement(); }
};

TEST_F(BattleScreenTest, ATapBuysOneStepAndAHoldBuysUntilTheGoldIsGone) {
    // Also in a game that has been running for a fortnight.
    Time::SetScale(60);
    Time::SetFixedDelta(20);
    while (Time::now() < 14 * 86400) Engine::Step(1);
    Time::SetScale(1);
    Time::SetFixedDelta(0.02f);
    StartBattle();
    EXPECT_TRUE(Shows("Card1"));
    EXPECT_FALSE(Shows("Card2"));
    Tap("Card0 Upgrade");
    EXPECT_EQ(StepsBought(), 0);

    InventoryManager::instance()->AddGold(1e5);
    Tap("Card0 Upgrade", 0.4);
    EXPECT_EQ(StepsBought(), 1);
    EXPECT_EQ(Text("Card0 Steps Label"), "1/9");

    Tap("Card0 Upgrade", 2.5);
    EXPECT_GT(StepsBought(), 20);
    EXPECT_EQ(Text("Card0 Level Label"), std::to_string(hero().data->heroLevel()));
    EXPECT_TRUE(Shows("Card0 DisabledTitle"));
    EXPECT_NEAR(Part("Card0 Damage Amount").transform().localScale().x, 1, 0.01);
}

TEST_F(BattleScreenTest, AnAbilityTakesTheNextTapAfterItsButtonVanishedUnderTheFinger) {
    StartBattle();
    AwaitTarget();
    ActivatedAbility& ability = *hero().ability;
    ability.ResetCooldown();
    RunFor(0.5);
    const Vec2 finger = Part("Card0 Ability Use").rectTransform().WorldBounds().center();
    InputFeed::PressPointer(finger);
    RunFrame();
    ability.StartCooldownTimer();
    ability.status = AbilityStatus::COOLDOWN;
    RunFor(1);
    EXPECT_FALSE(Shows("Card0 Ability Use"));
    InputFeed::ReleasePointer(finger);

    ability.ResetCooldown();
    RunFor(1);
    ASSERT_EQ(ability.status, AbilityStatus::READY);
    Tap("Card0 Ability Use");
    EXPECT_NE(ability.status, AbilityStatus::READY);
}

TEST_F(BattleScreenTest, AStoryParksTheBarsAndTheyComeBack) {
    StartBattle();
    const float x = Part("HeroList").transform().position().x;
    for (int i = 0; i < 2; ++i) NotificationCenter::PostNotification("StoryStarted");
    EXPECT_FALSE(Shows("Card0") || Shows("MapButton"));
    NotificationCenter::PostNotification("StoryFinished");
    RunFor(0.6);
    EXPECT_TRUE(Shows("Card0") && Shows("MapButton"));
    EXPECT_NEAR(Part("HeroList").transform().position().x, x, 0.1);

    NotificationCenter::PostNotification("StoryStarted");
    const glm::ivec2 usual = Screen::size();
    Screen::SetSize(768, 1024);
    NotificationCenter::PostNotification("StoryFinished");
    RunFor(0.6);
    EXPECT_NEAR(Part("HeroList").rectTransform().anchoredPosition().x, 0, 0.1);
    EXPECT_NEAR(Part("TopMenu").rectTransform().anchoredPosition().x, 0, 0.1);
    Screen::SetSize(usual.x, usual.y);
}

TEST_F(BattleScreenTest, TheWaveBarIsEmptyBetweenWavesAndTheMapButtonLeaves) {
    StartBattle();
    JumpTo(2, 5);
    RunFor(1.5);
    EXPECT_EQ(Text("Journey Kind"), "Boss");
    battle().ResetZombies();
    battle().TriggerEnrage();
    RunFrame();
    EXPECT_EQ(Text("Journey Kind"), "Boss");
    for (const auto bar : {"Health", "Rage"}) {
        EXPECT_EQ(Part(fmt::format("Journey {} Fill", bar)).GetComponent<Image>()->fillAmount(), 0) << bar;
    }
    Tap("MapButton");
    EXPECT_TRUE(OnMap());
}

TEST_F(BattleScreenTest, APowerupCountsDownAndExplainsItself) {
    StartBattle({kBillings, kHouston, "H_001_Spokane", "H_003_Topeka"});
    EXPECT_FALSE(Shows("Powerups Gold"));
    PowerupsManager::instance()->ActivatePowerup(PowerupType::Gold);
    RunFor(2.5);
    EXPECT_TRUE(Text("Powerups Gold Timer").starts_with("04:5"));
    Tap("Powerups Gold");
    const Label& explanation = *TooltipManager::instance()->gameObject().FindDescendant("Text")->GetComponent<Label>();
    EXPECT_TRUE(explanation.activeAndEnabled());
    EXPECT_TRUE(Strings::Contains(explanation.text(), "5 min"));
}

TEST_F(BattleScreenTest, TheMissionMenuPaysWhatWasReachedAndTheBackKeyPeelsIt) {
    StartBattle();
    JumpTo(9, 1);
    NotificationCenter::PostNotification("RefreshBreadcrumbs");
    EXPECT_TRUE(Shows("RewardsButton Waiting"));
    Tap("RewardsButton");
    Tap("ClaimAllButton");
    Back();
    EXPECT_FALSE(Shows("MissionMenu ClaimAll"));
    EXPECT_TRUE(MissionMenu::instance()->content->activeSelf());

    Tap("ClaimAllButton");
    Tap("MissionMenu ClaimAll Collect");
    EXPECT_EQ(mission().GetNbBreadcrubmsToCollect(), 0);
    EXPECT_FALSE(Shows("RewardsButton Waiting"));
}

TEST_F(BattleScreenTest, TheRetreatIsGreyUntilTheSummonWasLearnt) {
    StartBattle();
    FTUE_Step& step = FTUEManager::instance()->ftueProgess()[FtueType::HeroSummonTutorial];
    const Button& retreat = *Part("CashInButton").GetComponent<Button>();
    step = FTUE_Step::openMissionScreen;
    Tap("RewardsButton");
    EXPECT_FALSE(retreat.interactable());
    Back();
    step = FTUE_Step::endSummonTutorial;
    Tap("RewardsButton");
    EXPECT_TRUE(retreat.interactable());
}

TEST_F(BattleScreenTest, ACashInReportsThisRunAndCannotBeInterrupted) {
    StartBattle();
    Mission& played = mission();
    const std::shared_ptr<HeroData> first = hero().data;
    first->SetHeroLevel(7);
    JumpTo(4, 1);
    played.save->startTime = played.startTime() - TimeSpan::FromMinutes(26 * 60 + 3);
    Tap("RewardsButton");
    Tap("CashInButton");
    EXPECT_EQ(Text("Curtain Stage"), "Stage reached : 4");
    EXPECT_EQ(Text("Curtain Time"), "Time played : 1d 2h 3m");

    Tap("Curtain Confirm");
    Back();
    PrestigeManager::instance()->ExecutePrestige();
    KillParty();
    EXPECT_FALSE(OnMap());
    RunUntil(OnMap, 4);
    RunFor(3);

    EXPECT_EQ(played.prestigeCount(), 1);
    EXPECT_EQ(played.hystory_Stage(), 4);
    EXPECT_EQ(played.hystory_Nuggets(), 0);
    EXPECT_FALSE(played.started());
    EXPECT_TRUE(played.heroesInMission().empty());
    EXPECT_EQ(first->heroLevel(), 1);
    EXPECT_EQ(first->attachedToMission(), "");
    EXPECT_FALSE(Shows("Curtain BlackScreen") || Shows("Curtain Vignette"));
}

TEST_F(BattleScreenTest, TheFinishScreenFreesTheSquadAndLeadsToTheMap) {
    StartBattle();
    profile().dialogues.clear();
    const std::shared_ptr<HeroData> first = hero().data;
    JumpTo(mission().nbLevels(), battle().wavesInLevel);
    battle().EndCurrentWave();
    RunUntil([] { return MissionFinishedMenu::instance()->content->activeSelf(); });
    RunFor(0.5);
    // Without the gold, which nobody can spend any more.
    EXPECT_EQ(Part("MissionFinished Uncollected").GetComponentsInChildren<RewardIcon>().count(), 3);
    Back();
    EXPECT_FALSE(OnMap());

    Tap("MissionFinished Claim");
    RunUntil(OnMap, 2);
    EXPECT_EQ(first->attachedToMission(), "");

    // The next city's unlocking waits for the goal's popup, whose button leads elsewhere.
    RunUntil([] { return Scenes::FindFirst<GoalPopup>(); });
    const GameObject& lock = MapManager::instance()->locationScript->GetCityPlate("Boston")->locked->gameObject();
    EXPECT_TRUE(lock.activeSelf());
    Scenes::FindFirst<GoalPopup>()->Go();
    EXPECT_FALSE(lock.activeSelf());
}

}  // namespace
