#include "core/events/GlobalCallbacks.h"
#include "engine/platform/Platform.h"
#include "engine/platform/Preferences.h"
#include "engine/platform/Settings.h"
#include "liveops/events/EventsManager.h"
#include "missions/model/MissionId.h"
#include "missions/model/MissionManager.h"
#include "online/cloud/CloudManagerRunner.h"
#include "publisher_sdk/LocalRecord.h"
#include "publisher_sdk/QuillstoneSDK.h"
#include "rewards/popups/RewardsPopup.h"
#include "shop/purchases/PremiumPasses.h"
#include "shop/purchases/screens/GetPremiumPassPopup.h"
#include "shop/screens/MarketShopMenu.h"
#include "support/StoreTest.h"
#include "telemetry/analytics/AnalyticsNames.h"

using testing::HasSubstr;
using testing::Not;

class Purchases : public StoreTest {
protected:
    static IAPManager::Product pack(std::string_view id) { return store().sugarloafShopDic.At(id); }
    // Something that was not asked for in this run.
    static void Deliver(const std::string& sku) {
        QuillstoneSDK::ReceivePurchase({{.id = sku}, StandInStore::Charge(sku)});
    }
};

TEST_F(Purchases, APackIsDoubledOnlyTheFirstTimeAndEveryPurchaseIsCounted) {
    OpenStore();
    pack("hc_pack1")->amount = 100;
    const int64_t before = Sugarloafs();
    Buy(pack("hc_pack1"));
    EXPECT_EQ(Sugarloafs() - before, 200);
    Buy(pack("hc_pack1"));
    EXPECT_EQ(Sugarloafs() - before, 300);
    Save();
    Crash();
    pack("hc_pack1")->amount = 100;
    pack("hc_pack2")->amount = 7;
    Buy(pack("hc_pack1"));
    Settings::Set("adjust_receipt_validation", "false");
    Buy(pack("hc_pack2"));
    EXPECT_EQ(Sugarloafs() - before, 414);

    EXPECT_EQ(profile().addedPurchases.Get(), 4);
    EXPECT_EQ(profile().validatedPurchases.Get(), 3);
    EXPECT_EQ(profile().failedPurchases.Get(), 1);
    const List<Value> milestones = LocalRecord::Read("attribution", "milestone");
    EXPECT_EQ(std::ranges::count(milestones, Value(AnalyticsNames::MilestoneToken("3_iap_count"))), 1);
    EXPECT_FALSE(milestones.Contains(Value(AnalyticsNames::MilestoneToken("5_iap_count"))));
}

TEST_F(Purchases, APurchaseIsTrackedWithItsPrice) {
    AddDeal("Deal", 100, R"("iap_id": "a", "purchase_limit": 1)");
    OpenStore();
    Buy(IAPManager::GetDealProduct("Deal"));
    const Value tracked = LocalRecord::Read("analytics", "iap_purchase").back()["properties"];
    EXPECT_EQ(tracked["iap_sku"].AsString(), std::string(Platform::kAppIdentifier) + ".a");
    EXPECT_EQ(tracked["iap_price_raw"].AsDouble(), 7.5);
    EXPECT_EQ(tracked["iap_currency_code"].AsString(), "USD");
}

TEST_F(Purchases, OneRunsAtATimeAndEveryFailureLiftsTheBlockingPopup) {
    AddDeal("Deal", 100, R"("iap_id": "a", "purchase_limit": 1)");
    AddDeal("Unlisted", 100, R"("iap_id": "nowhere", "purchase_limit": 1)");
    OpenStore();
    EXPECT_EQ(store().PriceText("a"), "$7.50");
    EXPECT_EQ(store().PriceText("nowhere"), "Tap for price");
    const int64_t before = Tokens();
    for (const char* id : {"Deal", "Unlisted"}) {
        ASSERT_TRUE(store().PurchaseProduct(IAPManager::GetDealProduct(id)));
        store().ShowPurchasePopup();
        EXPECT_FALSE(store().PurchaseProduct(pack("hc_pack1")));
        EXPECT_EQ(profile().pendingDealsOrBundlesID, id);
        if (checkout()) checkout()->Cancel();
        AwaitDelivery();
        EXPECT_THAT(PopupTexts(), Not(HasSubstr("Connecting")));
        EXPECT_EQ(profile().pendingDealsOrBundlesID, "");
    }
    EXPECT_EQ(Tokens(), before);
    EXPECT_EQ(profile().addedPurchases.Get(), 0);
}

TEST_F(Purchases, TheGoodsArriveOnceWhereverTheGameIsKilled) {
    AddDeal("Twin", 7, R"("iap_id": "a", "purchase_limit": 5)");
    AddDeal("Deal", 100, R"("iap_id": "a", "purchase_limit": 5)");
    OpenStore();
    const int64_t before = Tokens();

    // At the checkout: nothing was paid, and the next purchase is not held up.
    ASSERT_TRUE(store().PurchaseProduct(IAPManager::GetDealProduct("Twin")));
    Crash();
    EXPECT_EQ(Tokens(), before);

    // Paid, but not delivered.
    ASSERT_TRUE(store().PurchaseProduct(IAPManager::GetDealProduct("Deal")));
    checkout()->Confirm();
    Crash();
    EXPECT_EQ(Tokens() - before, 100);
    Crash();
    EXPECT_EQ(Tokens() - before, 100);

    // Granted and saved, but the store has not heard of them.
    for (int purchases = 0; purchases < 2; ++purchases) {
        ASSERT_TRUE(store().PurchaseProduct(IAPManager::GetDealProduct("Deal")));
        store().PurchaseSuccessful({{.id = "a"}, StandInStore::Charge("a")});
    }
    Crash();
    EXPECT_EQ(Tokens() - before, 300);
    EXPECT_EQ(DealsManager::instance()->GetNumberOfPurchases("Deal"), 3);
    EXPECT_EQ(profile().pendingDealsOrBundlesID, "");

    // The gift for early birds comes by the same way.
    const int weapons = profile().wpData.count();
    store().PurchaseSuccessful({{.id = "prereg_iap"}, StandInStore::Charge("prereg_iap")});
    Crash();
    EXPECT_EQ(profile().wpData.count(), weapons + 1);
}

TEST_F(Purchases, WhatNoSaveCouldHoldIsDeliveredAgain) {
    AddDeal("Deal", 100, R"("iap_id": "a", "purchase_limit": -1)");
    OpenStore();
    const int64_t before = Tokens();

    // The disk fills up under the checkout, or another device takes the account over.
    const std::pair<void (*)(), void (*)()> troubles[] = {
        {FillDisk, MakeRoom}, {[] { GlobalCallbacks::OnAnotherDeviceLoggedIn.NotifyAction(); }, [] {}}};
    int64_t bought = 0;
    for (const auto& [begin, end] : troubles) {
        ASSERT_TRUE(store().PurchaseProduct(IAPManager::GetDealProduct("Deal")));
        begin();
        Pay();
        EXPECT_FALSE(store().PurchaseProduct(pack("hc_pack1")));
        end();
        bought += 100;
        for (int crashes = 0; crashes < 2; ++crashes) {
            Crash();
            EXPECT_EQ(Tokens() - before, bought);
        }
    }

    // With room again, the next save confirms it.
    ASSERT_TRUE(store().PurchaseProduct(IAPManager::GetDealProduct("Deal")));
    FillDisk();
    Pay();
    MakeRoom();
    RunFor(GameStateManager::localSaveCooldown + 1);
    Crash();
    EXPECT_EQ(Tokens() - before, bought + 100);
}

TEST_F(Purchases, GoodsThatTheCloudsSaveTakesAwayAreDeliveredAgain) {
    AddDeal("Deal", 100, R"("iap_id": "a", "purchase_limit": -1)");
    OpenStore();
    const int64_t before = Tokens();
    Save();
    const Value cloudSave = ReadSave();
    for (const bool localSaveStays : {false, true}) {
        bool& isCloudUnsettled = CloudManagerRunner::instance()->accountConflictInProgress;
        isCloudUnsettled = true;
        Deliver("a");
        EXPECT_EQ(Tokens() - before, 100);
        isCloudUnsettled = !localSaveStays;
        RunFor(GameStateManager::localSaveCooldown + 1);
        WriteSave(cloudSave);
        Crash();
        // The store sends again only what it was not told of.
        EXPECT_EQ(Tokens() - before, localSaveStays ? 0 : 100);
        WriteSave(cloudSave);
        Crash();
    }
}

TEST_F(Purchases, AForeignDeliveryGrantsItsOwnGoodsAndLeavesThePurchaseInProgressAlone) {
    AddDeal("Deal", 100, R"("iap_id": "a", "purchase_limit": 5)");
    AddBundle("Bundle", 30, R"("iap_id": "b", "group": "lo")", kEveryDay);
    OpenStore();
    const int64_t tokens = Tokens(), sugarloafs = Sugarloafs();
    const int weapons = profile().wpData.count();
    ASSERT_TRUE(store().PurchaseProduct(IAPManager::GetDealProduct("Deal")));
    for (const char* sku : {"b", "hc_pack1", "prereg_iap"}) Deliver(sku);
    EXPECT_EQ(Tokens() - tokens, 30);
    EXPECT_EQ(Sugarloafs() - sugarloafs, 2 * pack("hc_pack1")->amount);
    EXPECT_EQ(profile().wpData.count(), weapons + 1);
    EXPECT_TRUE(store().preregistrationRewardReceived);
    EXPECT_EQ(profile().addedPurchases.Get(), 2);

    EXPECT_FALSE(store().PurchaseProduct(pack("hc_pack1")));
    Pay();
    EXPECT_EQ(Tokens() - tokens, 130);

    // What is not listed cannot be paid, so the store must keep it.
    ClosePopups();
    Deliver("nothing");
    EXPECT_THAT(PopupTexts(), HasSubstr("did not go through"));
    RunFor(GameStateManager::localSaveCooldown + 1);
    EXPECT_THAT(Preferences::GetString("standin.store.open"), HasSubstr("nothing"));
}

TEST_F(Purchases, ThePacksPageSkipsWhatIsNotSoldAndShowsWhatWasDelivered) {
    AddDeal("Deal", 100, R"("iap_id": "a", "purchase_limit": 5)");
    OpenStore();
    pack("hc_pack2")->amount = 77;
    store().availableProducts["hc_pack1"].availableToPurchase = false;
    MarketShopMenu& shop = *MarketShopMenu::instance();
    shop.ShowContent();
    shop.ShowClientShopTab(ClientShopTab::SugarloafShop);
    EXPECT_THAT(Texts(Part(shop.gameObject(), "Packs")), testing::AllOf(Not(HasSubstr("$1.99")), HasSubstr("77 +77")));

    for (const auto& [sku, shown] : {std::pair("hc_pack2", "154"), {"hc_pack2", "77"}, {"a", "100"}}) {
        Deliver(sku);
        RunFor(2);
        EXPECT_THAT(PopupTexts(), HasSubstr(shown));
        EXPECT_EQ(Scenes::FindAll<RewardsPopup>().count(), 1) << sku;
        ClosePopups();
        RunFor(1);
    }

    // A pack may arrive on any other page, or in a later launch.
    shop.ShowClientShopTab(ClientShopTab::DealsShop);
    Deliver("hc_pack2");
    RunFor(2);
    EXPECT_THAT(PopupTexts(), HasSubstr("77"));
}

TEST_F(Purchases, AnOfferThatEndsAtTheCheckoutIsStillDelivered) {
    AddDeal("Deal", 100, R"("iap_id": "a", "purchase_limit": 1)", kNoonHour);
    AddDeal("Daily", 5000, R"("iap_id": "c", "purchase_limit": 1)");
    AddBundle("Bundle", 30, R"("iap_id": "b", "group": "lo", "purchase_limit": 1)",
              R"("everyHours": 24, "hours": 3, "offsetHours": 12)");
    OpenStore();
    const int64_t before = Tokens();
    for (const auto& product : {IAPManager::GetDealProduct("Deal"), IAPManager::GetBundleProduct("Bundle")}) {
        ASSERT_TRUE(store().PurchaseProduct(product));
        PassHours(2);
        Pay();
    }
    EXPECT_FALSE(IAPManager::GetDealProduct("Deal") || IAPManager::GetBundleProduct("Bundle"));
    EXPECT_EQ(Tokens() - before, 130);
    EXPECT_EQ(bundle("Bundle")->nbPurchases(), 0);

    // Its next run has begun when it is paid for, and has all its stock.
    ASSERT_TRUE(store().PurchaseProduct(IAPManager::GetDealProduct("Daily")));
    PassHours(20);
    Pay();
    EXPECT_EQ(Tokens() - before, 5130);
    EXPECT_TRUE(IAPManager::GetDealProduct("Daily")->CanBePurchased());
}

TEST_F(Purchases, AMarketRefreshesOnlyByTheServersClockOnceItHasBeenReset) {
    OpenStore();
    const DateTime now = TimerUtility::CurrentTime();
    profile().generalFlags = 0;
    EXPECT_TRUE(IAPManager::CanRefreshMarket(now.AddHours(1)));
    profile().SetFlag(GeneralFlags::eResetMarket_upd4);
    EXPECT_FALSE(IAPManager::CanRefreshMarket(now.AddHours(1)));
    EXPECT_TRUE(IAPManager::CanRefreshMarket(now));
    online().RemoveState(OnlineManager::ValidServerTime);
    EXPECT_FALSE(IAPManager::CanRefreshMarket(DateTime::Min()));
}

class PremiumPass : public Purchases {
protected:
    PremiumPass() {
        Assets::Provide("server/content/events.json",
                        R"({"data": [{"id": "Fair", "battlepass_sku": "premium_pass_5"}]})");
        // It pauses for the hour before the day turns.
        Schedule("Fair", "Event", R"("everyHours": 24, "hours": 23, "offsetHours": 10)");
        OpenStore();
    }
    static void StartEvent() {
        Mission& first = *MissionManager::FindMission(MissionId::Burlington);
        first.save->finished = true;
        first.save->maxLevelReached = first.nbLevels();
        EventsManager::RefreshEvents();
        RunFor(0.5);
    }
    static GameObject& ShowPopup() {
        const auto record = FromJson<GvOnline::EventModel>(R"({"id": "Fair", "battlepass_sku": "premium_pass_5"})");
        PopupReferences::instance()->ShowBuyPremiumPassPopup(
            Gravewild::Events::EventModel::CreateEventModelFromServerModel(record));
        RunFor(0.5);
        return Scenes::FindFirst<GetPremiumPassPopup>()->gameObject();
    }
    static bool Owned() {
        return EventsManager::GetEventSave("Fair")->UserOwnsRestriction(
            Gravewild::Events::RewardRestriction::Battlepass);
    }
};

TEST_F(PremiumPass, ItCanBeTriedAgainAfterARefusalOrAFailureAndIsGrantedOnce) {
    StartEvent();
    int announced = 0;
    GlobalCallbacks::OnPremiumPassPurchased.Register([&] { ++announced; });
    GameObject& popup = ShowPopup();
    EXPECT_THAT(Texts(popup), HasSubstr("$4.99"));

    const auto closeNotice = [] {
        EXPECT_THAT(PopupTexts(), HasSubstr("did not go through"));
        Scenes::FindFirst<InfoPopupBehavior>()->DisableObject();
        RunFrame();
    };
    QuillstoneSDK::Instance().purchasingAvailable = false;
    TapOn(Part(popup, "Press"));
    EXPECT_TRUE(PremiumPasses::instance()->ledger.ordered.empty());
    closeNotice();
    QuillstoneSDK::Instance().purchasingAvailable = true;
    TapOn(Part(popup, "Press"));
    checkout()->Cancel();
    AwaitDelivery();
    EXPECT_TRUE(PremiumPasses::instance()->ledger.ordered.empty());
    closeNotice();
    EXPECT_FALSE(Owned());

    const int64_t tokens = Tokens();
    TapOn(Part(popup, "Press"));
    Pay();
    EXPECT_TRUE(Owned());
    EXPECT_EQ(announced, 1);
    EXPECT_EQ(Tokens() - tokens, 500);
    EXPECT_FALSE(Scenes::FindFirst<GetPremiumPassPopup>());
}

TEST_F(PremiumPass, WithoutItsOrderItIsForTheEventThatSellsIt) {
    Deliver("premium_pass_5");
    Crash();
    StartEvent();
    EXPECT_TRUE(Owned());
}

TEST_F(PremiumPass, ItStaysOwedThroughKillsUntilItsEventIsThere) {
    const int64_t tokens = Tokens();
    TapOn(Part(ShowPopup(), "Press"));
    checkout()->Confirm();
    Crash();
    EXPECT_TRUE(Scenes::FindFirst<BlockingPopupBehavior>());
    RunFor(PremiumPasses::kSpinnerSeconds);
    EXPECT_FALSE(Scenes::FindFirst<BlockingPopupBehavior>());
    Crash();
    EXPECT_EQ(Tokens(), tokens);

    StartEvent();
    EXPECT_TRUE(Owned());
    RunFor(1);
    EXPECT_EQ(Tokens() - tokens, 500);
}

TEST_F(PremiumPass, ItIsForTheNextRunOnceItsOwnIsOver) {
    StartEvent();
    TapOn(Part(ShowPopup(), "Press"));
    checkout()->Confirm();
    Clock::Advance(TimerUtility::NextRefreshDate() - TimerUtility::CurrentTime() - TimeSpan::FromMinutes(30));
    AwaitDelivery();
    RunFor(61);
    Clock::Advance(TimeSpan::FromHours(1));
    // The events refresh every minute.
    RunFor(61);
    EXPECT_TRUE(Owned());
}
