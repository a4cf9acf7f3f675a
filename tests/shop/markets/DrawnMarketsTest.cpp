/*
 * Checks the markets whose slots are drawn from chests, and the seasonal shops that sell from a
 * table handed to them. The fixture adds chests to the server's content, launches the game and
 * builds one panel holding five shops with the same inner layout. Tests supply slots through
 * Table(), open the panel, click cards, and compare balances, labels and timers. The slots have a
 * fixed reward, price and stock, so the sums can be worked out by hand.
 */
#include "MarketTest.h"
#include "engine/base/Strings.h"
#include "shop/markets/screens/MarketShopOld.h"
#include "shop/markets/screens/ShopMenuController.h"
#include "shop/markets/screens/SpecialShopBase.h"
#include "support/StackedChest.h"

namespace {

// DRAWN and SEASONAL are placeholders that SetUp() replaces with attributes before parsing. Each
// shop holds children called First, Second, Timer and Cards, so one set of attributes fits several
// shops. The outer Repeat names its variable shop, which leaves $(i) to the inner ones.
constexpr char kPanel[] = R"xml(<Rect><Canvas/>
  <ShopMenuController content="Panel" marketShop="MarketShop" birdShop="Bird" tobTabRef="ToBTab"
                      halloweenTabRef="HalloweenTab" freeMarketRef="Free" shopButtonFreeRef="News"
                      selectedSprite="tab_on" deselectedSprite="tab_off">
    <markets>
      <Repeat each="MarketShop,PityShop,ToB,Halloween,Bird"><Tab key="$(i)" shop="$(i)" button="$(i)Tab"/></Repeat>
    </markets>
  </ShopMenuController>
  <Repeat each="Free,News"><Use template="Widgets/ClaimBadge" name="$(i)"/></Repeat>
  <Rect name="Panel">
    <Repeat each="MarketShop,PityShop,ToB,Halloween,Bird" as="shop">
      <Rect name="$(shop)Tab"><Image/><Button/></Rect>
      <Rect name="$(shop)" active="false">
        <If value="$(shop)" is="MarketShop"><MarketShopOld DRAWN/></If>
        <If value="$(shop)" is="PityShop"><PityShop DRAWN/></If>
        <If value="$(shop)" is="ToB"><TobShop DRAWN/></If>
        <If value="$(shop)" is="Halloween"><HalloweenShop SEASONAL/><SpecialMarketSubtitleBehavior subtitleTextRef="Timer"/></If>
        <If value="$(shop)" is="Bird"><SpecialShopBase SEASONAL/></If>
        <Repeat each="First,Second"><Use template="Widgets/Currency" name="$(i)"/></Repeat>
        <Use template="Kit/Text" name="Timer"/>
        <Use template="Kit/ScrollGrid" name="Cards">
          <At path="Items"><Repeat count="3"><Use template="Shop/SlotCard" name="Card$(i)"/></Repeat></At>
        </Use>
      </Rect>
    </Repeat>
  </Rect>
</Rect>)xml";

class DrawnMarkets : public MarketTest {
protected:
    void SetUp() override {
        MarketTest::SetUp();
        // The chests must be in place before the launch, because the game loads its content then.
        Replace("content/chests.json", ChestsWithSlots());
        LaunchShop();
        const std::string cards = R"(marketShopItemList="Cards/Items/*" )";
        std::string xml =
            Strings::Replace(kPanel, "DRAWN", cards + R"(sugarloafs="First" toknes="Second" newOfferIn="Timer")");
        root = Build(
            Strings::Replace(xml, "SEASONAL", cards + R"(currency1="First" currency2="Second" scrollRect="Cards")"));
    }

    // Copies the first chest under the two ids that Table() uses for its slots, leaving the chests
    // already there untouched.
    static std::string ChestsWithSlots() {
        Value document = Json::Parse(Assets::Read("server/content/chests.json"));
        Value chests = document["data"];
        for (const char* id : {"Market_1", "Market_4"}) {
            Value chest = chests.items().front();
            chest.Set("id", id);
            chests.Add(std::move(chest));
        }
        document.Set("data", std::move(chests));
        return Json::Write(document);
    }

    // A slot that always draws seven keys, of which three and two more for a VIP are in stock.
    static std::shared_ptr<MarketItemHolder> Slot(const std::string& id, std::string currency, int price) {
        // The same reward goes into the chest and into the item, so whatever the chest draws
        // agrees with what the card offers.
        const auto keys = std::make_shared<Reward>(RewardType::Key, "Item_013_Key", 7);
        StackChest(id, {keys});
        const auto slot = std::make_shared<MarketItemHolder>();
        slot->itemID = id;
        // The item points back to its slot with a raw pointer, while the slot owns the item. The
        // pointer stays valid as long as somebody keeps the returned slot.
        slot->items.push_back(std::make_shared<MarketItem>(MarketItem{.marketItemHolder = slot.get(),
                                                                      .currency = std::move(currency),
                                                                      .price = price,
                                                                      .limit = 3,
                                                                      .vipLimitIncrease = 2,
                                                                      .reward = keys}));
        return slot;
    }
    // Two slots for three cards: Card0 is free, Card1 costs 30 tokens, and Card2 has nothing to
    // show.
    static MarketSlots Table() {
        return {{"Market_1", Slot("Market_1", "FREE", 0)}, {"Market_4", Slot("Market_4", ItemIds::kToken, 30)}};
    }

    static ShopMenuController& panel() { return *ShopMenuController::instance(); }
    // The short run comes first so that the newly built panel has had frames to start before it is
    // toggled.
    void Open() {
        RunFor(0.1);
        panel().ToggleContent();
    }
    GameObject& Part(const std::string& path) const { return *root->Find("Panel/" + path); }

    Ref<GameObject> root;
};

}  // namespace

TEST_F(DrawnMarkets, TheDailyMarketSellsItsStockAndIsDrawnAnewForSugarloafs) {
    // Set before the panel opens, so that the market shows these slots.
    profile().marketRewards() = Table();
    Open();
    panel().ShowMarket();
    RunFor(1.1);
    SetBalance(ItemIds::kToken, 200);
    const int64_t keys = Balance("Item_013_Key");
    // Six clicks buy five times, as the stock is 3 plus 2 for a VIP. That costs 5 x 30 = 150 of
    // the 200 tokens and brings 5 x 7 = 35 keys; the sixth click changes nothing.
    for (int i = 0; i < 6; ++i) Click(Part("MarketShop/Cards/Items/Card1/Buy"));
    EXPECT_EQ(Balance(ItemIds::kToken), 50);
    EXPECT_EQ(Balance("Item_013_Key"), keys + 35);
    EXPECT_EQ(Last("purchase_item")["properties"].Get("position", 0), 4);
    EXPECT_THAT(Words(Part("MarketShop/Cards/Items/Card1")), testing::HasSubstr("|IN STOCK: 0|30|SOLD OUT|"));

    // The badge counts free cards, not units: it says 1 while five units are in stock, and shows
    // no label once they are taken.
    EXPECT_EQ(Words(*root->Find("Free")), "|1|");
    for (int i = 0; i < 5; ++i) Click(Part("MarketShop/Cards/Items/Card0/Buy"));
    EXPECT_EQ(Words(*root->Find("Free")), "|");

    MarketShopOld& market = *Part("MarketShop").GetComponent<MarketShopOld>();
    // A new draw costs 300 sugarloafs. With 299 nothing is taken and the free card stays sold out;
    // with 300 the balance drops to 0 and the free card can be claimed again.
    for (const auto& [sugarloafs, left, free] : {std::tuple(299, 299, 0), {300, 0, 1}}) {
        SetBalance(ItemIds::kSugarloaf, sugarloafs);
        market.RefreshMarketOnDemand();
        EXPECT_EQ(Sugarloafs(), left);
        EXPECT_EQ(market.FreeItemsToClaim(), free);
    }
}

TEST_F(DrawnMarkets, EachMarketHasItsOwnPeriod) {
    Open();
    panel().ShowMarket();
    RunFor(1.1);
    // Each market is shown once before its timer is read. Moving on to the next shop hides the one
    // before, which is why PityShop is inactive afterwards.
    panel().ShowPityMarket();
    panel().OnTobPressed();
    EXPECT_FALSE(Part("PityShop").activeSelf());
    const DateTime today(2030, 3, 5, 10, 0, 0, DateTimeKind::Utc);
    // Counted from 10:00 on 5 March, the refreshes fall at the same hour on the 6th, the 11th and
    // the 18th. Printing the key tells which market failed.
    for (const auto& [key, days] :
         {std::pair("refreshMarketAt", 1), {"refreshPityMarketAt", 6}, {"refreshPeaceMarketAt", 13}})
        EXPECT_EQ(profile().marketTimers.At(key), today + TimeSpan::FromDays(days)) << key;
    PressBack();
    EXPECT_FALSE(root->Find("Panel")->activeSelf());
}

TEST_F(DrawnMarkets, ASeasonalShopSellsFromTheTableThatItIsGiven) {
    Open();
    SpecialShopBase& halloween = *Part("Halloween").GetComponent<SpecialShopBase>();
    EXPECT_EQ(halloween.eventName, "Halloween");
    // The end date is set before ShowContent(), so the first countdown already reads 3s.
    halloween.endDate = TimerUtility::CurrentTime() + TimeSpan::FromSeconds(3);
    halloween.ShowContent(ItemIds::kSugarloaf, ItemIds::kToken, Table());
    EXPECT_FALSE(Part("Halloween/Cards/Items/Card2").activeSelf());
    EXPECT_THAT(Words(Part("Halloween/Timer")), testing::HasSubstr("3s"));

    // One token short of two purchases: the first leaves 59 - 30 = 29, and the second is refused
    // with a popup and takes nothing.
    SetBalance(ItemIds::kToken, 59);
    for (int i = 0; i < 2; ++i) Click(Part("Halloween/Cards/Items/Card1/Buy"));
    EXPECT_EQ(Balance(ItemIds::kToken), 29);
    EXPECT_THAT(Dismiss(), testing::HasSubstr("NOT ENOUGH"));
    RunFor(3);
    // Two bars mean that the label is still visible but its text is empty; a hidden label would
    // give a single bar.
    EXPECT_EQ(Words(Part("Halloween/Timer")), "||");
}
