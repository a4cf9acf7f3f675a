#include "core/locale/Locale.h"
#include "core/tables/MissionTables.h"
#include "engine/base/Strings.h"
#include "missions/map/plates/HardModeEntry.h"
#include "missions/mines/MiningManager.h"
#include "missions/model/MissionStateProcessor.h"
#include "missions/screens/MissionConditionItem.h"
#include "support/MissionTest.h"

namespace {

Value& SavedMission(Value& save, std::string_view id) {
    List<Value>& maps = save.At("missions").items();
    return maps[maps.FindIndex([&](const Value& map) { return map["id"].AsString() == id; })];
}

}  // namespace

TEST_F(MissionTest, EveryNamedMissionHasARowAPlaceAndAName) {
    OrderedSet<std::string> places;
    for (const LocationEntry& place : LocationsData::Get().list) {
        EXPECT_TRUE(places.Add(place.Name)) << place.Name;
        EXPECT_TRUE(place.PosX > 0 && place.PosX < 1 && place.PosY > 0 && place.PosY < 1) << place.Name;
    }
    for (const auto& [id, named] : MissionId::AllMissionIds()) EXPECT_TRUE(missions().missions.Contains(id)) << id;
    EXPECT_EQ(MissionId::FromString(MissionId::Boston), MissionId::FromString("Miss_PvE_02_Boston"));
    EXPECT_EQ(missions().missions.count(), MissionsData::Get().list.count());
    for (const auto& [id, each] : missions().missions) {
        EXPECT_TRUE(places.Contains(each->location())) << id;
        EXPECT_FALSE(Strings::Contains(each->LocalizedTitle(), "_")) << id;
    }
    for (const auto& [id, mine] : MiningManager::instance()->miningMissions) {
        EXPECT_TRUE(mine->location().empty() || places.Contains(mine->location())) << id;
        EXPECT_TRUE(Locale::StringExists(id)) << id;
    }
}

TEST_F(MissionTest, FinishingTheStoryInOrderUnlocksEverything) {
    EXPECT_EQ(missions().GetMostAdvancedStoryMission()->missionId(), MissionId::FTUE);
    EXPECT_TRUE(mission(MissionId::Boston).visible() && mission(MissionId::Boston).locked());
    EXPECT_FALSE(mission(MissionId::NewYork).visible());
    EXPECT_FALSE(mission(MissionId::FreeExample).visible());
    EXPECT_TRUE(missions().IsMissionLocked("Unknown"));

    Finish({MissionId::FTUE});
    EXPECT_TRUE(mission(MissionId::NewYork).visible());
    EXPECT_EQ(missions().GetNextStoryMission(mission(MissionId::Burlington))->missionId(), MissionId::Boston);

    for (const auto& [id, each] : missions().missions) {
        ASSERT_FALSE(each->locked()) << id;
        if (each->gameMode() == GameMode::Story) Begin(id).FinishMission();
    }
    for (const auto& [id, mine] : MiningManager::instance()->miningMissions)
        EXPECT_TRUE(mine->gameMode() != GameMode::Story || (!mine->locked && mine->visible)) << id;
    EXPECT_EQ(missions().GetMostAdvancedStoryMission(true)->missionId(), MissionId::Seattle);
}

TEST_F(MissionTest, AFaultyRowIsReportedAndKeepsTheRowsBeforeIt) {
    MissionCurvesData::Substitute(
        "Mission_ID,Applyto,Diff_C,FromStage,ToStage\n"
        "A,DIFF,Diff_PvE_FTUE,1,50\nA,DIFF,Diff_PvE_02_Boston,51,100\nA,GOLD,Gold_1,1,100\n"
        "C,DIFF,Diff_PvE_FTUE,1,9\nC,GOLD,Gold_1,1,9\nD,DIFF,Diff_PvE_FTUE,1,9\nD,GOLD,Gold_1,1,9\n"
        "C,DIFF,Diff_PvE_FTUE,40,50\n");
    MissionsData::Substitute("Mission_ID,Type,Locked\nA,Story,NO\nB,Story,NO\nC,Story,NO\nD,Story,NO\n");
    missions().LoadMissions();
    EXPECT_THAT(Errors::Take(), testing::ElementsAre(testing::HasSubstr("MissionsData, C")));
    EXPECT_THAT(missions().missionModels.Keys(), testing::ElementsAre("A"));

    missions().CreateMissionsFromSaves();
    missions().ChangeCurrentMission("A");
    for (const auto& [stage, curve] :
         {std::pair{50, "Diff_PvE_FTUE"}, {51, "Diff_PvE_02_Boston"}, {101, "Diff_PvE_FTUE"}}) {
        mission("A").SetCurrentLevel(stage);
        EXPECT_EQ(&mission("A").GetDifficultyCurve(), missions().diffCurves.At(curve).get()) << stage;
    }
}

TEST_F(MissionTest, StageRewardsArePaidOnceAcrossRelaunchesAndTheEndPaysTheRest) {
    const int64_t before = Owned(ItemIds::kToken);
    Finish({MissionId::FTUE});
    Begin(MissionId::Burlington).SetCurrentLevel(5);
    EXPECT_EQ(mission(MissionId::Burlington).GetNextBreadcrumb(), 5);
    EXPECT_EQ(mission(MissionId::Burlington).CollectAllBreadcrumbsLeft(false).count(), 1);
    mission(MissionId::Burlington).SetCurrentLevel(1);
    EXPECT_EQ(mission(MissionId::Burlington).GetNextBreadcrumb(), 5) << "what lies before has been paid";
    mission(MissionId::Burlington).SetCurrentLevel(5);
    missions().ChangeCurrentMission(MissionId::Burlington);
    missions().CheckMissionEnd();
    EXPECT_FALSE(mission(MissionId::Burlington).finished());
    missions().ResetCurrentMission();

    Reopen();
    PlayToTheEnd(mission(MissionId::Burlington));
    EXPECT_EQ(mission(MissionId::Burlington).GetSavedUnclaimedBreadcrumbs().count(), 1);
    EXPECT_EQ(Owned(ItemIds::kToken), before + 111);

    Reopen();
    EXPECT_EQ(Owned(ItemIds::kToken), before + 111);
    EXPECT_TRUE(mission(MissionId::Burlington).finished() && mission(MissionId::Burlington).rewardsClaimed());
    EXPECT_FALSE(mission(MissionId::Boston).locked());
    EXPECT_EQ(MissionStateProcessor::MaxStagesReachedStory, 10);
    EXPECT_EQ(MissionStateProcessor::lastCompletedMission, MissionId::Burlington);
}

TEST_F(MissionTest, RewardsLeftOnAFinishedMissionArePaidAtTheNextLaunch) {
    const int64_t before = Owned(ItemIds::kToken);
    Finish({MissionId::FTUE, MissionId::Burlington});
    Reopen();
    EXPECT_EQ(Owned(ItemIds::kToken), before + 111);
}

TEST_F(MissionTest, ARunSurvivesARelaunchWithDamagedValues) {
    Finish({MissionId::FTUE});
    Mission& run = Begin(MissionId::Burlington);
    run.SetCurrentLevel(2);
    run.save->currentWave = 10;
    run.save->partyDeadCount = 3;
    run.OnGoldSpent({1.125, 2});
    InventoryManager::inventories()[MissionId::Burlington].gold = {4.5, 3};
    profile().zeppelinTime = {DateTime(2024, 6, 15, 13, 5, 9), DateTime(2024, 6, 15, 14, 5, 9)};

    ReopenWith([](Value& save) {
        Value& map = SavedMission(save, MissionId::Burlington);
        EXPECT_FALSE(map.Contains("prestige") || SavedMission(save, MissionId::Boston).Contains("crtLvl"));
        map.Remove("tStart");
        map.Set("OAS", "soon");
        save.At("missions").Add(Value::Map({{"id", "Miss_Gone"}}));
    });
    const Mission& loaded = mission(MissionId::Burlington);
    EXPECT_TRUE(loaded.started());
    EXPECT_EQ(loaded.currentLevel(), 2);
    EXPECT_EQ(loaded.currentWaveForLevel(), 5);
    EXPECT_EQ(loaded.partyDeadCount(), 3);
    EXPECT_EQ(loaded.startTime(), DateTime::Min());
    EXPECT_EQ(loaded.GoldSpent(), GVNumber(1.12, 2));
    EXPECT_EQ(InventoryManager::inventories().At(MissionId::Burlington).gold, GVNumber(4.5, 3));
    EXPECT_EQ(profile().zeppelinTime.end, DateTime(2024, 6, 15, 14, 5, 9));
}

TEST_F(MissionTest, AnOldSaveIsReadFromItsSeparateKeys) {
    ReopenWith([](Value& save) {
        const std::string id = MissionId::FTUE;
        save.Set("version", "1.3.9");
        save.Set(id + "currentLevel", 3);
        save.Set(id + "mission_started", true);
        save.Set(id + "heroes_in_mission2", kHero);
        save.Set(id + "hystory_Days", 1);
        save.Set(id + "hystory_Minutes", 3);
        save.Set(id + "gold_baseNumber", std::nan(""));
    });
    const Mission& loaded = mission(MissionId::FTUE);
    EXPECT_TRUE(loaded.started());
    EXPECT_EQ(loaded.currentLevel(), 3);
    // The first mission has resumed by itself, and brought its second hero.
    EXPECT_THAT(loaded.heroesInMission(), testing::ElementsAre(kHero, "H_014_Houston"));
    EXPECT_EQ(loaded.history_Ticks(), TimeSpan::FromMinutes(24 * 60 + 3).ticks());
    EXPECT_EQ(InventoryManager::inventories().At(MissionId::FTUE).gold, GVNumber(1));
}

TEST_F(MissionTest, ResettingATowerNodeFreesOnlyThoseWhoAreStillThere) {
    Mission& node = Begin(MissionId::TOB_1_M1);
    node.heroesInMission() = {"H_Gone", kHero, "H_014_Houston"};
    HeroesManager::FindHero(kHero)->SetAttachedToMission(node.missionId());
    HeroData& left = *HeroesManager::FindHero("H_014_Houston");
    left.SetAttachedToMission(MissionId::Burlington);
    left.SetHeroLevel(9);
    node.ResetTowerAndRaidMission();
    EXPECT_FALSE(node.started());
    EXPECT_TRUE(node.heroesInMission().empty());
    EXPECT_EQ(HeroesManager::FindHero(kHero)->attachedToMission(), "");
    EXPECT_EQ(left.attachedToMission(), MissionId::Burlington);
    EXPECT_EQ(left.heroLevel(), 9);
}

TEST_F(MissionTest, EachSpecialZombieFirstComesInTheCityOfItsPoster) {
    using enum ZombieTypes;
    const std::pair<ZombieTypes, const char*> posters[] = {{Zb_S_Pinata, "Miss_PvE_02_Boston"},
                                                           {Zb_S_Football, "Miss_PvE_03_NewYork"},
                                                           {Zb_S_Explosive, "Miss_PvE_031_Philadelphia"},
                                                           {Zb_S_Shield, "Miss_PvE_04_Richmond"},
                                                           {Zb_S_Frozen, "Miss_PvE_041_Pitsburgh"}};
    const auto meetings = [](const Mission& city, ZombieTypes kind) {
        float share = 0;
        for (const auto& wave : city.waveTemplates()) share += wave->specialPercent.ValueOr(kind);
        const int standardWaves = city.nbLevels() * (city.waves() - 1);
        return standardWaves * city.specialZombiePercent() * share / std::max(1, city.waveTemplates().count());
    };
    for (const auto& [kind, cityId] : posters) {
        EXPECT_GT(meetings(mission(cityId), kind), 10) << cityId;
        for (const auto& [id, earlier] : missions().missions) {
            if (id == cityId) break;
            EXPECT_EQ(meetings(*earlier, kind), 0) << id;
        }
    }
}

TEST_F(MissionTest, HeroesThatSummonsGiveCanEnterEveryHardCity) {
    for (const auto& [id, hero] : HeroesManager::heroRoster()) hero->SetStars(hero->canDrop() ? 4 : 0);
    for (const auto& [id, city] : missions().missions) {
        if (!city->HardMode()) continue;
        EXPECT_TRUE(city->minStars() > 0 || city->minPower() > 0) << id;
        // Power comes from gear, which can be raised without end.
        city->model->minPower = 0;
        EXPECT_TRUE(CanPlayThisHardMission(*city)) << id;
        for (const std::string& entry : city->entryRequirments())
            EXPECT_NE(MissionConditionItem::TagName(entry), "") << entry;
    }
}
