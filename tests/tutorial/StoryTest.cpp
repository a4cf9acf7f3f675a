#include "battle/combat/damage/DamageInformation.h"
#include "core/locale/Locale.h"
#include "core/tables/TutorialTables.h"
#include "engine/input/Input.h"
#include "engine/render/Sprite.h"
#include "heroes/wallet/InventoryManager.h"
#include "missions/map/MapManager.h"
#include "missions/screens/MissionFinishedMenu.h"
#include "rewards/popups/RewardsPopup.h"
#include "state/tuning/GameVars.h"
#include "support/BattleTest.h"
#include "tutorial/OnelinerManager.h"
#include "tutorial/StoryManager.h"
#include "tutorial/StoryMenu.h"
#include "tutorial/TasksManager.h"

namespace {

class StoryTest : public BattleTest {
protected:
    static constexpr char kCityWithOpening[] = "Miss_PvE_11_Oklahoma";

    static StoryMenu& story() { return *StoryMenu::instance(); }
    static TasksManager& tasks() { return *TasksManager::instance(); }
    static int64_t Sugar() { return InventoryManager::generalInventory().Item(ItemIds::kSugarloaf); }

    void OpenScene() {
        const Mission& city = PrepareMission({kBillings, kHouston}, kCityWithOpening);
        MapManager::instance()->HideMap();
        battle().StartMission(city.missionId());
        RunFor(1);
        ASSERT_TRUE(story().IsContentActive());
        ASSERT_TRUE(battle().activeZombies.empty());
    }
};

TEST_F(StoryTest, EveryCityHasASceneAndEveryHeroSomethingToSay) {
    Launch();
    for (const auto& [id, city] : MissionManager::instance()->missions) {
        if (!id.starts_with("Miss_PvE_")) continue;
        const StoryManager& scenes = *StoryManager::instance();
        EXPECT_TRUE(scenes.MissionHasStory(id, "Start") || scenes.MissionHasStory(id, "End")) << id;
    }
    for (const StoryEntry& line : StoryData::Get().list) {
        EXPECT_TRUE(MissionManager::FindMission(line.Mission_ID)) << line.Mission_ID;
        EXPECT_TRUE(Sprite::Find(line.Character_ID) && Locale::StringExists(line.Character_ID)) << line.Character_ID;
        EXPECT_TRUE(Locale::StringExists(line.String_ID)) << line.String_ID;
    }
    for (const OnelinerEntry& line : OnelinersData::Get().list) {
        EXPECT_TRUE(HeroesManager::FindHero(line.Hero_ID) && Locale::StringExists(line.String_ID)) << line.String_ID;
    }
    for (const TaskEntry& task : TasksData::Get().list) EXPECT_TRUE(Locale::StringExists(task.String_ID));
    for (const auto& [id, hero] : HeroesManager::heroRoster())
        EXPECT_TRUE(OnelinerManager::instance()->oneLiners.Contains(id)) << id;
}

TEST_F(StoryTest, AnOpeningThatNobodyTapsEndsAndOpensOneWave) {
    OpenScene();
    RunUntil([] { return !story().IsContentActive(); }, 60);
    const int spawned = battle().activeZombies.count();
    EXPECT_GT(spawned, 0);
    story().FinishStory();
    EXPECT_EQ(battle().activeZombies.count(), spawned);
}

TEST_F(StoryTest, AnOpeningOpensNoWaveOnceTheBattleHasMovedOnOrGone) {
    OpenScene();
    JumpTo(1, 2);
    const int spawned = battle().activeZombies.count();
    story().FinishStory();
    EXPECT_EQ(battle().activeZombies.count(), spawned);

    battle().SetCurrentWave(1);
    story().ShowLevelStartedStory();
    MapManager::instance()->MapButtonClicked(false);
    RunFor(1);
    EXPECT_FALSE(story().IsContentActive());
    EXPECT_TRUE(battle().activeZombies.empty());
}

TEST_F(StoryTest, AnEndingComesBeforeTheResultsAndTheHeroThatItIntroduces) {
    StartBattle();
    JumpTo(mission().nbLevels(), battle().wavesInLevel);
    battle().EndCurrentWave();
    RunUntil([] { return story().IsContentActive(); });
    EXPECT_FALSE(Scenes::FindFirst<RewardsPopup>());
    EXPECT_FALSE(MissionFinishedMenu::instance()->content->activeSelf());
    InputFeed::PressBack();
    RunFor(0.5);
    EXPECT_TRUE(Scenes::FindFirst<RewardsPopup>());
    EXPECT_TRUE(MissionFinishedMenu::instance()->content->activeSelf());
}

TEST_F(StoryTest, TasksArePaidOnceEachAndNeverDuringTheFirstMission) {
    Launch();
    const int64_t before = Sugar();
    MissionManager::instance()->ChangeCurrentMission(MissionId::FTUE);
    TasksManager::Advance("kill_X_zombies", 1000);
    EXPECT_EQ(Sugar(), before);

    Relaunch();
    StartBattle({"H_017_Charlotte", kHouston});
    EXPECT_EQ(Sugar(), before + 5);
    EXPECT_FALSE(tasks().GetTask("kill_X_zombies"));
    TasksManager::Advance("upgrade_H_hero_X_times", 2);
    Relaunch();
    EXPECT_EQ(tasks().ftueTaskIndex(), 1);
    EXPECT_EQ(tasks().CurrentTask()->progres, GVNumber(2));

    while (const FtueTask* task = tasks().CurrentTask()) TasksManager::Advance(task->type, task->Target());
    int64_t all = 0;
    for (const TaskEntry& row : TasksData::Get().list) all += row.Reward;
    EXPECT_EQ(Sugar(), before + all);
}

TEST_F(StoryTest, AGameThatWasLeftAtATaskToTapZombiesOpensAgain) {
    StartBattle({"H_017_Charlotte", kHouston});
    while (!tasks().GetTask("tap_X_zombies")) TasksManager::Advance(tasks().CurrentTask()->type, 1000);
    TasksManager::Advance("tap_X_zombies", 2);
    Quit();
    // As in a new process, which defines it only once the save is read.
    const auto tuned = std::exchange(GameVars::enableTappingFTUETask, {});
    Launch();
    GameVars::enableTappingFTUETask = tuned;
    EXPECT_EQ(tasks().CurrentTask()->type, "tap_X_zombies");
    EXPECT_EQ(tasks().CurrentTask()->progres, GVNumber(2));
}

TEST_F(StoryTest, TheTaskAfterOneThatIsSwitchedOffKeepsItsProgress) {
    StartBattle({"H_017_Charlotte", kHouston});
    const auto tuned = std::exchange(GameVars::enableTappingFTUETask, LPCachedVar<bool>::Define("off", false));
    while (!tasks().GetTask("collect_X_coins")) TasksManager::Advance(tasks().CurrentTask()->type, 1000);
    TasksManager::Advance("collect_X_coins", 500);
    Quit();
    // As in a new process, which defines it only once the save is read.
    GameVars::enableTappingFTUETask = {};
    Launch();
    GameVars::enableTappingFTUETask = tuned;
    EXPECT_EQ(tasks().CurrentTask()->type, "collect_X_coins");
    EXPECT_GE(tasks().CurrentTask()->progres, GVNumber(500));
}

TEST_F(StoryTest, AKillAndGoldFinishTheTasksThatAskForThem) {
    StartBattle({"H_017_Charlotte", kHouston});
    const auto kill = [] {
        Zombie& zombie = *battle().activeZombies[0];
        zombie.Hit(DamageInformation(zombie.currentHp * 2, &hero(), {}, {}));
    };
    const auto earn = [] { InventoryManager::instance()->AddGold(1); };
    for (const auto& [type, deed] :
         {std::pair<const char*, std::function<void()>>("kill_X_zombies", kill), {"collect_X_coins", earn}}) {
        while (!tasks().GetTask(type)) TasksManager::Advance(tasks().CurrentTask()->type, 1000);
        TasksManager::Advance(type, tasks().GetTask(type)->Target() - 1);
        const int index = tasks().ftueTaskIndex();
        deed();
        EXPECT_EQ(tasks().ftueTaskIndex(), index + 1) << type;
    }
}

TEST_F(StoryTest, ATaskForAHeroWhoIsNotThereIsPassedOver) {
    StartBattle();
    TasksManager::Advance("kill_X_zombies", 1000);
    EXPECT_TRUE(tasks().GetTask("use_abilities_X_times"));
}

}  // namespace
