/*
 * Plays through the deals pages as a player would: deals and bundles are written into the store's
 * data, a page is built from markup, and the checks read what its cards, tabs and popups show. The
 * tests add their deals before the store opens, then move the clock, tap or buy. A purchase has
 * two steps, a buy action that opens a checkout and Pay() that settles it, so a refusal is seen as
 * a checkout that is not there. The first six tests share the scrolling page kept by the fixture,
 * and the last two build markup of their own for the tabbed screen and the sale button.
 */
#include "core/events/NotificationCenter.h"
#include "engine/scene/RectTransform.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/ScrollView.h"
#include "publisher_sdk/QuillstoneSDK.h"
#include "shop/deals/SpecialDealsManager.h"
#include "shop/deals/screens/DealBottomTabs.h"
#include "shop/deals/screens/DealPrefab.h"
#include "shop/deals/screens/DealSections.h"
#include "shop/deals/screens/DealsShop.h"
#include "shop/deals/screens/NewDealsShop.h"
#include "shop/deals/screens/ShopCards.h"
#include "shop/screens/MarketShopMenu.h"
#include "support/StoreTest.h"
#include "ui/popups/MessagePopups.h"

using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

class Deals : public StoreTest {
protected:
    // Call this after the deals are added, since it opens the store and then draws the page from
    // it. It also assigns page, on which the helpers below depend.
    void ShowPage() {
        OpenStore();
        page =
            Build(
                R"(<Rect><Canvas sortOrder="50"/><Rect size="850 1400"><Use template="Shop/DealsTab"/></Rect></Rect>)")
                ->GetComponentInChildren<NewDealsShop>(true);
        page->ShowContent();
        RunFor(0.3);
    }
    // Searches the page anew on each call, so an index refers to the cards present at that moment,
    // even after a refresh or a new day.
    List<Ref<ShopCardRegular>> Cards() const { return page->gameObject().GetComponentsInChildren<ShopCardRegular>(); }
    List<std::string> Titles() const {
        List<std::string> titles;
        for (const auto& card : Cards()) titles.push_back(Texts(Part(card->gameObject(), "Title")));
        return titles;
    }
    // Stops at the first pressed tab and gives its object's name, or an empty string when none is
    // pressed. It would not notice a second pressed tab.
    std::string SelectedTab() const {
        for (const auto& tab : page->gameObject().GetComponentsInChildren<DealTabButtton>()) {
            if (tab->isPressed) return tab->gameObject().name();
        }
        return "";
    }

    Ref<NewDealsShop> page;
};

TEST_F(Deals, ThePageListsWhatThisPlayerMaySeeInOrder) {
    AddDeal("Five", 1, R"("tag": "daily", "ui_priority": 5, "purchase_limit": -1, "iap_id": "a")");
    AddDeal("One", 1, R"("tag": "daily", "ui_priority": 1, "purchase_limit": 4, "pretty_extra_value": 60)", kNoonHour);
    AddDeal("Three", 1, R"("tag": "2", "ui_priority": 3, "test_category": 1)");
    // The next three stay off the page. Tags match by case, so "Daily" is not "daily"; test
    // category 2 is not shown to this player, though Three's category 1 is; and Later's one-hour
    // window starts 20 hours into its cycle, which is not now.
    AddDeal("Capital", 1, R"("tag": "Daily")");
    AddDeal("Tested", 1, R"("tag": "daily", "test_category": 2)");
    AddDeal("Later", 1, R"("tag": "daily")", R"("everyHours": 24, "hours": 1, "offsetHours": 20)");
    AddDeal("Month", 1, R"("tag": "monthly")");
    ShowPage();
    // Inside the daily section ui_priority sorts upwards, 1, 3, 5, whatever the order of adding,
    // and the tag "2" lands there as "daily" does. Month has no priority but still comes last,
    // because sections go before priorities.
    EXPECT_THAT(Titles(), ElementsAre("ONE", "THREE", "FIVE", "MONTH"));
    // One has no iap_id, so there is no price to print and the card invites a tap instead.
    EXPECT_THAT(Texts(Cards()[0]->gameObject()),
                AllOf(HasSubstr("In stock: 4"), HasSubstr("+60%"), HasSubstr("TAP FOR PRICE")));
    // A purchase_limit of -1 means no limit, so the card has no stock line at all.
    EXPECT_THAT(Texts(Cards()[2]->gameObject()),
                AllOf(Not(HasSubstr("In stock")), Not(HasSubstr("%")), HasSubstr("$7.50")));
    // One's window closes within the hour, sooner than the 21h 59m an ordinary daily deal has
    // left, and the page shows the nearer end. Sections without deals get no heading.
    EXPECT_THAT(Texts(page->gameObject()),
                AllOf(HasSubstr("Ends in: 59m"), Not(HasSubstr("SPECIAL")), Not(HasSubstr("WEEKLY DEALS"))));
    EXPECT_EQ(SelectedTab(), "Daily");
    // Scroll positions run from 1 at the top to 0 at the bottom; with no special section above it,
    // the daily one starts at the top.
    EXPECT_EQ(page->GetJumpToPosition(TabButtonName::Daily), 1);
}

TEST_F(Deals, StockLastsOneRunAlsoWhenTheDayRollsWithThePageOpen) {
    AddDeal("Deal", 100, R"("tag": "daily", "purchase_limit": 2, "iap_id": "a")");
    ShowPage();
    const int64_t before = Tokens();
    const auto buy = [&] {
        TapOn(Part(Cards()[0]->gameObject(), "Buy"));
        Pay();
        ClosePopups();
        return Texts(Cards()[0]->gameObject());
    };
    EXPECT_THAT(buy(), HasSubstr("In stock: 1"));
    // A refresh between the two purchases must not refill the stock: the next purchase goes from 1
    // to 0, not from 2 to 1 again.
    DealsManager::instance()->RequestRefresh();
    RunFor(0.1);
    EXPECT_THAT(buy(), AllOf(HasSubstr("In stock: 0"), HasSubstr("SOLD OUT")));
    EXPECT_EQ(Tokens() - before, 200);
    // The "save" field is a string that itself holds JSON, so it has to be parsed a second time.
    EXPECT_EQ(FromJson<DealSave>(ReadSave()["DealsSave"]["Deal"]["save"].AsString()).nbP, 2);

    // The daily run has a little under 22 hours left, so this step crosses its end. The stock is
    // back at 2 without a second ShowPage().
    PassHours(22);
    EXPECT_THAT(Texts(Cards()[0]->gameObject()), AllOf(HasSubstr("In stock: 2"), Not(HasSubstr("SOLD OUT"))));
    EXPECT_THAT(buy(), HasSubstr("In stock: 1"));
}

TEST_F(Deals, ACardSellsNoMoreThanItsStockToAQuickFinger) {
    AddDeal("Deal", 1, R"("tag": "daily", "purchase_limit": 1, "iap_id": "a")");
    AddBundle("Bundle", 1, R"("iap_id": "b", "group": "lo", "purchase_limit": 1)", kEveryDay);
    ShowPage();
    const Ref<ShopCardSpecial> bundle = page->gameObject().GetComponentInChildren<ShopCardSpecial>();
    // The buy methods are called directly, so a button that is disabled or hidden cannot mask a
    // missing stock check. Both lambdas are wrapped in std::function because a braced list needs
    // elements of one type.
    for (const std::function<void()>& buy :
         {std::function([&] { Cards()[0]->PurchaseDeal(); }), std::function([&] { bundle->BuyBundle(); })}) {
        buy();
        Pay();
        // The limit is 1 and the first purchase has used it, so this repeat must stop before a
        // checkout opens.
        buy();
        EXPECT_FALSE(checkout());
    }
}

TEST_F(Deals, ARefusedPurchaseTellsItsReasonAlone) {
    AddDeal("Deal", 100, R"("tag": "daily", "purchase_limit": 2, "iap_id": "a")");
    ShowPage();
    // Exactly one popup may explain a refusal. Its text is read before closing, and the closing
    // lets the next call count from zero.
    const auto refusal = [&] {
        Cards()[0]->PurchaseDeal();
        EXPECT_FALSE(checkout());
        EXPECT_EQ(Scenes::FindAll<InfoPopupBehavior>().count(), 1);
        const std::string texts = PopupTexts();
        ClosePopups();
        return texts;
    };
    QuillstoneSDK::Instance().purchasingAvailable = false;
    EXPECT_THAT(refusal(), HasSubstr("did not go through"));
    // Switched back on so that the full disk is the one remaining reason for the second refusal.
    QuillstoneSDK::Instance().purchasingAvailable = true;
    FillDisk();
    EXPECT_THAT(refusal(), HasSubstr("cannot be written"));
    MakeRoom();
}

TEST_F(Deals, OneThatHasEndedIsRefusedAndAnnouncedOnce) {
    AddDeal("Deal", 100, R"("tag": "daily", "purchase_limit": 2, "iap_id": "a")", kNoonHour);
    ShowPage();
    int expiries = 0;
    // Registered before the clock moves, or the notification would be missed.
    NotificationCenter::AddObserver([&](const Notification&) { ++expiries; }, "ContentTimerExpired");
    PassHours(1);
    // Two more seconds after the end give a timer that repeats itself time to be caught; the count
    // must stay at 1.
    RunFor(2);
    EXPECT_EQ(expiries, 1);
    // The card is still on the page after its deal has ended, so the purchase itself has to check
    // the time.
    Cards()[0]->PurchaseDeal();
    EXPECT_FALSE(checkout());
    EXPECT_THAT(PopupTexts(), HasSubstr("did not go through"));
    // There is no monthly section here, and the jump falls back to 1, the top.
    EXPECT_EQ(page->GetJumpToPosition(TabButtonName::Monthly), 1);
}

TEST_F(Deals, TheTabsJumpToTheirSectionsAndFollowTheScroll) {
    AddBundle("Bundle", 1, R"("group": "lo")", kEveryDay);
    // Six deals in each of three sections make the page long enough to scroll between them.
    for (const char* tag : {"daily", "weekly", "monthly"}) {
        for (int i = 0; i < 6; ++i) AddDeal(fmt::format("{}{}", tag, i), 1, fmt::format(R"("tag": "{}")", tag));
    }
    ShowPage();
    // Both holders list the headers in the same order, special 0, daily 1, weekly 2, monthly 3, so
    // one index means the same section in each.
    const auto headers = [&](std::string_view holder) {
        return Part(page->gameObject(), holder).GetComponentsInChildren<ShopListHeader>();
    };
    EXPECT_EQ(SelectedTab(), "Special");
    TapOn(Part(Part(page->gameObject(), "Jumps"), "Weekly"));
    RunFor(0.5);
    EXPECT_EQ(SelectedTab(), "Weekly");
    // After the jump the weekly header in the list lies level with its pinned twin. Pinned headers
    // show their content for sections already reached, so the monthly one is still off.
    EXPECT_NEAR(headers("Items")[2]->transform().position().y, headers("Pinned")[2]->transform().position().y, 0.5);
    EXPECT_TRUE(headers("Pinned")[2]->headerContentRef->activeSelf());
    EXPECT_FALSE(headers("Pinned")[3]->headerContentRef->activeSelf());

    ScrollView& scroll = *page->gameObject().GetComponentInChildren<ScrollView>();
    scroll.SetVerticalPosition(0);
    RunFor(0.1);
    EXPECT_EQ(SelectedTab(), "Monthly");
    // Adding 0.05 moves up, towards 1, to just above the weekly section, where the daily one is
    // still current.
    scroll.SetVerticalPosition(page->GetJumpToPosition(TabButtonName::Weekly) + 0.05f);
    RunFor(0.1);
    EXPECT_EQ(SelectedTab(), "Daily");
    TapOn(headers("Pinned")[0]->gameObject());
    EXPECT_NEAR(scroll.verticalPosition(), 1, 0.001);
}

TEST_F(Deals, TheTabbedScreenShowsOneTypeAtATime) {
    AddDeal("Sale", 5, R"("tag": "special", "iap_id": "a", "purchase_limit": -1)");
    AddDeal("Day", 100, R"("tag": "daily", "iap_id": "b", "purchase_limit": 1)");
    AddDeal("Unlisted", 1, R"("tag": "daily", "iap_id": "nowhere")");
    OpenStore();
    const std::string card =
        R"(<Button/><Rect name="Grey"/><Rect name="Stock"><Label/></Rect><Rect name="Extra"><Label/></Rect>
        <Rect name="Rewards"><Use template="Widgets/RewardIcon"/></Rect><Rect name="PriceHolder"><Label/></Rect>)";
    const std::string parts = R"(grayedOutMesh="Grey" inStock="Stock" extraValueText="Extra" button=".")";
    // The xml delimiter is needed because the markup contains a closing bracket followed by a
    // quote, which would end a plain raw string. Both card kinds share {0}, the child objects, and
    // {1}, the attributes that point at them.
    const Ref<GameObject> screen = Build(fmt::format(R"xml(<Rect><Canvas/>
        <DealsShop content="Page" dealsContent="Regular" specialDealsContent="Special" tabButtons="Tabs/*" dealsTitle="A/Title"
                   dealsTimer="A/Timer" specialDealsTitle="B/Title" specialDealsTimer="B/Timer"/>
        <Rect name="Page">
          <Repeat each="A,B" as="head"><Rect name="$(head)"><Rect name="Title"><Label/></Rect><Rect name="Timer"><Label/></Rect></Rect></Repeat>
          <Rect name="Tabs"><Repeat count="4"><Rect name="Tab$(i)"><Image/><Button/><PointerTrigger/><Rect name="Text"><Label/></Rect></Rect></Repeat></Rect>
          <Rect name="Regular"><Repeat count="2"><Rect name="Card$(i)"><DealPrefab {1}/>{0}</Rect></Repeat></Rect>
          <Rect name="Special"><Rect name="Card"><SpecialDealPrefab {1} titleText="Name" bgPattern="."/><Image/>{0}
            <Rect name="Plate"><Rect name="Name"><Label/></Rect></Rect></Rect></Rect>
        </Rect></Rect>)xml",
                                                     card, parts));
    SpecialDealsManager& sale = *SpecialDealsManager::instance();
    screen->GetComponent<DealsShop>()->ShowContent();
    EXPECT_THAT(Texts(*screen),
                AllOf(HasSubstr("SPECIAL OFFERS"), HasSubstr("Sale"), Not(HasSubstr("In stock")), Not(HasSubstr("%"))));
    // Only special and daily deals exist, so this tab has nothing to offer and is hidden.
    EXPECT_FALSE(Part(*screen, "Tab2").activeSelf());

    Part(*screen, "Tab1").GetComponent<Button>()->Click();
    // This screen puts a space before the colon in "In stock : 1", unlike the cards of the
    // scrolling page.
    EXPECT_THAT(Texts(*screen), AllOf(HasSubstr("In stock : 1"), HasSubstr("$7.50"), HasSubstr("21h 59m")));
    // Unlisted is daily too, but its product gets no card, so the second slot stays empty.
    EXPECT_FALSE(Part(*screen, "Card1").activeSelf());
    const int64_t before = Tokens();
    Part(*screen, "Card0").GetComponent<Button>()->Click();
    Pay();
    EXPECT_EQ(Tokens() - before, 100);
    EXPECT_TRUE(Part(Part(*screen, "Card0"), "Grey").activeSelf());

    sale.SpecialDealsExpire();
    // The tab is pressed again so that the special list is drawn after the expiry.
    Part(*screen, "Tab0").GetComponent<Button>()->Click();
    EXPECT_THAT(Texts(*screen), Not(HasSubstr("Sale")));
}

TEST_F(Deals, ASeasonalSalesButtonCountsDownOpensTheShopAndGoesWithTheSale) {
    AddDeal("Day", 1, R"("tag": "daily", "iap_id": "a")");
    OpenStore();
    EXPECT_TRUE(SpecialDealsManager::CanAddSpecialDealsButton());
    SpecialDealsManager& sale = *SpecialDealsManager::instance();
    sale.endDate = TimerUtility::CurrentTime() + TimeSpan::FromHours(2);
    sale.endDate2 = TimerUtility::CurrentTime() + TimeSpan::FromHours(5);
    // The deal's id selects the end date: deal_special1 follows endDate, and deal_special2_a
    // follows endDate2.
    EXPECT_NEAR(sale.TimeLeftToExpire("deal_special1").totalHours(), 2, 0.001);
    EXPECT_NEAR(sale.TimeLeftToExpire("deal_special2_a").totalHours(), 5, 0.001);

    // The manager gets the same object as the test, which lets it remove the button when the sale
    // expires.
    const Ref<GameObject> button = sale.specialDealsButton = Build(R"(<Rect><Canvas/>
        <SpecialDealsButton buttonTitle="Title" timer="Timer"/><Button onClick="ShowDeals"/>
        <Rect name="Title"><Label/></Rect><Rect name="Timer"><Label/></Rect></Rect>)");
    button->GetComponent<SpecialDealsButton>()->SetSpecialDealsButton();
    sale.remainingTime = "2h";
    // Just over a second, so that the button's timer label takes up the new remainingTime.
    RunFor(1.1);
    EXPECT_EQ(Texts(*button), "BLACK FRIDAY|2h");
    button->GetComponent<Button>()->Click();
    EXPECT_TRUE(MarketShopMenu::instance()->IsContentActive());

    sale.SpecialDealsExpire();
    // The button is gone after one more frame, and the Ref then tests as false.
    RunFrame();
    EXPECT_FALSE(button);
    store().hasProducts = false;
    EXPECT_FALSE(SpecialDealsManager::CanAddSpecialDealsButton());
}
