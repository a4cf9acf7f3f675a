#include "core/events/GlobalCallbacks.h"
#include "core/tables/GuideData.h"
#include "core/tables/LiveOpsTables.h"
#include "core/tables/TutorialTables.h"
#include "core/time/TimerUtility.h"
#include "rewards/grant/RewardsManager.h"
#include "rewards/model/Reward.h"
#include "support/GameTest.h"
#include "tutorial/FtueTask.h"

using testing::ElementsAre;

namespace {

using DesignCatalogTest = EngineTest;

TEST_F(DesignCatalogTest, TheGuideIsReadByParallelColumnsOfAnyLength) {
    GuideData guide;
    guide.Rule_Up_No = {1, 2, 3};
    guide.Upgrade_Cost = {10, 20, 30, 40};
    guide.Upgrade_Cost_Gold = {5};
    guide.Rule_Slot = {1, 2, 3, 4};
    guide.Sugarloaf_Cost = {0, 300, -1, 100};
    guide.BattlePass_SKU = {"gold", "silver", "gold"};
    guide.BattlePass_RType = {RewardType::Token, RewardType::Key, RewardType::Chest};
    guide.BattlePass_RTag = {"a", "b", "c"};
    guide.BattlePass_ItemValue = {1, 2, 3};
    DesignCatalog catalog;
    catalog.LoadFromGuidesheet(guide);
    EXPECT_THAT(catalog.rlManagerData.ruleUpgradeCosts, ElementsAre(10, 20, 30));
    EXPECT_THAT(catalog.rlManagerData.ruleGoldUpgradeCosts, ElementsAre(5));
    EXPECT_THAT(catalog.ruleSlotUnlockCostList, ElementsAre(100, 300));
    EXPECT_THAT(catalog.battlePassRewards.Keys(), ElementsAre("gold", "silver"));
    EXPECT_THAT(catalog.battlePassRewards.At("gold")[1]->tags, ElementsAre("c"));
    EXPECT_TRUE(catalog.pityMarketRewards().empty());

    guide.HeroStarLevel = {0};
    guide.Prestige_HS_Mul = {1};
    EXPECT_THROW(catalog.LoadFromGuidesheet(guide), GameError);
}

using ShippedGuideTest = GameTest;

TEST_F(ShippedGuideTest, EveryRewardOfTheGuideIsPaid) {
    Launch();
    const GuideData& guide = GuideData::Get();
    ASSERT_EQ(profile().journeyStartRewards.count(), 7);
    ASSERT_EQ(profile().battlePassRewards.count(), 8);
    ASSERT_FALSE(profile().cinemaRewards.empty());
    auto rewards = profile().journeyStartRewards.Values();
    for (int day = 0; day < 7; ++day) {
        rewards.push_back(std::make_shared<Reward>(guide._7DayRewardType_V2[day], guide._7DayRewardID_V2[day],
                                                   guide._7DayRewardValue_V2[day]));
    }
    rewards.Append(profile().cinemaRewards);
    for (const auto& [product, ofPass] : profile().battlePassRewards) rewards.Append(ofPass);

    const auto holdings = [] {
        Save();
        const Value save = ReadSave();
        return std::tuple(save["generalInventory"], save["weaponData"], save["trinketCollection"]);
    };
    for (const auto& reward : rewards) {
        const auto before = holdings();
        RewardsManager::instance()->CollectReward(*reward);
        EXPECT_TRUE(holdings() != before) << reward->tags.front();
    }
}

TEST_F(DesignCatalogTest, TasksAreSortedAndEndAtTheFirstRowWithoutAGroup) {
    TasksData table;
    table.list = {
        {.TaskGroupID = "FTUE", .Order = 3}, {.TaskGroupID = "FTUE", .Order = 1}, {}, {.TaskGroupID = "Late"}};
    DesignCatalog catalog;
    catalog.LoadTasks(table);
    EXPECT_THAT(catalog.tasks.Keys(), ElementsAre("FTUE"));
    EXPECT_EQ(catalog.tasks.At("FTUE")[0]->order, 1);
}

TEST_F(DesignCatalogTest, RowsOfOneTournamentTierAddUpToOnePrice) {
    CruxUpgradesData table;
    table.list = {{.Currency = "a", .Tier = 2, .Hero_score = 9},
                  {.Currency = "a", .Tier = 1, .Hero_score = 4},
                  {.Currency = "b", .Tier = 1, .Hero_score = 5}};
    DesignCatalog catalog;
    catalog.LoadCruxUpgradeCosts(table);
    ASSERT_EQ(catalog.cruxUpgradeCosts.count(), 12);
    EXPECT_EQ(catalog.cruxUpgradeCosts[0].upgradeType, Crux::UpgradeType::eHeroScore);
    EXPECT_THAT(catalog.cruxUpgradeCosts[0].cost, ElementsAre(CurrencyValue{"a", 4}, CurrencyValue{"b", 5}));
}

using JourneyTest = GameTest;

TEST_F(JourneyTest, OneRewardCanBeClaimedEachWholeDay) {
    Launch();
    const auto reward = std::make_shared<Reward>();
    profile().journeyStartRewards = {{1, reward}};
    profile().lastJourneyRewardCollected = TimerUtility::CurrentTime().AddHours(-23);
    EXPECT_FALSE(profile().HasJourneyRewardClaim());
    profile().lastJourneyRewardCollected = TimerUtility::CurrentTime().AddHours(-25);
    EXPECT_TRUE(profile().HasJourneyRewardClaim());
    reward->rewardClaimed = true;
    EXPECT_FALSE(profile().HasJourneyRewardClaim());
}

TEST_F(JourneyTest, TheServerCanSwitchToTheSecondSetOfRewards) {
    Launch();
    const GuideData& guide = GuideData::Get();
    Reward& first = *profile().journeyStartRewards.At(1);
    first.rewardClaimed = true;
    profile().RefreshJourneyStartRewards();
    EXPECT_THAT(first.tags, ElementsAre(guide._7DayRewardID[0]));

    GlobalCallbacks::OnServerFlagRefresh.NotifyAction({"sevenDaysRewardsSwitch", GvOnline::FlagType::Integer, 1});
    profile().RefreshJourneyStartRewards();
    EXPECT_THAT(first.tags, ElementsAre(guide._7DayRewardID_V2[0]));
    EXPECT_EQ(first.value, guide._7DayRewardValue_V2[0]);
    EXPECT_TRUE(first.rewardClaimed);
}

}  // namespace
