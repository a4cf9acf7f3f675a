#include "MarketTest.h"
#include "heroes/roster/HeroesManager.h"
#include "rewards/chests/ChestsManager.h"
#include "rewards/grant/RewardsManager.h"
#include "shop/purchases/IAPManager.h"
#include "shop/screens/MarketShopItem.h"
#include "standin/server/GameServer.h"
#include "standin/server/ServerWorld.h"

namespace {

constexpr int kDays = 4 * 366;

class ShopSchedule : public MarketTest {
protected:
    void SetUp() override {
        MarketTest::SetUp();
        LaunchShop();
    }

    template <class Record>
    static OrderedMap<std::string, Record> Records(ContentKeysEnum key) {
        OrderedMap<std::string, Record> byId;
        const auto document = OnlineManager::instance()->GetContentCache(key);
        for (const Record& record : dynamic_cast<ContentDocument<Record>&>(*document).data)
            EXPECT_TRUE(byId.Add(record.id, record)) << record.id;
        return byId;
    }

    // Visits the runs of the last moment before each daily reset, and of the reset itself.
    void Walk(ScheduleType type, const std::function<void(const List<ScheduleInstance>&)>& visit) {
        server().WithWorld([&](ServerWorld& world, DateTime) {
            for (int day = 0; day < kDays && !HasFailure(); ++day) {
                const DateTime reset = TimerUtility::NextRefreshDate() + TimeSpan::FromDays(day);
                SCOPED_TRACE(fmt::format("day {}", day));
                visit(world.schedule.ActiveRuns(type, reset - TimeSpan::FromSeconds(1)));
                visit(world.schedule.ActiveRuns(type, reset));
            }
        });
    }

    static bool IsLimitedAndEndsAtTheReset(const ScheduleInstance& run) {
        return run.end_at - run.start_at <= TimeSpan::FromDays(31) &&
               run.end_at == DateTimeExtensions::StartOfRefresh(run.end_at);
    }
    static bool IsSold(std::string_view sku) { return IAPManager::instance()->GetStoreProductWithId(sku) != nullptr; }
    static bool IsInWallet(std::string_view item) { return InventoryManager::generalInventory().ContainsKey(item); }
    static bool CanBePaid(std::string_view type, std::string_view tag1, std::string_view tag2, int64_t value) {
        using enum RewardType;
        const auto reward = Reward::CreateRewardFromServerInfo(type, tag1, tag2, value);
        const bool isItem = !List<RewardType>{Hero, Weapon, Trinket, Chest, Gold, Powerup}.Contains(reward->rewardType);
        return value > 0 && reward->rewardType != Invalid && RewardsManager::instance()->CollectReward(*reward) &&
               (!isItem || IsInWallet(reward->GetPrimaryTag()));
    }
};

}  // namespace

TEST_F(ShopSchedule, EachMarketIsOpenOnEveryDay) {
    const auto markets = Records<GvOnline::MarketModel>(ContentKeysEnum::Markets);
    OrderedSet<std::string> seen;
    Walk(ScheduleType::Market, [&](const List<ScheduleInstance>& runs) {
        OrderedMap<std::string, int> ofType;
        for (const ScheduleInstance& run : runs) {
            ++ofType[markets.At(run.item_id).type];
            seen.Add(run.item_id);
            EXPECT_TRUE(IsLimitedAndEndsAtTheReset(run)) << run.item_id;
        }
        for (const char* type : {"Regular", "Pity", "Peace", "Bird"}) EXPECT_EQ(ofType[type], 1) << type;
    });
    EXPECT_EQ(seen.count(), markets.count());

    const int cards = shop().GetComponentsInChildren<MarketShopItem>(true).count();
    for (const auto& [id, market] : markets) {
        SCOPED_TRACE(id);
        EXPECT_LE(market.slots.count(), cards);
        EXPECT_TRUE(MissionManager::FindMission(market.required_mission_to_unlock));
        EXPECT_TRUE(Sprite::Find(market.icon));
        EXPECT_THAT(market.header.GetString() + market.title.GetString(), testing::Not(testing::HasSubstr("String_")));
        for (const GvOnline::MarketSlotModel& slot : market.slots) {
            const Markets::SlotModel model(slot);
            const bool hasCounter = slot.cost_currency == market.currency1 || slot.cost_currency == market.currency2;
            EXPECT_TRUE(model.IsFree() || model.IsAd() ||
                        (hasCounter && IsInWallet(slot.cost_currency) && slot.cost_value > 0))
                << slot.slot;
            EXPECT_FALSE(model.IsSoldOut()) << slot.slot;
            EXPECT_TRUE(CanBePaid(slot.reward_type, slot.tag1, slot.tag2, slot.value)) << slot.slot;
        }
    }
}

TEST_F(ShopSchedule, EachSectionHasDealsOnEveryDay) {
    const auto deals = Records<GvOnline::DealOnlineModel>(ContentKeysEnum::Deals);
    OrderedSet<std::string> seen;
    Walk(ScheduleType::Deal, [&](const List<ScheduleInstance>& runs) {
        OrderedMap<std::string, int> inSection;
        for (const ScheduleInstance& run : runs) {
            const GvOnline::DealOnlineModel& deal = deals.At(run.item_id);
            inSection[deal.tag] += deal.test_category == 0;
            seen.Add(run.item_id);
            EXPECT_TRUE(IsLimitedAndEndsAtTheReset(run)) << run.item_id;
        }
        for (const char* section : {"daily", "weekly", "monthly"}) EXPECT_GE(inSection[section], 2) << section;
    });
    EXPECT_EQ(seen.count(), deals.count());
    for (const auto& [id, deal] : deals) {
        EXPECT_TRUE(IsSold(deal.iap_id)) << id;
        EXPECT_TRUE(ChestsManager::instance()->GetChestDrops(id)) << id;
    }
}

TEST_F(ShopSchedule, AFeaturedBundleThatComesBackIsThereOnEveryDay) {
    const auto bundles = Records<GvOnline::Bundle>(ContentKeysEnum::Bundles);
    OrderedSet<std::string> seen;
    Walk(ScheduleType::Bundle, [&](const List<ScheduleInstance>& runs) {
        int featured = 0;
        for (const ScheduleInstance& run : runs) {
            seen.Add(run.item_id);
            if (!bundles.At(run.item_id).group.starts_with("lo")) continue;
            featured += run.options && run.options->featured;
            EXPECT_TRUE(IsLimitedAndEndsAtTheReset(run)) << run.item_id;
        }
        EXPECT_GE(featured, 1);
    });
    EXPECT_EQ(seen.count(), bundles.count());
    for (const auto& [id, bundle] : bundles) {
        EXPECT_TRUE(IsSold(bundle.iap_id)) << id;
        for (const GvOnline::BundleContentItem& item : bundle.content)
            EXPECT_TRUE(CanBePaid(item.item_type, item.item_tag1, item.item_tag2, item.value)) << id << item.slot;
    }
}
