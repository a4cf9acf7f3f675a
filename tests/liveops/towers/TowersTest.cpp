#include "core/events/GlobalCallbacks.h"
#include "core/locale/Locale.h"
#include "core/tables/LiveOpsTables.h"
#include "engine/input/Input.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Templates.h"
#include "engine/time/Clock.h"
#include "heroes/roster/HeroData.h"
#include "heroes/roster/HeroesManager.h"
#include "heroes/screens/page/HeroMenu.h"
#include "heroes/screens/picker/HeroSelectionScreen.h"
#include "heroes/wallet/InventoryManager.h"
#include "liveops/events/screens/NewEventPopup.h"
#include "liveops/towers/TobSaveObject.h"
#include "liveops/towers/TowersManager.h"
#include "missions/idle/OfflineProgress.h"
#include "missions/idle/OfflineProgressionWindow.h"
#include "missions/map/MapManager.h"
#include "missions/mines/MiningManager.h"
#include "missions/model/MissionId.h"
#include "missions/model/MissionManager.h"
#include "missions/screens/MissionActions.h"
#include "missions/screens/MissionFinishedMenu.h"
#include "rewards/model/Reward.h"
#include "rewards/popups/RewardsPopup.h"
#include "standin/server/ScheduleService.h"
#include "standin/server/ServerWorld.h"
#include "support/OnlineTest.h"
#include "ui/popups/PopupReferences.h"
#include "ui/popups/QueuePopupManager.h"

namespace {

using TowerEvent::NodeDataBarrier;
using TowerEvent::NodeDataMission;

constexpr char kPeaceToken[] = "Item_030_PeaceToken";
constexpr char kClimber[] = "H_018_Billings";
constexpr char kDigger[] = "H_014_Houston";

// A test begins on a Tuesday at noon. The first tower runs from Monday to Sunday, both at ten.
class Towers : public OnlineTest {
protected:
    static constexpr int kHoursLeft = 4 * 24 + 22;
    // Of the small tower that stands in for both of the first one's graphs.
    enum { kEntry = 1, kPrize, kBarrier, kBattle, kTopPrize };

    void LaunchSmallTower() {
        std::string nodes = "ID,Node_Def,Node_Type,Mission_ID,Barrier_ID,Reward_Type,Reward_Tag1,Value,First_Node\n";
        std::string paths = "ID,Con_Source,Con_Dest\n";
        for (const char* graph : {"ToB1", "ToB2"}) {
            nodes += fmt::format(
                "{0},1,Mission,Miss_ToB1_M1,,,,0,1\n{0},2,Reward,,,Currency,{1},700,0\n"
                "{0},3,Barrier,,Miss_ToB1_B1,,,0,0\n{0},4,Mission,Miss_ToB1_M2,,,,0,0\n"
                "{0},5,Reward,,,Currency,{1},9000,0\n",
                graph, kPeaceToken);
            paths += fmt::format("{0},1,2\n{0},1,3\n{0},1,4\n{0},2,5\n{0},4,5\n", graph);
        }
        ToBNodesData::Substitute(nodes);
        ToBConnectionsData::Substitute(paths);
        LaunchTower();
    }
    void LaunchTower() {
        LaunchOnline();
        AwaitState(TowerState::Active);
    }
    static void AwaitState(TowerState wanted) {
        RunUntil([=] { return tower().State() == wanted; }, 120);
    }
    static void PassHours(double hours) {
        Clock::Advance(TimeSpan::FromHours(hours));
        RunFor(5);
    }

    // With a hero at stage 5 of the second mission and another at the barrier.
    static void SendHeroes() {
        MissionManager::FindMission(MissionId::NewOrleans)->save->finished = true;
        MissionManager::instance()->RecalculateUnlockedMissions();
        tower().FinishMission("Miss_ToB1_M1");
        battle().save->started = true;
        NoteEventEnd(battle());
        battle().SetCurrentLevel(5);
        battle().heroesInMission() = {kClimber};
        HeroesManager::FindHero(kClimber)->SetAttachedToMission(battle().missionId());
        barrier().heroesInMission = {kDigger};
        MiningManager::instance()->StartMiningMission(barrier().missionId);
    }
    static int BusyHeroes() {
        HeroesManager::instance()->RefreshHeroMissionStatus();
        return !HeroesManager::FindHero(kClimber)->attachedToMission().empty() +
               !HeroesManager::FindHero(kDigger)->attachedToMission().empty();
    }

    static TowerManagerGeneric& tower() { return *TowersManager::instance()->GetTowerManager(GameMode::ToB); }
    static TowerEvent::Node& node(int index) { return *tower().ActiveGraph()->GetNode(index); }
    static Mission& battle() { return *MissionManager::FindMission("Miss_ToB1_M2"); }
    static MiningMission& barrier() { return *MiningManager::instance()->miningMissions.At("Miss_ToB1_B1"); }
    static int64_t Owned(std::string_view item) { return InventoryManager::generalInventory().Item(item); }
};

}  // namespace

TEST_F(Towers, EveryScheduledGraphCanBeClimbedInOneRun) {
    LaunchTower();
    OrderedSet<std::string> graphs, ids;
    for (const ScheduleInstance& run : *online().GetScheduling()) {
        const bool isFirstTower = run.type == ScheduleType::TowerOfBabylon;
        if ((!isFirstTower && run.type != ScheduleType::TowerOfDoom) || !graphs.Add(run.item_id)) continue;
        SCOPED_TRACE(run.item_id);
        const GameMode mode = isFirstTower ? GameMode::ToB : GameMode::ToD;
        const ToBOptions& options = run.options.value().tower.value();
        EXPECT_TRUE(Locale::StringExists(options.title));
        const char* prefix = isFirstTower ? "TOB" : "TOD";
        EXPECT_TRUE(Templates::Exists(fmt::format("Towers/{}_Tower_{}", prefix, options.art_pack)));
        for (const char* kind : {"Goal", "Complete", "Gradient", "SideIcon", isFirstTower ? "Goal" : "MapIcon"})
            EXPECT_TRUE(Sprite::Find(fmt::format("{}_{}_{}", prefix, kind, options.art_pack))) << kind;

        const auto graph =
            TowerEvent::Graph::ConstructGraph(1, run.item_id, ToBNodesData::Get(), ToBConnectionsData::Get(), "", "");
        EXPECT_EQ(graph->Nodes().count(), graph->Count() - 1);
        EXPECT_EQ(graph->Count() % 5, 1);
        EXPECT_GT(graph->Count(), 20);
        for (int pass = 0; pass < graph->Count(); ++pass) {
            for (TowerEvent::Node* each : graph->Nodes()) {
                if (!each->Locked) each->UnlockAdjacentNodes();
            }
        }
        int barrierHours = 0;
        for (const TowerEvent::Node* each : graph->Nodes()) {
            EXPECT_FALSE(each->Locked) << each->Index;
            if (const auto* played = each->As<TowerEvent::NodeDataMissionBase>()) {
                EXPECT_TRUE(ids.Add(played->missionId)) << played->missionId;
                EXPECT_TRUE(Locale::StringExists(played->missionId));
            }
            if (const auto* data = each->As<NodeDataMission>()) {
                EXPECT_EQ(data->mission().gameMode(), mode);
                EXPECT_TRUE(data->mission().locked() && data->mission().GetFinalReward()) << data->missionId;
            } else if (const auto* data = each->As<NodeDataBarrier>()) {
                EXPECT_EQ(data->mine()->gameMode(), mode);
                EXPECT_FALSE(data->mine()->visible);
                barrierHours += data->mine()->timeToLoot;
            }
        }
        EXPECT_LT(barrierHours, (run.end_at - run.start_at).totalHours() / 2);
    }
    EXPECT_EQ(graphs.count(), 4);

    for (int hour = 0; hour < 4 * 7 * 24; ++hour) {
        server().WithWorld([&](ServerWorld& world, DateTime now) {
            const DateTime time = now.AddHours(hour);
            const int first = world.schedule.ActiveRuns(ScheduleType::TowerOfBabylon, time).count();
            const int second = world.schedule.ActiveRuns(ScheduleType::TowerOfDoom, time).count();
            EXPECT_EQ(std::max(first, second), 1) << hour;
        });
    }
}

TEST_F(Towers, ANodeOpensItsSuccessorsAndPaysOnce) {
    LaunchSmallTower();
    EXPECT_FALSE(tower().IsUnlocked());
    EXPECT_TRUE(tower().IsMissionRestricted("Miss_ToB1_B1"));
    EXPECT_TRUE(tower().ClaimReward(node(kPrize)).empty());
    EXPECT_FALSE(tower().FinishMission("Miss_ToB1_B1"));

    SendHeroes();
    EXPECT_FALSE(tower().IsMissionRestricted("Miss_ToB1_B1"));
    EXPECT_EQ(tower().GetTowerPendingNodes(), 1);
    barrier().SkipTime(false, 2 * 3600);
    battle().SetCurrentLevel(battle().nbLevels() + 1);
    EXPECT_EQ(tower().GetTowerPendingNodes(), 3);

    tower().ClaimReward(node(kPrize));
    tower().ClaimReward(node(kPrize));
    EXPECT_EQ(Owned(kPeaceToken), 700);
    EXPECT_TRUE(node(kTopPrize).IsOpen());
    MiningManager::instance()->FinishMission(barrier().missionId);
    EXPECT_EQ(tower().GetMostAdvancedFinishedNode(), kBarrier);
}

TEST_F(Towers, ALaunchWithoutAServerKeepsTheNodesAndTheHeroes) {
    LaunchTower();
    SendHeroes();
    Save();
    const std::string saved = ReadSave().Get("tob", std::string());
    EXPECT_THAT(saved, testing::HasSubstr(R"({"nodeIndex":3,"finished":true})"));

    serverDown = true;
    Relaunch();
    Save();
    EXPECT_EQ(ReadSave().Get("tob", std::string()), saved);
    EXPECT_EQ(BusyHeroes(), 2);

    serverDown = false;
    Relaunch();
    AwaitState(TowerState::Active);
    EXPECT_TRUE(tower().FindNode<NodeDataMission>("Miss_ToB1_M1")->Finished);
    EXPECT_TRUE(tower().FindNode<NodeDataBarrier>("Miss_ToB1_B1")->IsOpen());
    EXPECT_EQ(BusyHeroes(), 2);
}

TEST_F(Towers, TheEndOfARunPaysWhatWasReachedOnceAndFreesEveryHero) {
    LaunchSmallTower();
    SendHeroes();
    tower().MarkHowToPlayViewed();
    TowersManager::instance()->GetTowerMenuGeneric(GameMode::ToB)->ShowContent();
    ASSERT_EQ(BusyHeroes(), 2);
    const int stageRewards = battle().GetNbBreadcrubmsToCollect();
    int claims = 0;
    GlobalCallbacks::OnTowerNodeFinished.Register([&](TowerEvent::Node*) { ++claims; });
    ASSERT_GT(stageRewards, 0);

    PassHours(kHoursLeft + 1);
    AwaitState(TowerState::PendingFuture);
    // The prize behind the unclaimed one was never reached.
    const int64_t paid = 700 + barrier().firstRewardNumber;
    EXPECT_EQ(Owned(kPeaceToken), paid);
    EXPECT_EQ(claims, 3);
    EXPECT_EQ(BusyHeroes(), 0);
    EXPECT_FALSE(TowersManager::instance()->IsTowerOnScreen());
    EXPECT_EQ(tower().SerialiseSave(), "");
    EXPECT_EQ(tower().nextTowerDate, DateTime(2030, 3, 11, 10, 0, 0, DateTimeKind::Utc));

    PassHours(24);
    AwaitState(TowerState::Active);
    EXPECT_EQ(Owned(kPeaceToken), paid);
    EXPECT_TRUE(tower().RequiresHowToPlay());
    EXPECT_EQ(tower().GetMostAdvancedFinishedNode(), 0);
    EXPECT_EQ(battle().GetNbBreadcrubmsToCollect(), 0);
    EXPECT_FALSE(battle().started() || barrier().started);
}

TEST_F(Towers, TheStagesThatASquadWonByTheEndArePaidAndNoLaterOnes) {
    LaunchTower();
    // Enough for two of the last four stages.
    PassHours(kHoursLeft - 0.25);
    SendHeroes();
    battle().SetCurrentLevel(7);
    battle().save->closedAt = battle().save->offlineTimeStarted = TimerUtility::CurrentTime();
    HeroesManager::FindHero(kClimber)->HeroSave().currentDPS = 1e30;
    Relaunch(TimeSpan::FromHours(1));
    RunUntilOnline();
    // The hero's card looks before the tower does.
    battle().GetOfflineProgression(Mission::GetOfflineProgressionOptions::CurrentProgress);
    AwaitState(TowerState::PendingFuture);
    EXPECT_EQ(Owned("Item_005_BluePrint_1"), 2);
    EXPECT_EQ(battle().maxLevelReached(), 9);
}

TEST_F(Towers, ABattleThatASquadHasWonAlonePaysThePrizeThatItOpens) {
    LaunchSmallTower();
    SendHeroes();
    battle().save->closedAt = battle().save->offlineTimeStarted = TimerUtility::CurrentTime();
    HeroesManager::FindHero(kClimber)->HeroSave().currentDPS = 1e30;
    PassHours(kHoursLeft + 1);
    AwaitState(TowerState::PendingFuture);
    EXPECT_GT(Owned(kPeaceToken), 700 + 9000);
}

TEST_F(Towers, WhatIsClaimedInTheLastMomentIsNotPaidAgain) {
    LaunchSmallTower();
    tower().FinishMission("Miss_ToB1_M1");
    Save();
    Clock::Advance(TimeSpan::FromHours(kHoursLeft + 1));
    tower().ClaimReward(node(kPrize));
    AwaitState(TowerState::PendingFuture);
    EXPECT_EQ(Owned(kPeaceToken), 700 + 9000);
}

TEST_F(Towers, ARunThatEndsInABattleSendsThePlayerToTheMap) {
    LaunchTower();
    SendHeroes();
    MissionActions::EnterBattle(battle().missionId());
    RunFor(3);
    ASSERT_EQ(MissionManager::CurrentMission(), &battle());
    Clock::Advance(TimeSpan::FromHours(kHoursLeft + 1));
    AwaitState(TowerState::PendingFuture);
    RunFor(3);
    EXPECT_EQ(MissionManager::CurrentMission(), nullptr);
    EXPECT_EQ(BusyHeroes(), 0);
}

TEST_F(Towers, ARunThatEndsClosesAllThatIsOpenOverItsScreen) {
    LaunchTower();
    TowersManager::instance()->GetTowerMenuGeneric(GameMode::ToB)->ShowContent();
    MissionActions::PickSquad(battle());
    HeroMenu::mapInstance()->ShowHeroMenu(*HeroesManager::FindHero(kClimber), 0, false);
    const Ref<OfflineProgressionWindow> progress = MapManager::instance()->offlineProgressionWindow;
    progress->Show(battle(), {});
    PopupReferences::instance()->ShowRewardsPopup(std::make_shared<Reward>(RewardType::Token, ItemIds::kToken, 1.f));
    PassHours(kHoursLeft + 1);
    EXPECT_FALSE(progress->gameObject().Find("Bubble")->activeSelf());
    EXPECT_FALSE(HeroMenu::mapInstance()->IsContentActive());
    EXPECT_FALSE(HeroSelectionScreen::instance()->IsContentActive());
    EXPECT_FALSE(TowersManager::instance()->IsTowerOnScreen());
    EXPECT_TRUE(Scenes::FindFirst<RewardsPopup>());
    InputFeed::PressBack();
    RunFor(1);
    EXPECT_FALSE(Scenes::FindFirst<RewardsPopup>());
}

TEST_F(Towers, ARunThatEndsIsNoLongerAnnounced) {
    LaunchTower();
    MissionManager::FindMission("Miss_ToB1_M1")->save->locked = false;
    const auto before = PopupReferences::instance()->ShowInfoPopup("", "");
    NewEventsPopupManager::instance()->EventStarted(NewEventStartedType::TOB);
    PassHours(kHoursLeft + 1);
    AwaitState(TowerState::PendingFuture);
    before->DisableObject();
    QueuePopupManager::instance()->ShowPopup();
    RunFor(1);
    EXPECT_FALSE(Scenes::FindFirst<NewEventPopup>());
}

TEST_F(Towers, HoweverEarlyTheHelpIsClosedTheMapCanBeDragged) {
    LaunchTower();
    TowerMenuGeneric& screen = *TowersManager::instance()->GetTowerMenuGeneric(GameMode::ToB);
    for (int frames = 1; frames <= 30; ++frames) {
        PopupReferences::instance()->ShowTowerInstructionPopup(screen, GameMode::ToB);
        for (int frame = 0; frame < frames; ++frame) RunFrame();
        InputFeed::PressBack();
        RunFrame();
        EXPECT_TRUE(MapManager::instance()->mapControls) << frames;
    }
}

TEST_F(Towers, TheEndOfOneTowerLeavesTheOthersBattle) {
    LaunchTower();
    PassHours(kHoursLeft - 1);
    const TowerManagerGeneric& second = *TowersManager::instance()->GetTowerManager(GameMode::ToD);
    RunUntil([&] { return second.State() == TowerState::Active; }, 120);
    Mission& battleThere = second.ActiveGraph()->GetFirst()->As<NodeDataMission>()->mission();
    battleThere.heroesInMission() = {kClimber};
    MissionActions::EnterBattle(battleThere.missionId());
    MissionFinishedMenu::instance()->ShowMissionFinished();
    PassHours(1);
    AwaitState(TowerState::PendingFuture);
    EXPECT_EQ(MissionManager::CurrentMission(), &battleThere);
    EXPECT_TRUE(MissionFinishedMenu::instance()->content->activeSelf());
}

TEST_F(Towers, MonthsAwayPayTheOldRunAndBeginAnother) {
    LaunchTower();
    SendHeroes();
    Relaunch(TimeSpan::FromDays(7 * 20));
    AwaitState(TowerState::Active);
    const int64_t paid = Owned(kPeaceToken);
    EXPECT_GT(paid, 0);
    EXPECT_EQ(BusyHeroes(), 0);
    EXPECT_EQ(tower().GetMostAdvancedFinishedNode(), 0);
    Relaunch();
    AwaitState(TowerState::Active);
    EXPECT_EQ(Owned(kPeaceToken), paid);
}

TEST_F(Towers, ARunThatTheServerDoesNotKnowIsNeitherPaidNorCarriedOver) {
    LaunchSmallTower();
    SendHeroes();
    profile().tobSave->instanceId += 1;
    AnswerNext("/v2/schedule/instance", {{.status = 404}});
    tower().DelayInit(0);
    AwaitState(TowerState::Active);
    EXPECT_EQ(Owned(kPeaceToken), 0);
    EXPECT_EQ(tower().GetMostAdvancedFinishedNode(), 0);
    EXPECT_EQ(BusyHeroes(), 0);
}

TEST_F(Towers, EachRunIsAnnouncedOnceAndTheFirstTowerFirst) {
    const auto announcement = [] { return PopupReferences::instance()->GetComponentInChildren<NewEventPopup>(); };
    LaunchTower();
    RunFor(2);
    EXPECT_FALSE(announcement());

    const TowerManagerGeneric& second = *TowersManager::instance()->GetTowerManager(GameMode::ToD);
    const auto check = [] {
        for (const char* id : {"Miss_ToB1_M1", "Miss_ToD1_M1"}) MissionManager::FindMission(id)->save->locked = false;
        for (int raised = 0; raised < 2; ++raised)
            NewEventsPopupManager::instance()->EventStarted(NewEventStartedType::TOB);
        QueuePopupManager::instance()->ShowPopup();
        RunFor(1);
    };
    for (const bool secondIsTold : {false, true}) {
        check();
        ASSERT_TRUE(announcement());
        EXPECT_TRUE(tower().EventPopupShowed());
        EXPECT_EQ(second.EventPopupShowed(), secondIsTold);
        announcement()->DisableObject();
        RunFor(1);
    }
    check();
    EXPECT_FALSE(announcement());
}
