#include "OffersTest.h"
#include "battle/driver/ActionPhaseCallbacks.h"
#include "battle/driver/GameTimeManager.h"
#include "battle/driver/ZombiePool.h"
#include "battle/powerups/PowerupsManager.h"
#include "engine/render/Camera.h"
#include "engine/skeleton/WorldSkeleton.h"
#include "liveops/offers/pigeon/Drone.h"
#include "liveops/offers/pigeon/PigeonDailyShinesSave.h"
#include "liveops/offers/pigeon/PigeonRewards.h"
#include "missions/map/MapManager.h"
#include "missions/model/GoldNumbers.h"
#include "rewards/model/Reward.h"
#include "state/tuning/GameVars.h"

namespace {

constexpr char kShinies[] = "Item_034_Shinies";

class Pigeon : public OffersTest {
protected:
    void StartHunting() {
        LaunchWithOffers();
        HoldBackPromotions();
        Finish(MissionId::Burlington);
        StartBattle({kBillings, kHouston}, MissionId::Augusta);
    }
    static void Summon() {
        drone().droneTimer = 1000;
        RunFor(3);
    }
    static void ShootOne() {
        Summon();
        TapAt(Camera::main()->WorldToScreenPoint(drone().GetDronePosition()));
        RunFor(1.1);
    }
    static void AwaitOffer() {
        drone().droneChance = 100;
        ShootOne();
        RunFor(0.5);
    }
    // Leaves the table these rewards alone, and no pigeon to add its own.
    static void OfferOnly(const OrderedMap<int, RewardList>& tiers) {
        for (const auto& [id, pigeon] : PigeonContentManager::instance()->GetActiveModels()) pigeon->adReward = nullptr;
        profile().droneRewards = tiers;
        profile().droneTierSortedList = tiers.Keys();
    }
    static std::shared_ptr<Reward> Row(RewardType type, std::string_view tag, float value) {
        const auto row = std::make_shared<Reward>(type, tag, value);
        row->weight = 1;
        return row;
    }

    static Drone& drone() { return *Drone::instance; }
    static PigeonDailyShinesSave& today() { return *profile().pigeonDailyShinese; }
};

TEST_F(Pigeon, ComesByRealTimeOnceUnlockedAndLeavesUnpaid) {
    StartBattle();
    RunFor(1);
    EXPECT_EQ(drone().droneTimer, 0);

    JumpTo(5, 1);
    mission().save->maxLevelReached = 5;
    Enact(AbilityId::IncreasePigeonSpawnRate, 20);
    GameTimeManager::SetBaseSpeedMultiplier(2);
    drone().droneTimer = 58;
    RunFor(1.9);
    EXPECT_FALSE(drone().IsDroneActive());
    RunFor(0.2);
    EXPECT_TRUE(drone().IsDroneActive());
    EXPECT_FLOAT_EQ(drone().GetComponentInChildren<WorldSkeleton>()->state().timeScale, 0.5f);
    RunFor(14);
    EXPECT_FALSE(drone().IsDroneActive());
    EXPECT_EQ(Owned(kShinies), 0);
}

TEST_F(Pigeon, IsHitOnceWhereItIsDrawnAndPaysAsItLands) {
    StartHunting();
    int kills = 0;
    ActionPhaseCallbacks::OnPidgeonDroneKilled.Register([&] { ++kills; });
    Summon();
    for (const Vec3& offset : {Vec3(-11, 0, 0), Vec3(-8, 0, 0), Vec3(0)}) {
        TapAt(Camera::main()->WorldToScreenPoint(drone().GetDronePosition() + offset));
        EXPECT_EQ(kills, offset.x < -10 ? 0 : 1);
    }
    EXPECT_EQ(Owned(kShinies), 0);
    RunFor(1.1);
    EXPECT_EQ(Owned(kShinies), 5);
    ActionPhaseCallbacks::OnPidgeonDroneKilled = {};

    const GVNumber before = InventoryManager::instance()->GetCurrentGold();
    PigeonRewards::PayGold(mission(), {});
    const GVNumber stage = GoldNumbers::instance()->GetGoldForWave() * mission().waves();
    EXPECT_NEAR(((InventoryManager::instance()->GetCurrentGold() - before) / stage).ToDouble_Unsafe(), 0.5, 0.001);
}

TEST_F(Pigeon, ZombiesDressForItsSeasonUnlessTheServerAsksForSpecialSkins) {
    Clock::Advance(TimeSpan::FromDays(7));
    StartHunting();
    const auto spawn = [](ZombieTypes kind) {
        return ZombiePool::instance()->SpawnZombieFromPool(kind)->GetComponentInChildren<WorldSkeleton>();
    };
    int topHats = 0;
    for (int i = 0; i < 20; ++i) {
        const Ref<WorldSkeleton> commuter = spawn(ZombieTypes::Zb_02);
        const Attachment* hat = commuter->GetSlot("hat").attachment();
        topHats += hat && hat->name == "top";
        EXPECT_FALSE(commuter->skin().name().starts_with("bks_"));
    }
    EXPECT_GT(topHats, 0);

    GameVars::enableSpecialZombiesSkins = LPCachedVar<bool>::Define("SkinsOn", true);
    GameVars::specialZombiesSkinSwitch = LPCachedVar<int>::Define("SkinsForAll", 1);
    using enum ZombieTypes;
    for (const ZombieTypes kind : {Zb_01, Zb_02, Zb_03, Zb_04, Zb_05, Zb_06, Zb_Boss_01})
        EXPECT_TRUE(spawn(kind)->skin().name().starts_with("bks_")) << EnumName(kind);
}

TEST_F(Pigeon, ShiniesStopAtTheCapUntilTheNextDayWhileOtherCargoGoesOn) {
    Clock::Advance(TimeSpan::FromDays(7));
    StartHunting();
    Summon();
    EXPECT_EQ(drone().GetComponentInChildren<WorldSkeleton>()->skin().name(), "Halloween");
    today().collected = 49;
    ShootOne();
    EXPECT_EQ(today().collected, 54);
    EXPECT_TRUE(IsShown("ShiniesBanner"));
    RunFor(4.2);
    ShootOne();
    EXPECT_FALSE(IsShown("ShiniesBanner"));
    EXPECT_EQ(Owned(kShinies), 5);
    EXPECT_EQ(Owned("Item_020_Candy"), 4);

    ComeBackAfter(23);
    EXPECT_EQ(ReadSave()["pigeonDailyShines"].AsString(),
              R"({"collected":54,"popupWasSeenNumber":1,"_refreshDate":1899626400})");
    StartBattle({kBillings, kHouston}, MissionId::Augusta);
    Summon();
    EXPECT_EQ(today().collected, 0);
}

TEST_F(Pigeon, OffersTheTierOfThePlayersProgressRaisedAndRounded) {
    StartHunting();
    Enact(AbilityId::IncreasePigeonReward, 25);
    // Augusta is mission 3.
    const std::pair<List<int>, float> tiersAndOffer[] = {{{1, 3, 4}, 8}, {{1, 4}, 2}, {{5, 9}, 12}, {{0}, 0}, {{}, 0}};
    for (const auto& [tiers, offer] : tiersAndOffer) {
        OrderedMap<int, RewardList> table;
        for (const int tier : tiers)
            table[tier] = {Row(RewardType::Currency, kShinies, 99),
                           Row(RewardType::Token, ItemIds::kToken, 2.f * tier)};
        OfferOnly(table);
        const auto reward = PigeonRewards::DrawAdReward(mission());
        EXPECT_EQ(reward ? reward->value : 0, offer);
    }
}

TEST_F(Pigeon, AnOfferPaysOnlyAfterItsVideoHoweverItIsLeft) {
    StartHunting();
    Finish(MissionId::Boston);
    // A launch pays what the finished cities still owe.
    ComeBackAfter(0);
    StartBattle({kBillings, kHouston}, MissionId::Augusta);
    OfferOnly({{1, {Row(RewardType::Token, ItemIds::kToken, 30)}}});
    ShootOne();
    EXPECT_THAT(drone().droneChance, testing::FloatNear(22.5f, 7.5f));
    const int64_t tokens = Owned(ItemIds::kToken);
    AwaitOffer();
    EXPECT_EQ(drone().droneChance, 0);
    PressBack();
    EXPECT_EQ(Owned(ItemIds::kToken), tokens);

    const auto kill = [&] {
        const Value saved = ReadSave();
        RelaunchWith([&](Value& save) { save = saved; });
    };
    const std::function<void()> waysOut[] = {[] { Tap("Take/Press"); }, PressBack, kill};
    int paid = 0;
    for (const auto& leave : waysOut) {
        AwaitOffer();
        Tap("Take/Press");
        WatchVideo();
        RunFor(0.5);
        leave();
        EXPECT_EQ(Owned(ItemIds::kToken) - tokens, paid += 30);
    }
}

TEST_F(Pigeon, AWatchedVideoIsPaidWhenALongPauseRestartsTheGame) {
    StartHunting();
    // A launch pays what the finished cities still owe.
    ComeBackAfter(0);
    StartBattle({kBillings, kHouston}, MissionId::Augusta);
    OfferOnly({{1, {Row(RewardType::Token, ItemIds::kToken, 30)}}});
    AwaitOffer();
    Tap("Take/Press");
    // To its end, but nobody closes it.
    RunFor(5.1);
    const int64_t tokens = Owned(ItemIds::kToken);
    Engine::SetPaused(true);
    Clock::Advance(TimeSpan::FromMinutes(11));
    Engine::SetPaused(false);
    RunUntil([] { return !GameLoadingManager::exists(); });
    FinishLoading();
    EXPECT_EQ(Owned(ItemIds::kToken), tokens + 30);
}

TEST_F(Pigeon, APowerupWorksAndIsNotOfferedWhileItRuns) {
    StartHunting();
    Finish(MissionId::Boston);
    OfferOnly({{1, {Row(RewardType::Powerup, PowerupType::Speed, 1)}}});
    drone().droneChance = 100;
    ShootOne();
    RunFor(0.5);
    EXPECT_EQ(TextAt("Take/Face/Label"), "Activate");
    Tap("Take/Press");
    WatchVideo();
    RunFor(0.5);
    Engine::SetPaused(true);
    Clock::Advance(TimeSpan::FromMinutes(9));
    Engine::SetPaused(false);
    Tap("Take/Press");
    const Powerup* boost = PowerupsManager::GetActivePowerupOfType(PowerupType::Speed);
    ASSERT_TRUE(boost);
    EXPECT_GT(boost->GetNormalizedProgress(), 0.99);
    EXPECT_EQ(GameTimeManager::speedMultiplier(), 2);
    EXPECT_TRUE(IsShown("Powerups/Speed"));
    EXPECT_FALSE(PigeonRewards::DrawAdReward(mission()));
}

TEST_F(Pigeon, AnnouncesNoGoldOnceItsBattleIsOver) {
    StartHunting();
    OfferOnly({{1, {Row(RewardType::Gold, "Pigeon_Gold", 4)}}});
    AwaitOffer();
    Tap("Take/Press");
    MapManager::instance()->MapButtonClicked(true);
    WatchVideo();
    RunFor(0.5);
    EXPECT_FALSE(IsShown("PigeonReward"));
}

}  // namespace
