/*
 * Runs RewardsManager inside a live battle and judges it by what the player would notice: wallet
 * differences, an open RewardsPopup, or coins left on the ground. The fixture starts the battle
 * first, because the helpers read the current mission and profile. Stage rewards are written
 * straight into the profile under the mission and stage, then claimed by stage number.
 */
#include "core/events/NotificationCenter.h"
#include "engine/render/Camera.h"
#include "heroes/wallet/InventoryManager.h"
#include "heroes/wallet/ItemIds.h"
#include "rewards/grant/RewardsManager.h"
#include "rewards/popups/RewardsPopup.h"
#include "support/BattleTest.h"

class BattleRewardsTest : public BattleTest {
protected:
    BattleRewardsTest() { StartBattle(); }

    static RewardsManager& rewards() { return *RewardsManager::instance(); }
    static int64_t Owned(std::string_view id) { return InventoryManager::generalInventory().Item(id); }
    static void PutAtStage(int stage, RewardType type, const char* tag, float amount) {
        const auto reward = std::make_shared<Reward>(type, tag, amount);
        reward->InitTag();
        reward->InitRewardData(mission().missionId(), stage);
        profile().breadcrumbsRewards[mission().missionId()][stage] = reward;
    }
    static void Claim(int stage) { rewards().CollectBreadcrumbReward(mission().missionId(), stage); }
};

TEST_F(BattleRewardsTest, AStageRewardGetsItsBonusOnceAndIsPaidOnce) {
    constexpr char kScrap[] = "Item_003_Scraps1";
    PutAtStage(1, RewardType::Scrap, kScrap, 10);
    Enact(AbilityId::BreadcrumbsIncreaseScrapDrop, 50);
    const int64_t before = Owned(kScrap);
    // Reading the rewards twice, each time after the caches are dropped, would expose a bonus that
    // piles up on the stored amount. One bonus of 50 percent turns 10 into 15; a second would push
    // it past that.
    for (int round = 0; round < 2; ++round) {
        NotificationCenter::PostNotification("InvalidateCache");
        rewards().GetRewardsForMission(mission().missionId());
    }
    // The repeated 1 must pay nothing more, and 999, where no reward was put, must be harmless.
    for (const int stage : {1, 1, 999}) Claim(stage);
    EXPECT_EQ(Owned(kScrap) - before, 15);
}

TEST_F(BattleRewardsTest, OnlyAStageRewardThatUnlocksAHeroOpensThePopup) {
    profile().dialogues.clear();
    PutAtStage(1, RewardType::Hero, kBillings, 1);
    PutAtStage(2, RewardType::Hero, "H_003_Topeka", 4);
    // Same hero as stage 2, but 1000 is enough to unlock him where 4 was not.
    PutAtStage(3, RewardType::Hero, "H_003_Topeka", 1000);
    Claim(1);
    Claim(2);
    EXPECT_FALSE(Scenes::FindFirst<RewardsPopup>());
    Claim(3);
    EXPECT_TRUE(Scenes::FindFirst<RewardsPopup>());
}

TEST_F(BattleRewardsTest, ANewHeroIsShownAfterTheEndStoryOfHisOwnCityOnly) {
    const std::string other = "Miss_PvE_02_Boston";
    const int last = mission().nbLevels();
    const auto showsAfter = [&](const std::string& city, const char* hero) {
        PutAtStage(last, RewardType::Hero, hero, 1000);
        // The other city gets the same stage table, so a missing popup can't be put down to that
        // city having no hero reward.
        profile().breadcrumbsRewards[other] = profile().breadcrumbsRewards[mission().missionId()];
        Claim(last);
        EXPECT_FALSE(Scenes::FindFirst<RewardsPopup>());
        rewards().ShowHeroPopupIfNeeded(city);
        return Scenes::FindFirst<RewardsPopup>() != nullptr;
    };
    // The negative case runs first, since a popup left open by the other would trip the check
    // inside the lambda. The second call takes a different hero because the first one has already
    // been claimed.
    EXPECT_FALSE(showsAfter(other, "H_003_Topeka"));
    EXPECT_TRUE(showsAfter(mission().missionId(), "H_008_Cleveland"));
}

TEST_F(BattleRewardsTest, ALuckyBossDropsATokenForEveryFiftyStages) {
    Zombie& boss = *battle().activeZombies.front();
    boss.isBoss = true;
    const auto tokensAt = [&](int stage) {
        const int64_t before = Owned(ItemIds::kToken);
        battle().SetCurrentLevel(stage);
        rewards().GiveRewardForZombie(&boss, nullptr);
        return Owned(ItemIds::kToken) - before;
    };
    EXPECT_EQ(tokensAt(120), 0);
    Enact(AbilityId::BossChanceDropsTokens, 100);
    // Without the ability the first call ran at stage 120, so anything cached then has to go
    // before the new chance counts. Whole fifties are paid: 49 gives 0 and 120 gives 2.
    NotificationCenter::PostNotification("InvalidateCache");
    EXPECT_EQ(tokensAt(49), 0);
    EXPECT_EQ(tokensAt(120), 2);
}

TEST_F(BattleRewardsTest, ATapTakesAllTheCoinsUnderItAndNoOthers) {
    const Vec3 here{0, 3, 0};
    rewards().DropObjectsOnTheGround(rewards().goldCoin, 4, here);
    rewards().DropObjectsOnTheGround(rewards().goldCoin, 1, {15, 3, 0});
    const Vec2 tap = Camera::main()->WorldToScreenPoint(here);
    // The two taps bracket the reach of a tap, between 49 and 51 screen units. The miss comes
    // first because a hit removes the four coins, leaving just the one dropped at x = 15.
    EXPECT_FALSE(rewards().CheckCoinClick(tap + Vec2(0, 51)));
    EXPECT_TRUE(rewards().CheckCoinClick(tap + Vec2(0, 49)));
    EXPECT_EQ(rewards().droppedObjectCount(), 1);
}
