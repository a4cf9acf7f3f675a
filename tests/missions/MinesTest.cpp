#include "core/events/NotificationCenter.h"
#include "heroes/rules/RulesManager.h"
#include "missions/idle/TimeSkipManager.h"
#include "missions/mines/MiningManager.h"
#include "publisher_sdk/LocalRecord.h"
#include "support/MissionTest.h"

// The first mine takes an hour and pays 60 tokens, with the chance of 10 sugarloaves. The tests begin at noon.
class MinesTest : public MissionTest {
protected:
    static constexpr char kMine[] = "Miss_Mine_01";

    static MiningManager& mines() { return *MiningManager::instance(); }
    static MiningMission& mine() { return *mines().miningMissions.At(kMine); }
    static void Send() {
        mine().heroesInMission = {kHero, "H_Gone"};
        mines().StartMiningMission(kMine);
    }
};

TEST_F(MinesTest, AnExpeditionPaysOnceAndRefillsAtMidnight) {
    const int64_t before = Owned(ItemIds::kToken);
    Send();
    Reopen(TimeSpan::FromMinutes(30));
    EXPECT_EQ(mine().GetMissionState(), MiningMissionState::Ongoing);
    EXPECT_NEAR(mine().ComputeNormalizedProgres(), 0.5, 0.01);
    EXPECT_EQ(HeroesManager::FindHero(kHero)->attachedToMission(), kMine);

    Clock::Advance(TimeSpan::FromMinutes(30));
    EXPECT_EQ(mine().GetMissionState(), MiningMissionState::WaitingToCollect);
    mines().FinishMission(kMine);
    EXPECT_EQ(LocalRecord::Read("analytics", "mine_end").back()["properties"]["action"], "end");
    Reopen(TimeSpan::FromHours(10));
    mines().FinishMission(kMine);
    EXPECT_EQ(Owned(ItemIds::kToken), before + 60);
    EXPECT_EQ(mine().GetMissionState(), MiningMissionState::Recharging);
    EXPECT_EQ(HeroesManager::FindHero(kHero)->attachedToMission(), "");

    Clock::Advance(TimeSpan::FromHours(1));
    RunFor(1.1);
    EXPECT_FALSE(mine().started || mine().isCollected);
}

TEST_F(MinesTest, ARunStartedBeforeTheRefillCheckCanBeCollected) {
    const int64_t before = Owned(ItemIds::kSugarloaf);
    mine().secondRewardChance = 100;
    for (int run = 0; run < 2; ++run) {
        Send();
        Clock::Advance(TimeSpan::FromDays(1));
        ASSERT_TRUE(mine().IsWaitingForCollect());
        mine().ChooseSecondReward();
        mines().FinishMission(kMine);
    }
    EXPECT_EQ(Owned(ItemIds::kSugarloaf), before + 20);
}

TEST_F(MinesTest, DiggingDeeperAddsFivePercentALevel) {
    Rule& deeper = *RulesManager::instance()->rules.At("Rule_DigDeeper");
    deeper.isUnlocked = true;
    deeper.currentLevel = 2;
    NotificationCenter::PostNotification("InvalidateCache");
    const int64_t before = Owned(ItemIds::kToken);
    Send();
    Clock::Advance(TimeSpan::FromHours(1));
    mines().FinishMission(kMine);
    EXPECT_EQ(Owned(ItemIds::kToken), before + 66);
}

TEST_F(MinesTest, OnlyStrongHeroesRaiseTheChanceAndNoChanceNeverWins) {
    mine().secondRewardChance = 0;
    mine().secondRewardChanceIncrease = 5;
    mine().secondRewardPowerReq = static_cast<int>(HeroesManager::FindHero(kHero)->GetHeroPower());
    EXPECT_EQ(mine().GetActualSecondRewardChance({kHero, "", "H_Gone"}), 5);
    ++mine().secondRewardPowerReq;
    mine().heroesInMission = {kHero};
    for (int roll = 0; roll < 2000; ++roll) {
        mine().Refresh();
        mine().ChooseSecondReward();
        ASSERT_FALSE(mine().secondRewardWin);
    }
}

TEST_F(MinesTest, APaidSkipCostsWhatIsLeftAfterAFreeOne) {
    InventoryManager::generalInventory().SetItem(ItemIds::kSugarloaf, 0);
    Send();
    mine().SkipTime(false, 1800);
    mine().SkipTime(true);
    Errors::Take();
    EXPECT_TRUE(mine().IsOngoing());

    InventoryManager::generalInventory().SetItem(ItemIds::kSugarloaf, 20);
    mine().SkipTime(true, 0, 2);
    // A third of the way from 5 for 15 minutes to 15 for an hour, twice.
    EXPECT_EQ(Owned(ItemIds::kSugarloaf), 20 - 2 * 8);
    EXPECT_TRUE(mine().IsWaitingForCollect());
    EXPECT_EQ(TimeSkipManager::GetPriceForSecondsSkipped(1'000'000), 160);
}
