#include "battle/combat/heroes/Hero.h"
#include "battle/driver/LevelManager.h"
#include "battle/powerups/PowerupsManager.h"
#include "battle/scenery/BackgroundChooser.h"
#include "battle/zombies/Zombie.h"
#include "core/tables/LiveOpsTables.h"
#include "core/tables/MissionTables.h"
#include "engine/base/Assets.h"
#include "engine/base/Strings.h"
#include "engine/time/Clock.h"
#include "heroes/gear/TrinketsManager.h"
#include "heroes/gear/WeaponsManager.h"
#include "heroes/roster/HeroData.h"
#include "heroes/roster/HeroesManager.h"
#include "heroes/wallet/InventoryManager.h"
#include "heroes/wallet/ItemIds.h"
#include "missions/model/GoldNumbers.h"
#include "online/session/OnlineManager.h"
#include "publisher_sdk/QuillstoneSDK.h"
#include "rewards/grant/RewardsManager.h"
#include "rewards/popups/RewardsPopup.h"
#include "shop/purchases/IAPManager.h"
#include "support/GameTest.h"
#include "support/MissionSupport.h"

namespace {

class RewardsTest : public GameTest {
protected:
    void SetUp() override {
        GameTest::SetUp();
        Launch();
    }
    static RewardsManager& rewards() { return *RewardsManager::instance(); }
    static int64_t Owned(std::string_view id) { return InventoryManager::generalInventory().Item(id); }
    static Mission& EnterMission() {
        return *(MissionManager::instance()->currentMission = AddRunningMission("Miss_Test"));
    }
    static int CoinsShowing() {
        // They lie on the scrolling ground, where nothing else does in these tests.
        return std::ranges::count_if(BackgroundChooser::world->gameObject().children(), &GameObject::activeSelf);
    }
};

// The heroes whom the server's summons, events, towers and markets name. Bundles and deals cost money, and a chest is
// only as free as what gives it.
OrderedSet<std::string> HeroesOnOffer() {
    OrderedSet<std::string> heroes;
    for (const ToBNodeEntry& node : ToBNodesData::Get().list) {
        if (HeroesManager::FindHero(node.Reward_Tag1)) heroes.Add(node.Reward_Tag1);
    }
    for (const std::string& path : Assets::Find("server/content", ".json")) {
        if (path.ends_with("/bundles.json") || path.ends_with("/deals.json") || path.ends_with("/chests.json"))
            continue;
        const std::string content = Assets::Read(path);
        for (const std::string& id : HeroesManager::heroRoster().Keys()) {
            if (Strings::Contains(content, id + '"')) heroes.Add(id);
        }
    }
    return heroes;
}

}  // namespace

TEST_F(RewardsTest, AnIdMovesAheadOfTheRarity) {
    const auto reward = Reward::CreateRewardFromServerInfo("Hero", "2Rare", "H_003_Topeka", 5);
    EXPECT_TRUE(reward->IsRewardRandom());
    reward->InitTag();
    EXPECT_EQ(reward->originalTags, (List<std::string>{"H_003_Topeka", "2Rare"}));
    EXPECT_FALSE(reward->IsRewardRandom());
    EXPECT_EQ(reward->GetRewardRarity(), ItemRarity::Epic);
    EXPECT_EQ(Reward::CreateRewardFromServerInfo("Pony", "", "", 1)->rewardType, RewardType::Invalid);
}

TEST_F(RewardsTest, ItemsArePaidOnceInWholeAmounts) {
    const std::tuple<RewardType, const char*, float, int64_t> cases[] = {
        {RewardType::Token, ItemIds::kToken, 0.4f, 1},
        {RewardType::Token, ItemIds::kToken, 7.9f, 7},
        {RewardType::DogTag, ItemIds::kDogTag, 0.4f, 0},
        {RewardType::VipPoints, "Item_032_VipPoints", 5, 0},
        {static_cast<RewardType>(999), ItemIds::kToken, 5, 0}};
    for (const auto& [type, id, value, paid] : cases) {
        const int64_t before = Owned(id);
        Reward reward(type, id, value);
        EXPECT_TRUE(rewards().CollectReward(reward));
        EXPECT_TRUE(rewards().CollectReward(reward));
        EXPECT_EQ(Owned(id) - before, paid) << id << value;
    }
}

TEST_F(RewardsTest, ADrawNamesWhatItPaidOrStaysUnclaimed) {
    Reward blueprint(RewardType::BluePrint, "Random_Blueprint", 3);
    rewards().CollectReward(blueprint);
    EXPECT_EQ(Owned(blueprint.GetPrimaryTag()), 3);

    Reward shards(RewardType::Hero, "2Rare", 4);
    rewards().CollectReward(shards, true);
    rewards().CollectReward(shards, true);
    EXPECT_EQ(InventoryManager::instance()->GetShardsForHero(shards.GetPrimaryTag()), 8);

    for (const RewardType type : {RewardType::Hero, RewardType::Weapon, RewardType::Trinket}) {
        for (const char* tag : {"Nonsense", ""}) {
            Reward nothing(type, tag, 1);
            EXPECT_FALSE(rewards().CollectReward(nothing));
            EXPECT_FALSE(nothing.rewardClaimed);
        }
    }
}

TEST_F(RewardsTest, OnlyWhatChanceHasDecidedIsSavedInItsFrame) {
    const std::tuple<RewardType, const char*, bool> cases[] = {
        {RewardType::Hero, "2Rare", true},          {RewardType::Weapon, "1Common", true},
        {RewardType::Trinket, "1Common", true},     {RewardType::BluePrint, "Random_Blueprint", true},
        {RewardType::Scrap, "Random_Scrap", true},  {RewardType::Weapon, "W_R_HDG_C_02", false},
        {RewardType::Token, ItemIds::kToken, false}};
    for (const auto& [type, tag, isDrawn] : cases) {
        Save();
        state().RequestSave();
        Reward reward(type, tag, 1);
        EXPECT_TRUE(rewards().CollectReward(reward));
        RunFrame();
        EXPECT_EQ(state().saveCounter() == 0, isDrawn) << tag;
    }
}

TEST_F(RewardsTest, GoldIsPricedOnceThereIsAMission) {
    Reward gold(RewardType::Gold, "", 2);
    gold.stage = 4;
    EXPECT_EQ(gold.GetGoldValue(), GVNumber(0));
    Mission& mission = EnterMission();
    rewards().CollectReward(gold);
    EXPECT_DOUBLE_EQ(InventoryManager::instance()->GetCurrentGold().ToDouble_Unsafe(),
                     6 * GoldNumbers::instance()->GetGoldForWaveInMission(mission, 5).ToDouble_Unsafe());
}

TEST_F(RewardsTest, GoldThatAnotherBattleEarnedIsNotSpentInThisOne) {
    AddRunningMission("Miss_Ended");
    EnterMission();
    Reward gold(RewardType::Gold, "", 2);
    gold.InitRewardData("Miss_Ended", 4);
    EXPECT_GT(gold.GetGoldValue(), GVNumber(0));
    EXPECT_TRUE(rewards().CollectReward(gold));
    EXPECT_TRUE(gold.rewardClaimed);
    EXPECT_EQ(InventoryManager::instance()->GetCurrentGold(), GVNumber(0));
}

TEST_F(RewardsTest, AKillPaysItsShareOfTheWaveAndDropsCoins) {
    EnterMission();
    LevelManager::instance()->zombiesBeginningWave = 4;
    const Ref<GameObject> body = GameObject::Create("Zombie");
    body->SetActive(false);
    rewards().GiveRewardForZombie(body->AddComponent<Zombie>(), nullptr);
    EXPECT_DOUBLE_EQ(InventoryManager::instance()->GetCurrentGold().ToDouble_Unsafe(),
                     GoldNumbers::instance()->GetGoldForWave().ToDouble_Unsafe() / 4);
    EXPECT_GE(CoinsShowing(), 3);
    EXPECT_LE(CoinsShowing(), 7);
}

TEST_F(RewardsTest, CollectedCoinsLeaveTheirOldFlightBehind) {
    rewards().DropObjectsOnTheGround(rewards().goldCoin, 6, {0, 3, 0});
    RunFor(1);
    rewards().CollectAllCoins();
    RunFor(1.2);
    EXPECT_EQ(CoinsShowing(), 0);

    // The same six again, which must outlast the moment when the first flights would have ended.
    rewards().DropObjectsOnTheGround(rewards().goldCoin, 6, {0, 3, 0});
    RunFor(2);
    EXPECT_EQ(CoinsShowing(), 6);
    RunFor(2);
    EXPECT_EQ(CoinsShowing(), 0);
    EXPECT_EQ(rewards().droppedObjectCount(), 0);
}

TEST_F(RewardsTest, TheGeneratorKeepsFractionsAndStopsWhenFull) {
    RunUntil([] { return OnlineManager::instance()->IsCurrentTimeValid(); });
    EXPECT_NEAR(rewards().GetOfflineNuggets(), 0, 0.01);
    Relaunch(TimeSpan::FromMinutes(150));
    RunUntil([] { return OnlineManager::instance()->IsCurrentTimeValid(); });
    rewards().CollectNuggets();
    EXPECT_EQ(Owned(ItemIds::kNugget), 2);
    EXPECT_NEAR(rewards().GetTimeUntilNextNugget(rewards().GetOfflineNuggets()).totalMinutes(), 30, 0.5);

    Clock::Advance(TimeSpan::FromDays(3));
    rewards().CollectNuggets();
    EXPECT_EQ(Owned(ItemIds::kNugget), 10);
    InventoryManager::generalInventory().SetItem(ItemIds::kNugget, 0);
    EXPECT_NEAR(rewards().GetOfflineNuggets(), 0, 0.01);
}

TEST_F(RewardsTest, APushedGiftIsPaidAtOnceAndShownLater) {
    const int64_t tokens = Owned(ItemIds::kToken);
    const int64_t sugarloafs = Owned(ItemIds::kSugarloaf);
    const List<std::pair<const char*, const char*>> pushed{
        {"Token", "50"}, {"Gold", "1"}, {ItemIds::kSugarloaf, "10"}, {"Token", "-9"}, {"Token", "inf"},
        {"", ""},        {"Token", "1"}};
    Value arguments = Value::Map();
    for (int i = 0; i < pushed.count(); ++i) {
        arguments.Set(fmt::format("reward_type_{}", i + 1), pushed[i].first);
        arguments.Set(fmt::format("reward_value_{}", i + 1), pushed[i].second);
    }
    QuillstoneSDK::TriggerAction("GV Multi Reward", arguments);
    EXPECT_EQ(Owned(ItemIds::kToken) - tokens, 50);
    EXPECT_EQ(Owned(ItemIds::kSugarloaf) - sugarloafs, 10);

    rewards().CheckGiftPopups();
    rewards().CheckGiftPopups();
    EXPECT_EQ(Scenes::FindAll<RewardsPopup>().count(), 1);
}

TEST_F(RewardsTest, EveryHeroWeaponAndTrinketCanBeHadWithoutPaying) {
    // The early bird gift comes from crates instead.
    OrderedSet<std::string> given{IAPManager::preregistrationWeaponId};
    for (const auto& [missionId, byStage] : profile().breadcrumbsRewards) {
        for (const auto& [stage, reward] : byStage) {
            if (reward->rewardType == RewardType::Gold || reward->IsRewardRandom()) continue;
            const std::string id = reward->GetPrimaryTag();
            EXPECT_EQ(RewardsManager::GetRewardTypeFromTagString(id), reward->rewardType) << missionId << stage;
            EXPECT_TRUE(reward->HasRarity() || !RewardsManager::GetRewardDescription(*reward).empty()) << id;
            if (reward->rewardType == RewardType::Hero) rewards().CollectReward(*reward);
            given.Add(id);
        }
    }
    const OrderedSet<std::string> offered = HeroesOnOffer();
    for (const auto& [id, hero] : HeroesManager::heroRoster())
        EXPECT_TRUE(hero->IsHeroUnlocked(true) || hero->heroModel.canDrop || offered.Contains(id)) << id;
    for (const auto& id : WeaponsManager::instance()->weaponDictionary.Keys()) EXPECT_TRUE(given.Contains(id)) << id;
    for (const auto& id : TrinketsManager::trinketModels.Keys()) EXPECT_TRUE(given.Contains(id)) << id;
    for (const auto& mission : MissionsData::Get().list) {
        if (mission.Checkpoints == 0) continue;
        EXPECT_EQ(profile().breadcrumbsRewards.At(mission.Mission_ID).Keys().back(), mission.Checkpoints);
    }
}

TEST_F(RewardsTest, CashingInPaysBySquadMissionAndStage) {
    const Mission& boston = *MissionManager::instance()->missions.At("Miss_PvE_02_Boston");
    EXPECT_EQ(rewards().GetPrestigeNuggetsReward(20, boston), 0);

    const Ref<GameObject> body = GameObject::Create("Hero");
    body->SetActive(false);
    const Ref<Hero> hero = body->AddComponent<Hero>();
    hero->data = HeroesManager::heroRoster().At("H_003_Topeka");
    hero->data->SetStars(2);
    HeroesManager::instance()->heroesInMission = {hero};
    // 0.25 x 1.2 x (2 + 2) x 20 x 1.03^10 = 32.25
    EXPECT_EQ(rewards().GetPrestigeNuggetsReward(20, boston), 32);
    EXPECT_EQ(rewards().GetPrestigeNuggetsReward(5000, boston), std::numeric_limits<int64_t>::max());
    HeroesManager::instance()->heroesInMission.clear();
    EXPECT_EQ(rewards().GetPrestigeNuggetsReward(5000, boston), 0);
}
