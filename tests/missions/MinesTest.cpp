#include "core/events/NotificationCenter.h"
#include "heroes/rules/RulesManager.h"
#include "missions/idle/TimeSkipManager.h"
#include "missions/mines/MiningManager.h"
#include "publisher_sdk/LocalRecord.h"
#include "support/MissionTest.h"
#include "telemetry/notifications/LocalNotificationsManager.h"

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
    // The delays of what the device is handed as the game is left now.
    static List<std::string> Reminders() {
        const int before = LocalRecord::Read("notifications", "schedule").count();
        LocalNotificationsManager::ApplicationPaused(true);
        List<std::string> delays;
        for (const Value& each : LocalRecord::Read("notifications", "schedule"))
            delays.push_back(each["delay"].ToString());
        delays.erase(delays.begin(), delays.begin() + before);
        return delays;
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
        // Without a look at its page, as when its tower ends meanwhile.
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

TEST_F(MinesTest, TheReminderIsOfTheFirstMineOnTheMapThatTakesASquadAgain) {
    profile().notificationSettings = {.userPolicyAccepted = true, .expecitionsOn = true};
    Clock::Advance(TimerUtility::BeginningOfDay().AddHours(20) - TimerUtility::CurrentTime());
    mines().StartMiningMission("Miss_Raid_Easy_C1");
    EXPECT_EQ(Reminders(), List<std::string>{});
    // It refills at midnight, but its heroes are back at four.
    mines().StartMiningMission("Miss_Mine_08");
    EXPECT_EQ(Reminders(), List<std::string>{std::to_string(8 * 3600)});
    Send();
    EXPECT_EQ(Reminders(), List<std::string>{std::to_string(4 * 3600)});
}
