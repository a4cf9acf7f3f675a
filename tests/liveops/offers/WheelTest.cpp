#include "OffersTest.h"
#include "liveops/offers/wheel/screens/WheelAnimator.h"
#include "liveops/offers/wheel/screens/WheelController.h"
#include "liveops/offers/wheel/screens/WheelLightsController.h"
#include "publisher_sdk/QuillstoneSDK.h"
#include "rewards/model/Reward.h"

namespace Gravewild::Wheel {
namespace {

class PrizeWheel : public OffersTest {
protected:
    static std::shared_ptr<WheelModel> Model(List<GvOnline::WheelSlot> slots) {
        const auto model = std::make_shared<WheelModel>(GvOnline::Wheel{.id = "Test", .slots = std::move(slots)});
        model->OnSaveLoaded(std::make_shared<WheelSave>());
        return model;
    }
    void Open() {
        LaunchWithOffers();
        HoldBackPromotions();
        Finish(MissionId::NewYork);
        // A launch pays what the finished cities still owe.
        ComeBackAfter(0);
        screen().ShowContent();
        RunFor(0.1);
    }
    // Puts a wheel of these options in the place of the running one.
    static void Replace(List<GvOnline::WheelSlot> slots) {
        const auto content = std::dynamic_pointer_cast<GvOnline::WheelPayload>(
            OnlineManager::instance()->GetContentCache(ContentKeysEnum::Wheels));
        for (GvOnline::Wheel& each : content->data) each.slots = slots;
        WheelManager::instance()->RequestRefresh();
        RunFor(1.1);
    }
    static GvOnline::WheelSlot Tokens(int position, int amount, float chance, int limit = 0) {
        return {.slot = position,
                .drop_limit = limit,
                .reward_type = "Token",
                .reward_tag1 = ItemIds::kToken,
                .value = amount,
                .drop_chance = chance,
                .segment_size = 250};
    }
    static void PaidSpin() {
        InventoryManager::instance()->AddInventoryItem(ItemIds::kSugarloaf, 40);
        RunFor(1.1);
        Tap("Paid/Press");
    }
    static void FinishSpin() {
        screen().Skip();
        RunFor(1);
        PressBack();
    }

    static WheelController& screen() { return *WheelController::instance(); }
    static WheelModel& wheel() { return *WheelManager::instance()->CurrentWheel(); }
};

TEST_F(PrizeWheel, APositionOffersItsOptionsInTurn) {
    const std::pair<List<int>, List<int>> limitsAndOffers[] = {
        {{1, 2, 0}, {0, 1, 1, 2, 2}}, {{2, 1}, {0, 0, 1, 1, 1, 1}}, {{0, 1}, {0, 0, 0}}};
    for (const auto& [limits, offers] : limitsAndOffers) {
        List<GvOnline::WheelSlot> options;
        for (const int limit : limits) options.push_back(Tokens(0, options.count(), 1, limit));
        const auto model = Model(options);
        for (const int offer : offers) {
            EXPECT_EQ(model->GetActiveSlot(0).reward->value, offer);
            model->contentSave->OnWheelSpinned(0);
        }
    }
}

TEST_F(PrizeWheel, APrizeThatIsHeldBackIsListedButNotDrawn) {
    Launch();
    const auto model = Model({Tokens(0, 25000, 1),
                              {.slot = 1,
                               .color = "plaid",
                               .reward_type = "Weapon",
                               .reward_tag1 = "W_R_HDG_C_02",
                               .value = 1,
                               .min_pulls = 10,
                               .drop_chance = 7}});
    EXPECT_THAT(model->GetChancesTooltip(), testing::MatchesRegex("Tokens x25K {12}\t12.50%\n[^1]*\t87.50%\n"));
    EXPECT_EQ(model->GetActiveSlot(1).color, (Color{0, 1, 1, 1}));
    for (int spins = 0; spins <= 10; ++spins) {
        EXPECT_EQ(model->GetSlotChance(1), spins < 10 ? 0 : 7);
        model->contentSave->OnWheelSpinned(0);
    }
    EXPECT_FALSE(model->ConsumeFree());
    EXPECT_FALSE(model->ConsumeAdSpin());
}

TEST_F(PrizeWheel, ASpinStopsWellInsideItsSection) {
    for (int spin = 0; spin < 200; ++spin) {
        EXPECT_THAT(360 * WheelAnimator::PickStoppingPoint({0.5f, 0.1f, 0.4f}, 1), testing::FloatNear(198, 13.01f));
        EXPECT_NEAR(360 * WheelAnimator::PickStoppingPoint({0.5f, 0.01f, 0.49f}, 1), 181.8, 0.01);
    }
}

TEST_F(PrizeWheel, ThePrizeIsTheFaceUnderThePointerAndIsPaidEveryTime) {
    Open();
    Replace({Tokens(0, 1, 1), Tokens(1, 10, 1), Tokens(2, 100, 1), Tokens(3, 1000, 1)});
    const Ref<GameObject> disc = Scenes::Find("Wheel/Disc");
    const int64_t sugarloafs = Sugarloafs();
    for (int spin = 0; spin < 6; ++spin) {
        const int64_t tokens = Owned(ItemIds::kToken);
        PaidSpin();
        RunFor(3.3);
        if (spin % 2 == 0) RunFor(0.3);
        FinishSpin();
        const auto top = std::ranges::max(disc->GetComponentsInChildren<Label>(), {}, [](const Ref<Label>& label) {
            return label->gameObject().name() == "Count" ? label->transform().position().y : 0;
        });
        EXPECT_EQ(std::to_string(Owned(ItemIds::kToken) - tokens), top->text());
    }
    EXPECT_EQ(Sugarloafs(), sugarloafs);
    EXPECT_EQ(wheel().contentSave->noSpins(), 6);
    EXPECT_EQ(Keys("spin_wheel"), "{'spin_cost_type':'Item_004_Sugarlof'}");
}

TEST_F(PrizeWheel, ALimitedPrizeGivesWayAtOnceAndARandomOneIsDrawnAnew) {
    Open();
    Replace(
        {Tokens(0, 500, 1, 1),
         {.reward_type = "Scrap", .reward_tag1 = "Random_Scrap", .value = 7, .drop_chance = 1, .segment_size = 1000}});
    const auto scrap = [] { return Owned("Item_003_Scraps1") + Owned("Item_010_Scraps2") + Owned("Item_011_Scraps3"); };
    const int64_t tokens = Owned(ItemIds::kToken), scrapBefore = scrap();
    for (int spin = 0; spin < 3; ++spin) {
        EXPECT_EQ(TextAt("Section/Content/Count"), spin == 0 ? "500" : "7");
        PaidSpin();
        FinishSpin();
    }
    EXPECT_EQ(Owned(ItemIds::kToken) - tokens, 500);
    EXPECT_EQ(scrap() - scrapBefore, 14);
}

TEST_F(PrizeWheel, NewContentKeepsTheSpinsAndAWheelWithAGapIsIgnored) {
    Open();
    Replace({Tokens(0, 1, 1)});
    Tap("Free/Press");
    FinishSpin();
    EXPECT_EQ(wheel().contentSave->GetSlotAwardedCount(0), 1);
    Replace({Tokens(0, 1, 0), Tokens(1, 1, 1)});
    EXPECT_EQ(wheel().contentSave->GetSlotAwardedCount(0), 0);
    EXPECT_EQ(wheel().contentSave->noSpins(), 1);
    EXPECT_EQ(wheel().GetAvailableFreeSpins(), 0);

    Replace({Tokens(0, 1, 1), Tokens(2, 1, 1)});
    EXPECT_FALSE(WheelController::IsWheelMenuValid());
    EXPECT_FALSE(screen().IsContentActive());
}

TEST_F(PrizeWheel, TheAllowanceReturnsAtTen) {
    Open();
    EXPECT_EQ(TextAt("Right/Wheel/ClaimBadge/Badge/Label"), "3");
    Replace({Tokens(0, 500, 1)});
    const int64_t tokens = Owned(ItemIds::kToken), run = wheel().activeInstanceId();
    Tap("Free/Press");
    ComeBackAfter(21.9);
    EXPECT_EQ(Owned(ItemIds::kToken) - tokens, 500);
    EXPECT_EQ(
        Text(Json::Parse(ReadSave()["WheelSave"]["Wheel_CountyFair"]["save"].AsString())),
        fmt::format("{{'_noSpins':1,'_instanceId':{},'freeSpinsUsed':1,'_freeRefreshTs':1899021600,'adSpinsUsed':0,"
                    "'_adRefreshTs':-62135596800,'slotSaves':[{{'id':0,'awardedCount':1}}]}}",
                    run));
    EXPECT_EQ(wheel().GetAvailableFreeSpins(), 0);
    ComeBackAfter(0.2);
    EXPECT_EQ(wheel().GetAvailableFreeSpins(), 1);
    EXPECT_EQ(wheel().contentSave->noSpins(), 1);
    ComeBackAfter(28 * 24);
    EXPECT_EQ(wheel().Id, "Wheel_CountyFair");
    EXPECT_EQ(wheel().contentSave->noSpins(), 0);
}

TEST_F(PrizeWheel, AVideoThatPaysLatePaysAfterTheWheelWasClosedToo) {
    Open();
    Replace({Tokens(0, 500, 1)});
    Tap("Free/Press");
    FinishSpin();
    const int64_t tokens = Owned(ItemIds::kToken);
    Tap("Video/Press");
    PressBack();
    screen().HideContent();
    QuillstoneSDK::Ads().videoRewarded("Wheel");
    EXPECT_EQ(Owned(ItemIds::kToken) - tokens, 500);
    EXPECT_FALSE(screen().IsContentActive());
}

TEST_F(PrizeWheel, NoKillTakesASpinBackAndNothingGivesItsPrizeAwayBeforeItStops) {
    Open();
    Replace({{.slot = 0,
              .reward_type = "Sugarlof",
              .reward_tag1 = ItemIds::kSugarloaf,
              .value = 500,
              .drop_chance = 1,
              .segment_size = 1000}});
    const int64_t sugarloafs = Sugarloafs();
    const std::string counter = TextAt("Screen/Content/Balance/Amount");
    Tap("Free/Press");
    const Value killed = ReadSave();
    EXPECT_EQ(killed["generalInventory"][ItemIds::kSugarloaf].AsLong(), sugarloafs + 500);
    EXPECT_EQ(Json::Parse(killed["WheelSave"][wheel().Id]["save"].AsString())["freeSpinsUsed"], 1);
    EXPECT_EQ(TextAt("Screen/Content/Balance/Amount"), counter);
    FinishSpin();
    EXPECT_NE(TextAt("Screen/Content/Balance/Amount"), counter);

    Replace({Tokens(0, 500, 1)});
    RunUntil([] { return !IsShown("Toasts/Toast"); });
    PaidSpin();
    RunFor(2);
    EXPECT_FALSE(IsShown("Toasts/Toast"));
    FinishSpin();
    EXPECT_TRUE(IsShown("Toasts/Toast"));
}

TEST(WheelLights, PlayTheirPatterns) {
    const std::tuple<int, float, std::string> cases[] = {
        {1, 0.5f, ".o.o.o.o"}, {1, 1.5f, "o.o.o.o."}, {2, 0.2f, "...ooo.."}, {2, 0.8f, "oo.....o"},
        {3, 0.5f, "..o...o."}, {4, 0.5f, "oo..oo.."}, {4, 1.5f, "..oo..oo"}};
    for (const auto& [pattern, time, expected] : cases) {
        std::string lit;
        for (int bulb = 0; bulb < 8; ++bulb)
            lit += WheelLightsController::IsLitInPattern(pattern, time, bulb, 8) ? 'o' : '.';
        EXPECT_EQ(lit, expected) << pattern << " at " << time;
    }
}

}  // namespace
}  // namespace Gravewild::Wheel
