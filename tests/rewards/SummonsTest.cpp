#include "engine/ui/widgets/Button.h"
#include "heroes/gear/TrinketsManager.h"
#include "heroes/wallet/InventoryManager.h"
#include "heroes/wallet/ItemIds.h"
#include "rewards/summons/SummonManager.h"
#include "rewards/summons/SummonMenu.h"
#include "support/GameTest.h"
#include "ui/locale/Locale.h"

class Summons : public GameTest {
protected:
    void SetUp() override {
        GameTest::SetUp();
        Launch();
        profile().ftueProgess[FtueType::ShowMap] = FTUE_Step::endShowMapTutorial;
        RunUntil([] { return SummonManager::instance()->HasSummons(); });
        RunFor(1);
    }

    static int64_t Balance(std::string_view item) { return InventoryManager::generalInventory().Item(item); }
    static int GearCount() {
        return InventoryManager::weaponsData().count() + TrinketsManager::trinketCollection.count();
    }
    static Ref<GameObject> Part(std::string_view path) { return SummonMenu::instance()->gameObject().Find(path); }
    static void Tap(std::string_view path) {
        ASSERT_TRUE(Part(path)->activeInHierarchy()) << path;
        Part(path)->GetComponent<Button>()->Click();
        RunFor(1);
    }
};

TEST_F(Summons, ATenPullIsPaidOnceAndEndsInAGridOfItsPrizes) {
    InventoryManager::instance()->AddInventoryItem("Item_013_Key", 12);
    const int gear = GearCount();
    SummonMenu::instance()->ShowContent();
    SummonMenu::instance()->ShowDailySummon(SummonManager::kRegularWeaponOffer);
    Tap("Screen/PullButtons/PullTen");
    EXPECT_FALSE(Part("Screen/PullButtons")->activeSelf());
    for (int i = 0; i < 10; ++i) Tap("Screen/GearPull/Results/Steps/Next");
    EXPECT_TRUE(Part("Screen/PullButtons")->activeSelf());
    EXPECT_EQ(Part("Screen/GearPull/Results/Ten")->childCount(), 10);
    EXPECT_EQ(GearCount(), gear + 10);
    EXPECT_EQ(Balance("Item_013_Key"), 2);
    EXPECT_EQ(Locale::missingKeys().items(), List<std::string>{});
}

TEST_F(Summons, ARefusedPullTakesNothing) {
    InventoryManager::instance()->AddInventoryItem(ItemIds::kSim, 9);
    SummonData& offer = *SummonManager::instance()->GetSummonData(SummonManager::kRegularHeroOffer);
    EXPECT_FALSE(offer.GetChest(ChestSummonType::eSummonTen, ItemIds::kSim));
    EXPECT_FALSE(offer.GetChest(ChestSummonType::eSummonTen, ItemIds::kToken));
    EXPECT_FALSE(offer.GetChestWithTwoCurrencies(ChestSummonType::eSummonTen));
    offer.chest1.chestID = "Chest_Unknown";
    EXPECT_FALSE(offer.GetChest(ChestSummonType::eSummonOnce, ItemIds::kSim));
    EXPECT_TRUE(offer.IsDailyFree());
    EXPECT_EQ(Balance(ItemIds::kSim), 9);
}

TEST_F(Summons, TheSaveKeepsWithdrawnOffersAndDropsDamagedEntries) {
    const std::string kept = R"({"summonID":"Gone","freeData":"{}"})";
    RelaunchWith([&](Value& save) { save.Set("SummonSave", Value::Map({{"Broken", "{oops"}, {"Gone", kept}})); });
    Save();
    EXPECT_FALSE(ReadSave()["SummonSave"].Contains("Broken"));
    EXPECT_EQ(ReadSave()["SummonSave"]["Gone"].AsString(), kept);
}
