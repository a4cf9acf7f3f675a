#include "core/events/GlobalCallbacks.h"
#include "heroes/gear/WeaponData.h"
#include "heroes/gear/WeaponsManager.h"
#include "heroes/rules/RulesManager.h"
#include "liveops/events/EventModel.h"
#include "liveops/towers/Node.h"
#include "missions/mines/MiningMission.h"
#include "rewards/chests/Chest.h"
#include "rewards/summons/SummonData.h"
#include "support/TelemetryTest.h"

using testing::ElementsAre;

namespace {

class Analytics : public TelemetryTest {
protected:
    static const Value& State(std::string_view state, std::string_view attribute) {
        return QuillstoneSDK::States().GetState(state)[attribute];
    }
    static WeaponData& Arm(std::string_view heroId) {
        const std::string design = WeaponsManager::instance()->weaponDictionary.Keys().front();
        WeaponData& weapon = *InventoryManager::GetWeaponData(InventoryManager::instance()->CreateNewWeapon(design));
        WeaponsManager::instance()->EquipWeapon(*HeroesManager::FindHero(heroId), &weapon);
        return weapon;
    }
    static std::string KeyNames(const Value& map) {
        std::string names;
        for (const auto& [key, value] : map.entries()) names += key.AsString() + " ";
        return names;
    }
};

}  // namespace

TEST_F(Analytics, AMissionIsReportedWithItsSquadAtItsStartAndEnd) {
    const Mission& prepared = PrepareMission();
    const std::string weaponId = Arm(kHouston).weaponId;
    Enter(prepared);
    RunUntil([] { return !Sent("mission_start").empty(); });
    RunFor(2);
    const Value start = Last("mission_start")["properties"];
    EXPECT_EQ(KeyNames(start),
              "mission_id mission_type prestige_count mission_location mode hero_count wave_cap total_team_health "
              "total_skills_available hero_ids hero_stars hero_types hero_rarities attempt_count weapon_ids "
              "weapon_levels weapon_stars weapon_rarities weapon_classes weapon_types trinket_ids trinket_rarities ");
    EXPECT_EQ(Text(start["hero_ids"]), "['H_018_Billings','H_014_Houston']");
    EXPECT_THAT(start["weapon_ids"].items(), testing::Contains(weaponId));
    EXPECT_EQ(start["attempt_count"], 1);
    EXPECT_EQ(Text(State("stats", "active_missions_prestige")), "['Miss_PvE_01_Burlington_0']");
    EXPECT_EQ(LocalRecord::Read("attribution", "mission_start").count(), 1);

    JumpTo(3, 1);
    hero().data->SetHeroLevel(9);
    mission().save->prestigeCount = 2;
    MissionStateProcessor::OnEndMission(MissionStateProcessor::MissionEndCondition::prestige, mission(),
                                        HeroesManager::instance());
    const Value end = Last("mission_end")["properties"];
    EXPECT_EQ(end["action"], "prestige");
    EXPECT_EQ(end["mode"], "none");
    EXPECT_EQ(end["prestige_count"], 2);
    EXPECT_EQ(end["prestige_count_new"], 3);
    EXPECT_EQ(end["waves_defeated"], 2 * mission().waves());
    EXPECT_EQ(end["hero_stars"][0], 9);
    EXPECT_EQ(Keys("mission_unlocked"), "{'mission_id':'Miss_PvE_01_Burlington','mode':'(none)'}");
}

TEST_F(Analytics, UnfilledTextsAreLeftOutButNumbersAndEmptyTextsStay) {
    Launch();
    analytics().TrackGuildsPlayerActions("g1", GuildEventAction::join);
    EXPECT_EQ(Keys("guild_action"), "{'guild_id':'g1','action':'join','min_power':0,'xp':0}");

    Rule rule;
    rule.id = "R";
    rule.currentNugets = 4;
    AnalyticsManager::SendRuleAddNuggetsEvent(rule, {{ItemIds::kNugget, -4}});
    EXPECT_EQ(Keys("modify_item"),
              "{'item_id':'R','item_type':'rule','rarity':'','action':'add_nuggets','to_level':0,'to_stars':0,"
              "'allocated_nuggets':4}");
    EXPECT_THAT(Economy("modify_item"), ElementsAre("Nugget Item_037_Nugget2 -4"));

    AnalyticsManager::SendPigeonKillEvent(nullptr);
    EXPECT_EQ(Keys("pigeon_kill"), "{}");
    EXPECT_FALSE(Last("pigeon_kill").Contains("economy"));
}

TEST_F(Analytics, ASummonIsReportedOnceWithItsSumsEvenAfterRestarts) {
    Launch();
    Restart();
    Restart();
    const SummonData offer{.summonType = SummonType::Feature_Hero};
    ChestSummonInfo pull{.chest = std::make_shared<Chest>(), .summonData = &offer};
    pull.chest->rewards = {std::make_shared<Reward>(RewardType::Token, ItemIds::kToken, 10),
                           std::make_shared<Reward>(RewardType::Currency, ItemIds::kToken, 5.5f)};
    GlobalCallbacks::OnChestSummoned.NotifyAction(pull);
    EXPECT_EQ(Sent("summon").count(), 1);
    EXPECT_EQ(Keys("summon"), "{'type':'feature_hero','pulls':1,'payment_type':['Free']}");

    pull.summonType = ChestSummonType::eSummonTen;
    pull.cost = {{ItemIds::kSugarloaf, 900}};
    GlobalCallbacks::OnChestSummoned.NotifyAction(pull);
    EXPECT_EQ(Keys("summon"), "{'type':'feature_hero','pulls':10,'payment_type':['Item_004_Sugarlof']}");
    EXPECT_THAT(Economy("summon"), ElementsAre("Currency Item_001_Token 15", "Sugarlof Item_004_Sugarlof -900"));
}

TEST_F(Analytics, AFailureNeverReachesTheCaller) {
    Launch();
    analytics().SendMissionStartEvent(*MissionManager::FindMission(MissionId::Boston), nullptr);
    MiningMission mine;
    mine.heroesInMission = {"H_999_Nobody"};
    AnalyticsManager::SendMineStartEvent(mine);
    EXPECT_TRUE(Sent("mission_start").empty());
    EXPECT_TRUE(Sent("mine_start").empty());
}

TEST_F(Analytics, ATowerReportsFromItsManagersStartUntilItExpires) {
    Launch();
    TowerEvent::Node node;
    // The towers' managers have called this already.
    analytics().OnTowerManagerInitialized();
    for (const auto& [index, floor] : {std::pair{0, 1}, {1, 1}, {5, 1}, {6, 2}}) {
        node.Index = index;
        analytics().TrackTowerBarrierSkipped(&node, "7", "tower_of_doom");
        EXPECT_EQ(Keys("tower_of_doom"),
                  fmt::format("{{'towerName':'tower_of_doom','tower_id':'7','actions':'node_end','node_def':{},"
                              "'node_floor':{},'node_type':'barrier','end_type':'skip'}}",
                              index, floor));
    }

    ForgetRecord();
    GlobalCallbacks::OnTowerIsAboutToExpireWithParameters.NotifyAction("7", "tower_of_doom");
    analytics().TrackTowerMissionStart(&node, "7", "tower_of_doom");
    analytics().TrackTowerMissionStart(&node, "8", "tower_of_babylon");
    EXPECT_EQ(Sent("tower_of_doom").count(), 1);
    EXPECT_EQ(Sent("tower_of_babylon").count(), 1);
}

TEST_F(Analytics, LiveEventsReportPagesTasksAndTiers) {
    using namespace Gravewild::Events;
    Launch();
    for (const auto& [id, type] : {std::pair{"Event_1_Weekly_Q", "quest"},
                                   {"Event_1_Daily", "quest"},
                                   {"Event_1_Monthly", "pass"},
                                   {"Event_1_Gauntlet", "gauntlet"},
                                   {"Event_Weekly_Other", "event"},
                                   {"Short", "event"}}) {
        analytics().OpenPageEvent(id);
        EXPECT_EQ(Last("page_opened")["properties"]["page_type"], type) << id;
    }

    TaskModel task;
    task.UniqueId = {"E", ETasks::ETask_Kill_X_Zombies, 1};
    task.Value1 = "50";
    analytics().EventTaskClaimed(task);
    EXPECT_EQ(Last("event_progression")["properties"]["task"], "ETask_Kill_X_Zombies_50");

    EventModel event;
    event.rewardsDefinitions = {std::make_shared<RewardModel>(), std::make_shared<RewardModel>()};
    analytics().EventRewardClaimed(event, *event.rewardsDefinitions[1]);
    EXPECT_EQ(Last("event_progression")["properties"]["reward_tier"], 2);
    analytics().SendAdjustEvent("no_such_milestone");
    EXPECT_THAT(Milestones(), ElementsAre("e7vk2w"));
}

TEST_F(Analytics, WithoutATournamentOnlyTheChoiceOfLeagueIsReported) {
    Launch();
    analytics().SendCRUXSpendTicketEvent(true, 50);
    analytics().SendCRUXSelectLeagueEvent(3);
    analytics().SendCRUXCheckLeaderboardEvent();
    ASSERT_EQ(Sent("crux_contest").count(), 1);
    EXPECT_EQ(Last("crux_contest")["properties"]["league_selected"], 3);
}

TEST_F(Analytics, TheStatesFollowWalletHeroesAndGear) {
    PrepareMission();
    Relaunch();
    RunFor(1);
    EXPECT_EQ(State("player", "sugarloaf_balance"), Sugarloafs());
    const int completed = State("player", "missions_completed").AsInt();
    Finish(MissionId::Boston);
    analytics().UpdateMissionStatus();
    EXPECT_EQ(State("player", "missions_completed"), completed + 1);
    Arm(kHouston);
    InventoryManager::instance()->AddInventoryItem(ItemIds::kSim, 3);
    EXPECT_EQ(State("stats", "sims"), InventoryManager::generalInventory().Item(ItemIds::kSim));

    Rule& rule = *RulesManager::instance()->rules.At("Rule_KeepItOiled");
    rule.AddNuggets(rule.GetActualUpgradeCost());
    EXPECT_THAT(State("stats", "rules").items(), testing::Contains("Rule_KeepItOiled"));

    const int heroes = State("player", "heroes_count").AsInt();
    const int weapons = State("stats", "weapons_count").AsInt();
    EXPECT_EQ(weapons, InventoryManager::weaponsData().count());
    EXPECT_THAT(State("stats", "weapons_stars_short")[0].AsString(), testing::MatchesRegex("[0-9]{3}_1"));

    HeroData& houston = *HeroesManager::FindHero(kHouston);
    houston.SetHeroLockState(HeroData::LockState::Locked);
    houston.SetStars(0);
    analytics().UpdateHeroesStatus();
    analytics().UpdateWeaponStatus();
    EXPECT_EQ(State("player", "heroes_count"), heroes - 1);
    EXPECT_THAT(State("stats", "hero_stars_short").items(), testing::Contains("014_0"));
    EXPECT_LT(State("stats", "weapons_count").AsInt(), weapons);
}

TEST_F(Analytics, ARatingIsEarnedOnceInASavesLife) {
    Launch();
    Mission& newYork = *MissionManager::FindMission(MissionId::NewYork);
    newYork.save->currentLevel = 6;
    analytics().CheckForRateGamePrompt();
    EXPECT_TRUE(Sent("rate_the_game").empty());

    newYork.save->currentLevel = 7;
    analytics().CheckForRateGamePrompt();
    Finish(MissionId::NewYork);
    Relaunch();
    analytics().CheckForRateGamePrompt();
    EXPECT_EQ(Sent("rate_the_game").count(), 1);
}
