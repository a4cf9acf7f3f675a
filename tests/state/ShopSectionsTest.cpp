#include "core/tables/ClientMarketData.h"
#include "rewards/model/Reward.h"
#include "shop/purchases/IAPProduct.h"
#include "state/sections/SaveSections.h"
#include "support/GameTest.h"

using ShopSectionsTest = GameTest;

TEST_F(ShopSectionsTest, WhatWasLoadedIsSavedAgain) {
    Launch();
    const Value content = Value::Map({{"Id", Value::Map({{"save", R"({"iId":7})"}})}});
    const double date = GameStateManager::ConvertDateToNumber(DateTime::Parse("2029-05-06T07:08:09Z"));
    const Value bundle = Value::Map({{"bundleId", "B1"}, {"nbPurchases", 2}, {"activationDate", date}});
    const Value kept = Value::Map({{"DealsSave", content}, {"MarketSave", content}, {"InterstitialSave", content}});
    Save();
    RelaunchWith([&](Value& save) {
        for (const auto& [key, value] : kept.entries()) save.Set(key, value);
        save.Set("pendingDealsID", "D1");
        save.Set("expiredBundleGroups", Value::Array({"G1", 5, "G1"}));
        save.Set("activeBundlesData", Value::Array({Value::Map({{"nbPurchases", 2}}), bundle}));
    });
    Save();

    const Value saved = ReadSave();
    // The offers that are running add entries of their own.
    for (const auto& [key, value] : kept.entries()) EXPECT_EQ(saved[key]["Id"], value["Id"]) << key.ToString();
    EXPECT_EQ(saved["pendingDealsID"], Value("D1"));
    EXPECT_EQ(saved["expiredBundleGroups"], Value::Array({"G1"}));
    EXPECT_EQ(saved["activeBundlesData"].items().front(), bundle);
}

TEST_F(ShopSectionsTest, MarketsPacksAndJourneyDaysAreMatchedToTheDesign) {
    Launch();
    ClientMarketData::Substitute("ClientMarkets\nFirst\nSecond\nNULL");
    profile().savedMarketsInformation = {{"First", {.hasBeenDiscovered = true}}};
    const auto pack = profile().sugarloafShopDic["Pack"] = std::make_shared<IAPProduct>();
    const auto day = profile().journeyStartRewards[99] = std::make_shared<Reward>();
    pack->noPurchased = 3;
    day->rewardClaimed = true;
    SaveSections::SaveGameState(state());

    pack->noPurchased = 0;
    day->rewardClaimed = false;
    SaveSections::LoadShopData(state());
    SaveSections::LoadSugarloafPacksData(state());
    SaveSections::LoadLoginRewards(state());
    EXPECT_TRUE(profile().savedMarketsInformation.At("First").hasBeenDiscovered);
    EXPECT_EQ(profile().savedMarketsInformation.At("Second").marketEndDate, TimerUtility::NextRefreshDate());
    EXPECT_EQ(pack->noPurchased, 3);
    EXPECT_TRUE(day->rewardClaimed);
}
