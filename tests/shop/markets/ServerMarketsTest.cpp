#include "MarketTest.h"
#include "engine/time/Clock.h"
#include "engine/ui/Image.h"
#include "home/BottomContentMenu.h"
#include "missions/map/MapManager.h"
#include "shop/screens/MarketShopButton.h"
#include "shop/screens/PiratesIndex.h"
#include "telemetry/ads/AdsManager.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

namespace {

// The tests begin on a Tuesday at noon, and its runs last from Thursday to Thursday.
constexpr char kWeekly[] = R"("everyHours": 168, "hours": 168, "offsetHours": 10)";
constexpr char kStall[] = R"("type": "Regular", "currency1": "Item_001_Token", "slots": [
    {"slot": 3, "reward_type": "SimCard", "tag1": "Item_012_Sim", "value": 4, "purchase_limit": 2,
     "cost_currency": "Item_001_Token", "cost_value": 70},
    {"slot": 1, "reward_type": "BluePrint", "tag1": "Random_Blueprint", "value": 3, "purchase_limit": 2,
     "cost_currency": "FREE"},
    {"slot": 2, "reward_type": "Key", "tag1": "Item_013_Key", "value": 6, "purchase_limit": 1, "cost_currency": "AD"},
    {"slot": 4, "reward_type": "Chest", "tag1": "Chest_Unknown", "value": 1, "purchase_limit": 1,
     "cost_currency": "Item_001_Token", "cost_value": 5}])";

class ServerMarkets : public MarketTest {
protected:
    void AddMarket(const std::string& id, std::string_view fields, std::string_view period = kWeekly) {
        records += fmt::format(R"({}{{"id": "{}", "header": {{"strings": {{"en_US": "{}"}}}}, {}}})",
                               records.empty() ? "" : ",", id, id, fields);
        Replace("content/markets.json", fmt::format(R"({{"data": [{}]}})", records));
        Serve("schedule.json", fmt::format(R"({{"item_id": "{}", "type": "Market", {}}})", id, period));
    }
    void OpenStall() {
        AddMarket("Stall", kStall);
        LaunchShop();
        Show("Stall");
    }
    static void Show(std::string_view id) {
        shop().ShowContent();
        shop().ShowSpecificServerShopById(id);
    }
    static GameObject& Part(const std::string& path) {
        return *shop().gameObject().Find("Screen/Frame/Content/" + path);
    }
    static GameObject& Card(int slot) { return Part(fmt::format("Pages/Market/Slots/Items/Slot{}", slot - 1)); }
    static GameObject& Rung(int index) { return Part(fmt::format("Pages/Cinema/Ladder/Items/Rung{}", index)); }
    static GameObject& Tab(int index) { return Part(fmt::format("ShopTabs/Items/Tab{}", index)); }
    static void Buy(int slot) { Click(*Card(slot).Find("Buy")); }
    static void Climb(int index) { Click(*Rung(index).Find("Watch")); }
    static List<int> Stock(std::string_view id = "Stall") {
        List<int> left;
        for (const auto& slot : MarketManager::instance()->GetActiveModels().At(id)->slotModels)
            left.push_back(slot->RemainingPurchases());
        return left;
    }
    static int64_t Blueprints() {
        int64_t sum = 0;
        for (int tier = 1; tier <= 5; ++tier) sum += Balance(fmt::format("Item_00{}_BluePrint_{}", 4 + tier, tier));
        return sum;
    }
    static void PassMarketDay() {
        Clock::Advance(profile().clientMarketEndDate - TimerUtility::CurrentTime() + TimeSpan::FromSeconds(1));
        RunFor(1.1);
    }
    static std::string ShopBadge() {
        return Words(*BottomContentMenu::instance()->ButtonOf(MainMenuButton::Shop)->gameObject().Find("ClaimBadge"));
    }

    std::string records;
};

}  // namespace

TEST_F(ServerMarkets, APricedSlotTakesItsPriceUntilItIsSoldOut) {
    OpenStall();
    const int64_t sims = Balance(ItemIds::kSim);
    SetBalance(ItemIds::kToken, 69);
    Buy(3);
    EXPECT_THAT(Dismiss(), HasSubstr("NOT ENOUGH"));
    EXPECT_EQ(Balance(ItemIds::kSim), sims);

    // There is nothing to be had for this one.
    Buy(4);
    EXPECT_THAT(Dismiss(), HasSubstr("haven't been charged"));
    EXPECT_EQ(Balance(ItemIds::kToken), 69);

    SetBalance(ItemIds::kToken, 210);
    for (int i = 0; i < 3; ++i) Buy(3);
    EXPECT_EQ(Balance(ItemIds::kToken), 70);
    EXPECT_EQ(Balance(ItemIds::kSim), sims + 8);
    EXPECT_THAT(Words(Card(3)), HasSubstr("|IN STOCK: 0|70|SOLD OUT|"));
    EXPECT_EQ(Sent("purchase_item").count(), 2);
    EXPECT_EQ(Last("purchase_item")["properties"].Get("position", 0), 3);
    EXPECT_THAT(Words(Part("Pages/Market/Board")), testing::EndsWith("h|70|"));
}

TEST_F(ServerMarkets, FreeAndVideoSlotsComeBackEachDayAndPricedOnesEachRun) {
    OpenStall();
    const int64_t blueprints = Blueprints(), keys = Balance("Item_013_Key");
    const auto tabLook = [] { return Tab(3).Find("Face")->GetComponent<Image>()->sprite(); };
    Buy(1);
    EXPECT_EQ(tabLook(), Sprite::Get("button_gold"));
    Buy(1);
    EXPECT_EQ(tabLook(), Sprite::Get("button_blue"));
    EXPECT_EQ(Blueprints(), blueprints + 6);
    Dismiss();

    Buy(2);
    PressBack();
    EXPECT_EQ(Balance("Item_013_Key"), keys);
    // The models are made anew while the video plays.
    Buy(2);
    MarketManager::instance()->RequestRefresh();
    FinishVideo();
    Dismiss();
    EXPECT_EQ(Balance("Item_013_Key"), keys + 6);
    EXPECT_THAT(Words(Card(2)), HasSubstr("|Next in: |21H"));
    EXPECT_THAT(Words(Card(2)), Not(HasSubstr("SOLD OUT")));
    EXPECT_TRUE(Sent("purchase_item").empty());

    SetBalance(ItemIds::kToken, 70);
    Buy(3);
    Relaunch();
    AwaitShop();
    EXPECT_THAT(Stock(), ElementsAre(1, 0, 0, 1));
    // So the markets have to be downloaded, and come after the rest of the shop.
    ASSERT_TRUE(Files::Delete(dataFolder() / "markets.dat"));
    Relaunch(TimeSpan::FromDays(1));
    AwaitShop();
    EXPECT_THAT(Stock(), ElementsAre(1, 2, 1, 1));
    Relaunch(TimeSpan::FromDays(1));
    AwaitShop();
    EXPECT_THAT(Stock(), ElementsAre(2, 2, 1, 1));
}

TEST(MarketSave, ItsEntriesFollowTheMarketsSlots) {
    const std::pair<List<int>, std::string> cases[] = {
        {{1, 2}, R"({"iId":42,"s":[{"pc":1,"no":1},{"pc":2,"no":2}]})"},
        {{2, 5}, R"({"iId":42,"s":[{"pc":2,"no":2},{"pc":0,"no":5}]})"},
        {{1, 2, 3}, R"({"iId":42,"s":[{"pc":0,"no":1},{"pc":0,"no":2},{"pc":0,"no":3}]})"}};
    for (const auto& [slots, expected] : cases) {
        auto save = FromJson<Markets::MarketSave>(cases[0].second);
        save.FitSlots(slots);
        EXPECT_EQ(ToJson(save), expected);
    }
}

TEST_F(ServerMarkets, OnlyMarketsWithATabAreNews) {
    AddMarket("Later", R"("required_mission_to_unlock": "Miss_PvE_02_Boston")");
    AddMarket("OtherGroup", R"("test_category": 2)");
    AddMarket("OurGroup", R"("test_category": 1, "ui_priority": 1, "icon": "no_such_picture")");
    for (int i = 8; i >= 2; --i) AddMarket(fmt::format("M{}", i), fmt::format(R"("ui_priority": {})", i));
    LaunchShop();
    shop().ShowContent();
    EXPECT_EQ(Words(Part("ShopTabs")), "|DEALS|CINEMA|SUGARLOAVES|OURGROUP|M2|M3|M4|M5|M6|M7|");
    EXPECT_EQ(Tab(3).Find("Face/Logo")->GetComponent<Image>()->sprite(), Sprite::Get("Item_005_BluePrint_1"));

    Finish(MissionId::Burlington);
    shop().HideContent(true);
    GameObject& bar = BottomContentMenu::instance()->gameObject();
    bar.SetActive(false);
    bar.SetActive(true);
    RunFrame();
    EXPECT_EQ(ShopBadge(), "|!|");
    shop().ShowContent();
    EXPECT_THAT(Words(Part("ShopTabs")), testing::StartsWith("|DEALS|CINEMA|!|SUGARLOAVES|!|OURGROUP|!|"));
    for (int tab = 1; tab < 10; ++tab) Click(Tab(tab));
    EXPECT_EQ(ShopBadge(), "|");
}

TEST_F(ServerMarkets, AnEntryWithoutAnEndStaysSeen) {
    OpenStall();
    profile().savedMarketsInformation["Stall"] = {.marketEndDate = DateTime::Min(), .hasBeenDiscovered = true};
    shop().UpdateShop();
    EXPECT_TRUE(profile().savedMarketsInformation.At("Stall").hasBeenDiscovered);
    EXPECT_TRUE(Popups().empty());
}

TEST_F(ServerMarkets, TheDayRollsUnderAnOpenShopAndClosesItWithOneNotice) {
    AddMarket("Stall", kStall, R"("everyHours": 24, "hours": 24, "offsetHours": 10)");
    LaunchShop();
    Show("Stall");
    EXPECT_FALSE(profile().savedMarketsInformation.At("Stall").hasBeenDiscovered) << "only its tab does that";
    Click(Tab(3));
    Click(Tab(1));
    profile().savedMarketsInformation.Remove("SugarloafShop");
    profile().currentCinemaIndex = 3;
    const DateTime end = profile().clientMarketEndDate;
    int resets = 0;
    GlobalCallbacks::OnDailyServerReset.Register([&] { ++resets; });

    PassMarketDay();
    EXPECT_EQ(Popups().count(), 1);
    EXPECT_THAT(Dismiss(), HasSubstr("Market session expired!"));
    EXPECT_FALSE(shop().IsContentActive());
    EXPECT_EQ(resets, 1);
    EXPECT_EQ(profile().currentCinemaIndex, 0);
    EXPECT_EQ(profile().clientMarketEndDate, end + TimeSpan::FromDays(1));
    for (const char* id : {"DealsShop", "CinemaShop", "SugarloafShop", "Stall"})
        EXPECT_FALSE(profile().savedMarketsInformation.At(id).hasBeenDiscovered) << id;
}

TEST_F(ServerMarkets, ADayThatADevicesFastClockHasBegunIsOverAtOnce) {
    LaunchShop();
    profile().currentCinemaIndex = 3;
    const DateTime end = std::exchange(profile().clientMarketEndDate, TimerUtility::CurrentTime().AddDays(1000));
    // The map asks again after so many seconds.
    EXPECT_EQ(shop().GetClientMarketRemainingTime(), 1);
    shop().UpdateShop();
    EXPECT_EQ(profile().currentCinemaIndex, 0);
    EXPECT_EQ(profile().clientMarketEndDate, end);
}

TEST_F(ServerMarkets, TheCinemaIsClimbedInOrderAlsoWithTheShopClosed) {
    LaunchShop();
    shop().OpenOn(ClientShopTab::CinemaShop);
    const int64_t tokens = Balance(ItemIds::kToken), sims = Balance(ItemIds::kSim);
    Climb(1);
    EXPECT_THAT(Dismiss(), HasSubstr("No skipping ahead"));
    Climb(4);
    EXPECT_THAT(Dismiss(), HasSubstr("Earn every reward above"));

    for (int rung = 0; rung < 4; ++rung) {
        Climb(rung);
        shop().HideContent(true);
        FinishVideo();
        Dismiss();
        EXPECT_EQ(profile().currentCinemaIndex, rung + 1);
        shop().OpenOn(ClientShopTab::CinemaShop);
        Climb(rung);
        EXPECT_FALSE(AdsManager::instance()->IsAdPlaying());
    }
    // The tournament is still locked, so its ticket has become tokens.
    EXPECT_EQ(Balance(ItemIds::kToken), tokens + 100);
    EXPECT_EQ(Balance(ItemIds::kCruxTicket), 0);
    Climb(4);
    Climb(4);
    EXPECT_EQ(Balance(ItemIds::kSim), sims + 1);
    EXPECT_THAT(Words(Rung(4)), HasSubstr("EARNED"));
}

TEST_F(ServerMarkets, TheServerCanReplaceTheCinemasRewards) {
    Serve("flags.json", R"({"key": "CinemaOverride.overrideActive", "type": 1, "value": true})");
    LaunchShop();
    shop().OpenOn(ClientShopTab::CinemaShop);
    Climb(0);
    FinishVideo();
    EXPECT_EQ(Balance("Item_038_Cake"), 5);
}

TEST_F(ServerMarkets, AnOfflineShopStaysClosedAndLeavesTheMapUsable) {
    serverDown = true;
    Launch();
    MapManager::instance()->DisableControls(false);
    shop().OpenOn(ClientShopTab::SugarloafShop);
    EXPECT_EQ(Popups().count(), 1);
    EXPECT_THAT(Dismiss(), HasSubstr("NO SIGNAL"));
    EXPECT_FALSE(shop().IsContentActive());
    EXPECT_TRUE(MapManager::instance()->mapControls);
}

TEST_F(ServerMarkets, EveryPageHasAMark) {
    const Ref<GameObject> row = Build(R"xml(<Rect><PiratesIndex enemySkullTally="Marks/*"/>
        <Rect name="Marks"><Repeat count="3"><Rect name="Mark$(i)"><Image/></Rect></Repeat></Rect></Rect>)xml");
    const Ref<PiratesIndex> marks = row->GetComponent<PiratesIndex>();
    const auto look = [&] {
        std::string text;
        for (const Ref<Image>& mark : row->GetComponentsInChildren<Image>())
            text += mark->color() == Colors::kWhite ? 'O' : '.';
        return text;
    };
    marks->SetMeEnemyNumber(5);
    marks->LightMeEnemySkull(1);
    marks->LightMeEnemySkull(2);
    EXPECT_EQ(look(), "..O");
    marks->SetMeEnemyNumber(2);
    marks->LightMeEnemySkull(2);
    EXPECT_EQ(look(), "..");
    marks->SetMeEnemyNumber(-1);
    EXPECT_EQ(look(), "");
}
