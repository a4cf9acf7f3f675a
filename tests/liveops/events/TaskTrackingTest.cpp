/*
 * Checks that what happens in the game moves the right kinds of event task, and by the right
 * amount. One table runs the bare rules without a launch. The other tests go through Check(),
 * which publishes a new event with the listed tasks, performs an action such as an upgrade, a
 * summon or a kill, and compares the progress of each task. Many lists include a task that must
 * stay empty, to show that the action does not spill over into other tags or kinds.
 */
#include "LiveEventsTest.h"
#include "battle/combat/damage/DamageInformation.h"
#include "battle/combat/heroes/Hero.h"
#include "battle/combat/weapons/Weapon.h"
#include "battle/driver/ActionPhaseCallbacks.h"
#include "battle/zombies/Zombie.h"
#include "heroes/rules/RulesManager.h"
#include "liveops/towers/Node.h"
#include "missions/mines/MiningMission.h"
#include "missions/model/MissionStateProcessor.h"
#include "rewards/summons/SummonManager.h"

namespace {

using Gravewild::Events::OptionalTags;
using Gravewild::Events::TaskValues;

class TaskTracking : public LiveEventsTest {
protected:
    // A task by the number of its kind, and where the happening must leave it.
    struct Expected {
        int kind;
        std::string target, tags, progress;
    };

    // Publishes an event of these tasks, lets it happen, and compares.
    static void Check(const List<Expected>& tasks, const std::function<void()>& happen) {
        // A new id for each call keeps the progress of earlier checks out of the comparison.
        static int events = 0;
        Record record = Simple(fmt::format("E{}", ++events));
        record.tasks.clear();
        // Tasks are numbered from 0 by their place in the list, so Progress(id, i) finds task i
        // even when a kind is listed twice.
        for (const Expected& task : tasks)
            record.tasks.push_back(TaskRow(record.tasks.count(), ETasks{task.kind}, task.target, task.tags));
        Publish({record, Simple("Daily_Quests"), Simple("Other")});
        happen();
        for (int i = 0; i < tasks.count(); ++i)
            EXPECT_EQ(Progress(record.id, i), tasks[i].progress)
                << EnumName(ETasks{tasks[i].kind}) << " " << tasks[i].tags;
    }
    static void FillWallet() {
        for (const std::string_view item : ItemIds::kFixed) wallet().SetItem(std::string(item), 1'000'000);
    }
    // Evolve() is called only once CanUpgrade() turns false, so the upgrades have to be
    // affordable: run FillWallet() first.
    static void Evolve(auto& item) {
        while (item.CanUpgrade()) item.Upgrade();
        item.Evolve();
    }
};

}  // namespace

TEST(TaskRules, EachKindMovesByItsRule) {
    struct Case {
        int kind;
        const char *target, *tags, *before;
        TaskValues values;
        const char* after;
        bool changes;
    };
    // Counting kinds add the amount and stop at the target: 9 + 5 becomes 10, and junk is read as
    // 0. Kind 1 even brings 14 down to 10 and calls that a change, while kind 28 leaves 7 above 5
    // alone. Kind 50 keeps the highest value, so 7 replaces 4 but not 8. Kind 51 is all or
    // nothing: 3 of 5 leaves it empty, 6 fills in 5. Tags match in their exact case, and one of a
    // comma-separated list is enough.
    const Case cases[] = {
        {1, "10", "", "junk", {}, "1", true},
        {35, "10", "", "9", OptionalTags{"5"}, "10", true},
        {1, "10", "", "10", {}, "10", false},
        {1, "10", "", "14", {}, "10", true},
        {1, "ten", "", "", {}, "", false},
        {39, "30000000", "A", "", OptionalTags{"20000000", "A"}, "20000000", true},
        {40, "10", "A", "2", OptionalTags{"0", "A"}, "2", true},
        {43, "5", "Zb_S_Frozen, Zb_S_Shield", "", OptionalTags{"1", "Zb_S_Shield"}, "1", true},
        {43, "5", "zb_s_frozen", "", OptionalTags{"1", "Zb_S_Frozen"}, "", false},
        {43, "5", "", "", {}, "", false},
        {50, "10", "W", "4", OptionalTags{"7", "W"}, "7", true},
        {50, "10", "W", "8", OptionalTags{"7", "W"}, "8", false},
        {51, "5", "Melee", "", OptionalTags{"3", "Melee"}, "", false},
        {51, "5", "Melee", "", OptionalTags{"6", "Melee"}, "5", true},
        {25, "M", "", "M", OptionalTags{"M"}, "M", true},
        {25, "M", "", "", OptionalTags{"N"}, "", false},
        {31, "5", "", "2", OptionalTags{"9"}, "5", true},
        {28, "5", "", "", {}, "", false},
        {28, "5", "", "7", OptionalTags{"9"}, "7", false},
        {11, "5", "A", "", OptionalTags{"1", "A"}, "", false},
    };
    for (const Case& each : cases) {
        const TaskModel task{
            .UniqueId = {"E", Gravewild::Events::ETasks{each.kind}, 1}, .Value1 = each.target, .Value2 = each.tags};
        EventSave::TaskProgressSave entry{.ProgressVal1 = each.before};
        // Checked apart from the progress, since a change can be reported while the text stays the
        // same, as from M to M. The pointer difference prints the row that failed.
        EXPECT_EQ(TaskRules::SaveProgressForTask(entry, task, each.values), each.changes) << &each - cases;
        EXPECT_EQ(entry.ProgressVal1, each.after) << &each - cases;
    }
}

TEST_F(TaskTracking, GearFeedsItsKinds) {
    LaunchWithEvents();
    FillWallet();
    const std::string gun = "W_R_STG_R_03", charm = "T_1_L_07";
    // Filled in by the first check and used by the later ones, so the checks must keep their
    // order.
    WeaponData* weapon = nullptr;
    TrinketInstance* trinket = nullptr;
    Check({{48, gun, "", gun}, {57, charm, "", charm}, {48, "W_M_SWD_L_05", "", ""}}, [&] {
        weapon = &NewWeapon(gun);
        trinket = &NewTrinket(charm);
    });
    // The gun is a 2Rare ranged shotgun and the charm a 3Epic of TrinketType_1. Kind 14 counts
    // both upgrades, kind 10 just one.
    Check({{10, "9", "", "1"},
           {14, "9", "", "2"},
           {50, "9", gun, "1"},
           {52, "9", "Ranged", "1"},
           {52, "9", "Melee", ""},
           {54, "9", "2Rare", "1"},
           {56, "9", "Shotgun", "1"},
           {59, "9", charm, "1"},
           {61, "9", "3Epic", "1"},
           {63, "9", "TrinketType_1", "1"}},
          [&] { weapon->Upgrade(), trinket->Upgrade(); });
    // Evolving brings each item to 2. Kind 55 shows 2 for a target of 2 but nothing for a target
    // of 3, while kinds 49 and 58 show a partial 2 of 4. Kind 21 counts the two evolutions
    // together.
    Check({{21, "9", "", "2"},
           {49, "4", gun, "2"},
           {51, "2", "Ranged", "2"},
           {53, "2", "2Rare", "2"},
           {55, "2", "Shotgun", "2"},
           {55, "3", "Shotgun", ""},
           {66, "9", "Ranged", "1"},
           {67, "9", "2Rare", "1"},
           {68, "9", "Shotgun", "1"},
           {58, "4", charm, "2"},
           {60, "2", "3Epic", "2"},
           {62, "2", "TrinketType_1", "2"},
           {69, "9", "3Epic", "1"},
           {70, "9", "TrinketType_1", "1"}},
          [&] { Evolve(*weapon), Evolve(*trinket); });
    // A new event credits what is there already.
    Check({{48, gun, "", gun}, {49, "4", gun, "2"}, {57, charm, "", charm}, {58, "4", charm, "2"}}, [] {});
    Check({{30, "3Epic", "", "3Epic"}, {30, "2Rare", "", ""}},
          [&] { TrinketsManager::EquipTrinketOnHero(kBillings, *trinket); });
    // Comes last, since neither pointer should be used once its item is scrapped.
    Check({{24, "9", "", "2"}}, [&] { weapons().ScrapWeapon(*weapon), TrinketsManager::ScrapTrinket(*trinket); });
}

TEST_F(TaskTracking, HeroesRulesSummonsAndTheWalletFeedTheirKinds) {
    LaunchWithEvents();
    FillWallet();
    const std::string nurse = "H_017_Charlotte";
    Check({{65, "99", nurse, "30"}, {71, "99", nurse, "30"}},
          [&] { InventoryManager::instance()->AddHeroShards(nurse, 30); });
    // Her tag is in her list with its space and without.
    Check(
        {{20, "9", "", "1"}, {2, "9", nurse, "1"}, {44, "9", "Civil Servant", "1"}, {39, "999", ItemIds::kToken, "50"}},
        [&] { HeroesManager::FindHero(nurse)->EvolveHero(); });
    // Raising the balance feeds kind 40 and leaves kind 39 empty; evolving the hero just before
    // fed kind 39 with the 50 tokens it cost.
    Check({{40, "999", ItemIds::kToken, "250"}, {39, "999", ItemIds::kToken, ""}},
          [] { wallet().SetItem(ItemIds::kToken, tokens() + 250); });

    Rule& rule = *RulesManager::instance()->rules.begin()->second;
    // Hands over exactly the price of one upgrade, so the first three kinds move by 1.
    Check({{23, "9", "", "1"}, {27, "9", "", "1"}, {31, "9", "", "1"}, {84, "9", "", ""}},
          [&] { rule.AddNuggets(rule.GetActualUpgradeCost()); });
    // Written straight into the rule, so the credit must come from looking at its current state.
    // Level 7 fills the targets 3 and 5 and gives 5 towards 10; Burlington counts as finished,
    // Boston does not.
    rule.currentLevel = 7;
    Check({{31, "3", "", "3"},
           {31, "5", "", "5"},
           {31, "10", "", "5"},
           {25, MissionId::Burlington, "", MissionId::Burlington},
           {25, MissionId::Boston, "", ""}},
          EventsManager::RetroactiveChecks);

    RunUntil([] { return SummonManager::instance()->HasSummons(); });
    // Returns the pull instead of making it, so that Check() can publish first. Offer and currency
    // are captured by value because the inner lambda outlives this call.
    const auto pullTen = [](const char* offer, const char* currency) {
        return
            [=] { SummonManager::instance()->GetSummonData(offer)->GetChest(ChestSummonType::eSummonTen, currency); };
    };
    Check({{17, "99", "", "10"}, {34, "99", ItemIds::kSim, "10"}, {36, "9", "", ""}},
          pullTen("Summon_Hero_Regular", ItemIds::kSim));
    Check({{18, "1", "", "1"}, {17, "9", "", ""}, {34, "99", ItemIds::kSugarloaf, ""}, {36, "9", "", "1"}},
          pullTen("Summon_Weapon_Regular", ItemIds::kSugarloaf));
}

TEST_F(TaskTracking, BattlesAndMissionsFeedTheirKinds) {
    using Ending = MissionStateProcessor::MissionEndCondition;
    LaunchWithEvents();
    StartBattle({kBillings, kHouston}, MissionId::Augusta);
    // This wave leaves kind 12 empty; the HordeAndBoss wave reported further down feeds it.
    Check({{9, "9", "", "1"}, {12, "9", "", ""}}, ClearWave);
    Zombie& zombie = AwaitTarget();
    const Ref<Weapon> gun = NewWeapon("W_R_STG_R_03").weapon;
    // Set by hand because one task of kind 43 asks for this type; the damage of 1e30 is meant to
    // kill with one hit.
    zombie.Type = ZombieTypes::Zb_S_Frozen;
    Check({{1, "9", "", "1"},
           {43, "9", "Zb_S_Frozen", "1"},
           {42, "9", "Tank", "1"},
           {42, "9", "DPS", ""},
           {73, "9", "Ranged", "1"},
           {74, "9", "Shotgun", "1"},
           {75, "9", "2Rare", "1"},
           {76, "9", "W_R_STG_R_03", "1"}},
          [&] { zombie.Hit(DamageInformation(GVNumber(1e30), &hero(), {}, {}, gun)); });
    Check({{13, "9", "", "1"},
           {41, "9", kBillings, "1"},
           {47, "9", "Tank", "1"},
           {8, "9", "", "1"},
           {45, "9", "Tank", "1"},
           {12, "9", "", "1"},
           {15, "9", "", "1"}},
          [] {
              ActionPhaseCallbacks::OnHeroGritUp.NotifyAction(&hero());
              ActionPhaseCallbacks::OnHeroAbilityUsed.NotifyAction(&hero());
              ActionPhaseCallbacks::OnWaveDefeated.NotifyAction(WaveType::HordeAndBoss);
              ActionPhaseCallbacks::OnOfflineGoldCollected.NotifyAction(GVNumber(500));
          });
    const auto end = [](Ending how, Mission& ended) {
        MissionStateProcessor::OnEndMission(how, ended, HeroesManager::instance());
    };
    // A prestige counts for kind 19 but not for kind 77, which the next check feeds by going one
    // level past the last.
    Check({{19, "9", "", "1"}, {77, "9", "", ""}}, [&] { end(Ending::prestige, mission()); });
    Check({{25, MissionId::Augusta, "", MissionId::Augusta}, {19, "9", "", "1"}, {77, "9", "", "1"}}, [] {
        mission().save->currentLevel = mission().nbLevels() + 1;
        MissionManager::instance()->CheckMissionEnd();
    });

    Mission& daily = *MissionManager::FindMission("Miss_Daily_Supplies");
    // Kind 28 takes over this level, 4. The two endings below both count for kind 19, while kind
    // 72 still shows 1.
    daily.save->currentLevel = 4;
    Check({{16, "9", "", "1"}, {28, "9", "", "4"}, {72, "9", "", "1"}, {19, "9", "", "2"}}, [&] {
        EventsManager::OnDailyMissionStarted(daily);
        GlobalCallbacks::OnOfflineMissionProgressed.NotifyAction(&daily);
        end(Ending::end, daily);
        end(Ending::timer_expired, daily);
    });
}

TEST_F(TaskTracking, QuestsAndOtherFeaturesFeedTheirKinds) {
    using namespace GlobalCallbacks;
    LaunchWithEvents();
    // Each of the two quests gives 10 points, yet kinds 35 and 26 show a single claim, so one
    // event counts and the other does not.
    Check({{35, "99", "", "10"}, {26, "9", "", "1"}}, [] {
        for (const char* id : {"Daily_Quests", "Other"}) ClaimTask(id), ClaimTier(id);
    });

    MiningMission mine;
    mine.heroesInMission = {kBillings, "H_008_Cleveland"};
    TowerEvent::Node node;
    // Just past five full floors, so kind 64 must show 6.
    node.Index = 5 * TowerEvent::kNodesPerFloor + 1;
    Check({{37, "9", "", "1"},
           {46, "9", "Tank", "1"},
           {64, "9", "", "6"},
           {81, "9", "", "1"},
           {83, "9", "", "3"},
           {85, "9", "", "1"},
           {86, "9", "", "2"}},
          [&] {
              OnMineStarted.NotifyAction(&mine);
              OnTowerNodeFinished.NotifyAction(&node);
              OnRaidNodeComplete.NotifyAction(3);
              OnHeroRaidCooldownReduction.NotifyAction(true);
              OnHeroRaidCooldownReduction.NotifyAction(false);
          });
    // Each pair gets its own event, so one callback cannot hide behind another's progress. The
    // list compiles only while the callbacks share one type.
    for (const auto& [kind, event] : {std::pair{32, &ActionPhaseCallbacks::OnPidgeonDroneKilled},
                                      {78, &OnLoginComplete},
                                      {79, &OnZeppelinSuccessfulCharge},
                                      {80, &OnZombieSpinnerPull},
                                      {82, &OnRaidJoin},
                                      {87, &OnDonationComplete}})
        Check({{kind, "9", "", "1"}}, [event = event] { event->NotifyAction(); });
    Check({{33, "9", "", "1"}}, [] {
        // Lives only for the notification, so a listener must not keep the pointer.
        Reward bought;
        OnMarketItemPurchased.NotifyAction(&bought);
    });
}
