#include "core/locale/Locale.h"
#include "core/tables/RewardTables.h"
#include "engine/base/Assets.h"
#include "engine/base/Strings.h"
#include "engine/skeleton/SkeletonData.h"
#include "online/content/ContentRecords.h"
#include "rewards/grant/RewardsManager.h"
#include "standin/server/ContentService.h"
#include "standin/server/GameServer.h"
#include "standin/server/ScheduleService.h"
#include "standin/server/ServerWorld.h"
#include "support/GameTest.h"

namespace {

// The rules that the wheels, pigeons and promotions of assets/server have to keep.
class OffersGuard : public GameTest {
protected:
    template <class Record>
    static List<Record> Shipped(ContentKeysEnum key) {
        return FromJson<ContentDocument<Record>>(
                   Assets::Read(fmt::format("server/content/{}.json", ContentKeyName(key))))
            .data;
    }
    template <class Record>
    static void ExpectAllScheduled(ContentKeysEnum key, ScheduleType type) {
        List<std::string> content, scheduled;
        for (const Record& record : Shipped<Record>(key)) content.push_back(record.id);
        for (const auto& rule : FromJson<List<ScheduleInstance>>(Assets::Read("server/schedule.json"))) {
            if (rule.type == type) scheduled.push_back(rule.item_id);
        }
        EXPECT_THAT(scheduled, testing::UnorderedElementsAreArray(content));
    }
    template <class Record>
    static OrderedMap<std::string, Record> ById(ContentKeysEnum key) {
        OrderedMap<std::string, Record> records;
        for (const Record& record : Shipped<Record>(key)) records.Add(record.id, record);
        return records;
    }
};

}  // namespace

TEST_F(OffersGuard, EveryOfferIsScheduledAndEveryRuleHasItsOffer) {
    ExpectAllScheduled<GvOnline::Wheel>(ContentKeysEnum::Wheels, ScheduleType::Wheel);
    ExpectAllScheduled<GvOnline::PigeonContentModel>(ContentKeysEnum::Pigeons, ScheduleType::Pigeon);
    ExpectAllScheduled<GvOnline::Interstitial>(ContentKeysEnum::Interstitials, ScheduleType::Interstitial);
}

TEST_F(OffersGuard, EveryWheelIsWholeAndHasAGrandPrizeWithASuccessor) {
    for (const auto& wheel : Shipped<GvOnline::Wheel>(ContentKeysEnum::Wheels)) {
        SCOPED_TRACE(wheel.id);
        OrderedMap<int, List<GvOnline::WheelSlot>> positions;
        for (const auto& option : wheel.slots) {
            positions[option.slot].push_back(option);
            EXPECT_EQ(option.segment_size, positions[option.slot].front().segment_size);
            EXPECT_TRUE(Color::TryParse(option.color) && TryParseEnum<RewardType>(option.reward_type) &&
                        option.value > 0);
        }
        int turn = 0;
        for (int position = 0; position < positions.count(); ++position) {
            turn += positions.At(position).front().segment_size;
            EXPECT_EQ(positions.At(position).back().drop_limit, 0);
        }
        EXPECT_EQ(turn, 1000);
        EXPECT_GT(wheel.slots.count(), positions.count());
        EXPECT_TRUE(wheel.has_free > 0 && wheel.ad_number > 0 && wheel.pull_price > 0);
    }
}

TEST_F(OffersGuard, PigeonsHaveTheirSkinsAndEveryTierItsPowerups) {
    Launch();
    for (const auto& pigeon : Shipped<GvOnline::PigeonContentModel>(ContentKeysEnum::Pigeons)) {
        EXPECT_TRUE(pigeon.type == "Bird" || SkeletonData::Get("pigeon")->FindSkin(pigeon.type)) << pigeon.id;
        EXPECT_NE(RewardsManager::GetRewardTypeFromTagString(pigeon.currency), RewardType::Invalid) << pigeon.id;
    }
    EXPECT_EQ(profile().droneTierSortedList.front(), 1);
    for (const auto& [tier, rewards] : profile().droneRewards) {
        EXPECT_EQ(std::ranges::count(rewards, RewardType::Powerup, &Reward::rewardType), 3) << tier;
        for (const auto& reward : rewards) EXPECT_TRUE(Locale::StringExists(reward->GetPrimaryTag())) << tier;
    }
}

TEST_F(OffersGuard, ForYearsThereIsOneWheelWhosePriceCanBeEarnedAndNoLinkIsDead) {
    Launch();
    const auto wheels = ById<GvOnline::Wheel>(ContentKeysEnum::Wheels);
    const auto pigeons = ById<GvOnline::PigeonContentModel>(ContentKeysEnum::Pigeons);
    const auto promotions = ById<GvOnline::Interstitial>(ContentKeysEnum::Interstitials);
    for (const auto& [id, promotion] : promotions)
        EXPECT_TRUE(Assets::Exists("server" + Strings::Replace(promotion.popup.url, ".png", ".svg"))) << id;

    server().WithWorld([&](ServerWorld& world, DateTime now) {
        // A step that is no divisor of a day meets every hour.
        for (DateTime time = now; time < now.AddYears(3); time = time.AddHours(7)) {
            const auto runs = [&](ScheduleType type) { return world.schedule.ActiveRuns(type, time); };
            ASSERT_EQ(runs(ScheduleType::Wheel).count(), 1) << ToText(time);
            const ScheduleInstance wheel = runs(ScheduleType::Wheel).front();
            ASSERT_EQ(wheel.end_at.hour(), 10);
            List<std::string> earned{"Item_004_Sugarlof"};
            for (const auto& run : runs(ScheduleType::Pigeon)) earned.push_back(pigeons.At(run.item_id).currency);
            ASSERT_THAT(earned, testing::Contains(wheels.At(wheel.item_id).pull_currency));

            List<std::string> open{"", "Wheel", "SpecialDeals"};
            for (const ScheduleType type :
                 {ScheduleType::Event, ScheduleType::Summon, ScheduleType::Bundle, ScheduleType::Market,
                  ScheduleType::TowerOfDoom, ScheduleType::GuildContest}) {
                for (const auto& run : runs(type)) open.push_back(run.item_id);
            }
            const auto isOpen = [&](const std::string& id) { return open.Contains(id); };
            for (const auto& run : runs(ScheduleType::Interstitial)) {
                const std::string& target = promotions.At(run.item_id).target;
                ASSERT_TRUE(target.empty() || std::ranges::any_of(Strings::Split(target, "|"), isOpen)) << run.item_id;
            }
        }
    });
}
