/*
 * Checks how chests deal their contents, from the arithmetic of a single DropItem up to whole
 * chests opened through RewardsManager. A slot deals in cycles: over a fixed number of rolls each
 * candidate comes up an exact number of times, so the tests can compare exact totals in spite of
 * random order. The ChestsTest fixture supplies the chest JSON before launch and waits until
 * ChestsManager is available, and results are read as changes in the token balance.
 */
#include "core/events/GlobalCallbacks.h"
#include "core/locale/Locale.h"
#include "engine/base/Assets.h"
#include "engine/codec/Records.h"
#include "heroes/wallet/InventoryManager.h"
#include "heroes/wallet/ItemIds.h"
#include "rewards/chests/ChestsManager.h"
#include "rewards/grant/RewardsManager.h"
#include "support/GameTest.h"

namespace {

constexpr char kChestsFile[] = "server/content/chests.json";

// Tags each candidate with its own index, taken from the count before it is added, so the first is
// "0". CountDraws turns that tag back into a position and therefore works just on slots built
// here.
DropItem SlotOf(const List<double>& chances) {
    DropItem slot;
    for (const double chance : chances) {
        slot.AddChance(std::make_shared<Reward>(RewardType::Token, ToText(slot.candidates.count()), 1), chance);
    }
    return slot;
}

List<int> CountDraws(DropItem& slot, int draws) {
    List<int> counts(slot.candidates.size(), 0);
    for (int i = 0; i < draws; ++i) ++counts[std::stoi(slot.GetNextDrop()->GetPrimaryTag())];
    return counts;
}

class ChestsTest : public GameTest {
protected:
    // The JSON has to be in place before Launch, so that the chests are loaded from it and not
    // from the shipped file.
    void LaunchWith(std::string json) {
        Assets::Provide(kChestsFile, std::move(json));
        Launch();
        AwaitChests();
    }
    static void AwaitChests() {
        RunUntil([] { return ChestsManager::instance()->IsAvailable(); });
        RunFor(0.1);
    }
    // Opens a chest by collecting it as a reward, count times over, and checks that the claimed
    // flag agrees with the returned result.
    static bool Open(std::string_view chestId, float count = 1) {
        Reward chests(RewardType::Chest, chestId, count);
        const bool paid = RewardsManager::instance()->CollectReward(chests);
        EXPECT_EQ(chests.rewardClaimed, paid);
        return paid;
    }
    static int64_t Tokens() { return InventoryManager::generalInventory().Item(ItemIds::kToken); }
};

// The amounts tell how often each was drawn.
constexpr char kDeck[] = R"({"data": [{"id": "Deck", "slots": [{"slot": 2}, {"slot": 1, "content": [
    {"type": "Token", "tags": {"a": "Item_001_Token"}, "value": 1, "weight": 0.5},
    {"type": "Token", "tags": {"a": "Item_001_Token"}, "value": 100, "weight": 0.3},
    {"type": "Token", "tags": {"a": "Item_001_Token"}, "value": 10000, "weight": 0.2}]}]}]})";

}  // namespace

TEST(DropItemTest, CyclesAndQuotasFollowFromTheChance) {
    // Each row is chance in percent, rolls in a cycle, drops in a cycle. For 0.7, 100 / 0.7 =
    // 142.86 is cut to 142 rolls. Halves go to the even neighbour: 2.5 drops in 100 rolls become
    // 2, while 3.5 become 4.
    const std::tuple<double, int, int> cases[] = {{0, 20, 0},    {0.25, 400, 1}, {0.7, 142, 1},
                                                  {2.5, 100, 2}, {3.5, 100, 4},  {5.5, 20, 1},
                                                  {7.5, 100, 8}, {50, 20, 10},   {100, 20, 20}};
    for (const auto& [chance, rolls, drops] : cases) {
        EXPECT_EQ(DropItem::GetRollsToReset(chance), rolls) << chance;
        EXPECT_EQ(DropItem::GetDropsInACycle(chance), drops) << chance;
    }
}

TEST(DropItemTest, EveryCycleDealsItsQuotas) {
    DropItem slot = SlotOf({50, 0, 45, 5});
    // Twenty rolls at 50, 0, 45 and 5 percent make 10, 0, 9 and 1. The split must hold in each
    // block of twenty, not just on average.
    for (int cycle = 0; cycle < 50; ++cycle) ASSERT_EQ(CountDraws(slot, 20), (List<int>{10, 0, 9, 1}));
}

TEST(DropItemTest, AGuaranteedBonusComesInTime) {
    DropItem slot = SlotOf({95, 5});
    // The slot has no Hero candidate, so there is nothing to guarantee and the request is refused.
    EXPECT_FALSE(slot.GuaranteeBonus(RewardType::Hero, {"1"}, 1));
    for (int round = 0; round < 60; ++round) {
        const int within = 1 + round % 3;
        // Drawing 0 to 22 times first moves the request to different places in the 20-roll cycle,
        // including after the cycle's single "1" has already been dealt.
        CountDraws(slot, round % 23);
        ASSERT_TRUE(slot.GuaranteeBonus(RewardType::Token, {"1"}, within));
        ASSERT_GE(CountDraws(slot, within)[1], 1) << round;
    }
}

TEST_F(ChestsTest, ACycleGoesOnAcrossARefreshAndRelaunches) {
    LaunchWith(kDeck);
    const int64_t before = Tokens();
    EXPECT_FALSE(Open("Unknown"));
    Open("Deck", 6);
    GlobalCallbacks::OnContentRefreshed.NotifyAction(ContentKeysEnum::Chests);
    AwaitChests();
    Open("Deck", 7);
    Relaunch();
    // The second relaunch follows a session in which no chest was opened, and the counters must
    // survive that too.
    Relaunch();
    AwaitChests();
    Open("Deck", 6);
    Open("Deck", 0);
    // Opening with a count of 0 still makes one draw, so 6 + 7 + 6 + 1 = 20 draws complete one
    // cycle. Its quotas are 10 of 1, 6 of 100 and 4 of 10000, which add up to 40610; counters lost
    // on the way could spoil that split.
    EXPECT_EQ(Tokens() - before, 4'06'10);
}

TEST_F(ChestsTest, DamagedCountersStartAfresh) {
    LaunchWith(kDeck);
    RelaunchWith([](Value& save) {
        // The three candidates share type and tag, so the later ones are told apart by #2 and #3.
        // A text and a one-element array are both rejected, while the pair is read as drops, then
        // rolls.
        save.Set("chestDropHistory", Value::Map({{"0DeckTokenItem_001_Token", "many"},
                                                 {"0DeckTokenItem_001_Token#2", Value::Array({3})},
                                                 {"0DeckTokenItem_001_Token#3", Value::Array({1, 2})}}));
    });
    AwaitChests();
    // The first drop is the slot with content, although the JSON lists an empty slot ahead of it.
    const auto& candidates = ChestsManager::instance()->GetChestDrops("Deck")->front().candidates;
    EXPECT_EQ(candidates[0].history, DropItem::History{});
    EXPECT_EQ(candidates[1].history, DropItem::History{});
    EXPECT_EQ(candidates[2].history, (DropItem::History{.drops = 1, .rolls = 2}));
}

TEST_F(ChestsTest, AChestThatHoldsItselfOpensOnce) {
    LaunchWith(R"({"data": [
        {"id": "A", "slots": [{"content": [{"type": "Chest", "tags": {"a": "B"}, "weight": 1}]}]},
        {"id": "B", "slots": [{"content": [{"type": "Chest", "tags": {"a": "A"}, "weight": 1}]},
                              {"content": [{"type": "Token", "tags": {"a": "Item_001_Token"}, "value": 5, "weight": 1}]}]}]})");
    const int64_t before = Tokens();
    EXPECT_TRUE(Open("A", 2));
    // Each A opens B, which pays 5 tokens and also holds A again. That inner A must not open, so
    // two chests give 10 and the collection still succeeds.
    EXPECT_EQ(Tokens() - before, 10);
}

TEST_F(ChestsTest, APullIsPaidInBothCurrencies) {
    Launch();
    InventoryManager::generalInventory().SetItem(ItemIds::kToken, 40);
    const ChestData price{"A", ItemIds::kToken, ItemIds::kSugarloaf, 100, 250};
    // The 40 tokens held cover 40 of 100, and the remaining 60 percent is charged in the second
    // currency: 0.6 * 250 = 150.
    EXPECT_EQ(price.GetCostToPay(), (List<CurrencyValue>{{ItemIds::kToken, 40}, {ItemIds::kSugarloaf, 150}}));
}

TEST_F(ChestsTest, EverythingInTheShippedChestsCanBePaid) {
    const std::string json = Assets::Read(kChestsFile);
    LaunchWith(json);
    for (const ContentChest& chest : FromJson<ChestsPayload>(json).data) {
        EXPECT_TRUE(Locale::StringExists(chest.id)) << chest.id;
        EXPECT_EQ(ChestsManager::instance()->RandomPreviewChestContents(chest.id)->count(), chest.slots.count());
        for (const ChestSlot& slot : chest.slots) {
            float total = 0;
            for (const ChestSlotItem& item : slot.content) {
                total += item.weight;
                const auto reward = ChestsManager::CreateRewardFromSlotItem(item);
                EXPECT_NE(reward->rewardType, RewardType::Invalid);
                // Each item is paid directly instead of being drawn, so even the rarest is certain
                // to be tried.
                EXPECT_TRUE(RewardsManager::instance()->CollectReward(*reward)) << chest.id;
            }
            // The weights are summed as floats, hence a tolerance instead of an exact 1.
            EXPECT_NEAR(total, 1, 1e-5) << chest.id;
        }
    }
}
