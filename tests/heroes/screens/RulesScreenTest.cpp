/*
 * Exercises the rules screen and its popup in a launched game: paying for levels with nuggets or
 * sugarloafs, buying nuggets, the nugget generator, the cards with their connectors, and the tabs.
 * Tests call OpenScreen first, then set rule fields and wallet counts directly and act through the
 * popup or menu. The rules, the wallet and the popup are shared singletons, so a value set early
 * in a test carries into its later steps. Outcomes are read from the wallet, the rule, the visible
 * labels and the telemetry sent.
 */
#include "engine/text/Label.h"
#include "engine/ui/widgets/ScrollView.h"
#include "heroes/rules/RulesManager.h"
#include "heroes/screens/rules/BigPopup_Rules.h"
#include "heroes/screens/rules/NewRulesMenu.h"
#include "heroes/screens/rules/NuggetButtons.h"
#include "heroes/screens/rules/NuggetsGenerator.h"
#include "heroes/screens/rules/RulesArrows.h"
#include "heroes/screens/rules/RulesCard.h"
#include "heroes/screens/rules/RulesTree.h"
#include "heroes/wallet/InventoryManager.h"
#include "home/BottomContentMenu.h"
#include "rewards/grant/RewardsManager.h"
#include "support/TelemetryTest.h"
#include "telemetry/crash/CrashlyticsManager.h"
#include "ui/popups/PopupReferences.h"
#include "ui/widgets/ButtonWrapper_UI2.h"
#include "ui/widgets/bars/ProgressBar.h"

namespace {

class RulesScreenTest : public TelemetryTest {
protected:
    void OpenScreen() {
        Launch();
        RunFor(1);
        BottomContentMenu::instance()->ShowRules();
        RunFrame();
    }

    // A rule that has a level is never blocked.
    static Rule& StartedRule() {
        Rule& rule = *RulesManager::instance()->GetRuleByNumber(1);
        rule.currentLevel = 1;
        rule.isUnlocked = true;
        return rule;
    }

    // The id given here stays with the popup, so later calls of RefreshPopup without an argument
    // redraw the same rule. A test that changes the rule or the wallet directly has to refresh
    // before it reads the buttons.
    static Ref<BigPopup_Rules> OpenPopupOf(const Rule& rule) {
        const Ref<BigPopup_Rules> popup = PopupReferences::instance()->ShowRulesPopup();
        popup->RefreshPopup(rule.id);
        return popup;
    }

    static InventoryWrapper Wallet() { return InventoryManager::generalInventory(); }
    static RulesTree& tree() { return *NewRulesMenu::instance()->GetRulesTree(); }
    // Empty while the part is hidden.
    static std::string TextOf(const Component& owner, std::string_view name) {
        const GameObject& part = *owner.gameObject().FindDescendant(name);
        return part.activeInHierarchy() ? part.GetComponentInChildren<Label>()->plainText() : "";
    }
};

TEST_F(RulesScreenTest, TheUnlockTagIsBlankUntilItIsGivenAPrice) {
    OpenScreen();
    const Ref<BigPopup_Rules> popup = OpenPopupOf(StartedRule());
    RuleUnlockPrice& tag = *popup->GetComponentInChildren<RuleUnlockPrice>();
    const auto shownParts = [&] {
        // Adding the two flags counts the visible parts: 0 means a blank tag and 2 a complete one.
        return tag.gameObject().Find("Icon")->activeSelf() + tag.gameObject().Find("Amount")->activeSelf();
    };
    EXPECT_EQ(shownParts(), 0);
    tag.ShowSugarlofUnlockTag(250);
    EXPECT_EQ(shownParts(), 2);
    EXPECT_EQ(TextOf(*popup, "UnlockPrice"), "250");
}

TEST_F(RulesScreenTest, PricesWhatIsMissingAndNeverPaysThePlayer) {
    OpenScreen();
    Rule& rule = StartedRule();
    rule.currentNugets = rule.GetTotalUpgradeCost() - 7;
    const Ref<BigPopup_Rules> popup = OpenPopupOf(rule);
    // The rule lacks 7 nuggets. A player with 3 is offered those 3, and one with 20 is offered
    // just the 7 that fit. With a single nugget the offer is again the full 7.
    for (const auto& [owned, offered] : {std::pair(1, 7), {3, 3}, {20, 7}}) {
        Wallet().SetItem(ItemIds::kNugget, owned);
        popup->RefreshPopup();
        EXPECT_EQ(popup->rightAddButton->nuggetsNo(), offered) << owned;
    }

    // The 7 missing nuggets cost 630 sugarloafs, which leaves 10 of 640. The 20 nuggets in the
    // wallet are not touched by this way of paying, as the count further down confirms.
    Wallet().SetItem(ItemIds::kSugarloaf, 640);
    popup->CompleteLevel();
    EXPECT_EQ(rule.currentLevel, 2);
    EXPECT_EQ(Wallet().Item(ItemIds::kSugarloaf), 10);

    // As after a new discount.
    for (const auto pay : {&BigPopup_Rules::CompleteLevel, &BigPopup_Rules::AddMany}) {
        RunFor(1.5);
        // With 3 nuggets more than the cost, the missing amount is -3. A price worked out from
        // that would credit the wallet, so both ways of paying must gain one level, from 2 to 4 in
        // all, while 10 sugarloafs and 20 nuggets stay put.
        rule.currentNugets = rule.GetTotalUpgradeCost() + 3;
        popup->RefreshPopup();
        (*popup.*pay)();
    }
    EXPECT_EQ(rule.currentLevel, 4);
    EXPECT_EQ(Wallet().Item(ItemIds::kSugarloaf), 10);
    EXPECT_EQ(Wallet().Item(ItemIds::kNugget), 20);

    rule.currentLevel = rule.maxLevel;
    // At the highest level there is nothing left to buy, so the purchase must leave the nuggets
    // alone even though the player can afford it.
    popup->PerformPurchase(rule, ItemIds::kNugget, 5, 5);
    EXPECT_EQ(Wallet().Item(ItemIds::kNugget), 20);
}

TEST_F(RulesScreenTest, SellsOneNuggetAtOnceAndTenOnlyAfterAsking) {
    OpenScreen();
    const auto offers = NewRulesMenu::instance()->GetNuggetsGenerator()->GetComponentsInChildren<BuyNuggetsButton>();
    Wallet().SetItem(ItemIds::kNugget, 0);
    Wallet().SetItem(ItemIds::kSugarloaf, 1000);
    offers[0]->BuyNuggets();
    // The second offer only raises a question, so the wallet shows the one nugget from the first
    // offer until the answer is given. Together the two offers use up the 1000 sugarloafs.
    offers[1]->BuyNuggets();
    EXPECT_EQ(Wallet().Item(ItemIds::kNugget), 1);

    const auto question = PopupReferences::instance()->GetComponentInChildren<GenericPopupBehavior>();
    question->ActivateAction->OnActionCB();
    EXPECT_EQ(Wallet().Item(ItemIds::kNugget), 11);
    EXPECT_EQ(Wallet().Item(ItemIds::kSugarloaf), 0);
    EXPECT_EQ(Sent("purchase_item").count(), 2);

    RunFor(1);
    Wallet().SetItem(ItemIds::kSugarloaf, 900);
    offers[1]->BuyNuggets();
    // The balance drops between the question and the answer. The price has to be checked again on
    // confirmation: 900 was enough when asking, 400 is not, and nothing may be taken.
    Wallet().SetItem(ItemIds::kSugarloaf, 400);
    PopupReferences::instance()->GetComponentInChildren<GenericPopupBehavior>()->ActivateAction->OnActionCB();
    EXPECT_EQ(Wallet().Item(ItemIds::kSugarloaf), 400);
    CrashlyticsManager::TakeReports();
}

TEST_F(RulesScreenTest, ReportsEachPurchaseByWhatItDidAndNoRefusal) {
    OpenScreen();
    Finish("Miss_PvE_01_Burlington");
    Rule& rule = *RulesManager::instance()->GetRuleByNumber(1);
    Wallet().SetItem(ItemIds::kNugget, 100);
    const Ref<BigPopup_Rules> popup = OpenPopupOf(rule);
    popup->AddOne();
    popup->AddMany();
    popup->AddMany();
    // Only 78 nuggets remain by now, so a purchase for 100 is refused and must not add a fourth
    // event.
    popup->PerformPurchase(rule, ItemIds::kNugget, 100, 100);

    List<std::string> actions;
    for (const Value& event : Sent("modify_item")) actions.push_back(event["properties"]["action"].AsString());
    EXPECT_THAT(actions, testing::ElementsAre("add_nuggets", "obtain", "upgrade"));
    // Of the 22 nuggets that left the wallet, 100 down to 78, just 12 appear in the economy
    // record. The other 10 were spent without an entry there.
    EXPECT_THAT(Economy("modify_item"), testing::ElementsAre("Nugget Item_037_Nugget2 -12"));
    EXPECT_EQ(Wallet().Item(ItemIds::kNugget), 78);
}

TEST_F(RulesScreenTest, AGuildRuleTakesItsOwnNuggetsAndNoSugarloafs) {
    OpenScreen();
    Rule& rule = *RulesManager::instance()->FindRule("Rule_StickTogether");
    rule.currentLevel = 1;
    Wallet().SetItem(ItemIds::kNugget, 9);
    Wallet().SetItem(ItemIds::kSilverNugget, 4);
    const Ref<BigPopup_Rules> popup = OpenPopupOf(rule);
    EXPECT_FALSE(popup->instantLevelButtonRef->gameObject().activeInHierarchy());
    // A guild rule draws on silver nuggets: all 4 move into the rule, while the 9 ordinary ones
    // stay in the wallet.
    popup->AddMany();
    EXPECT_EQ(rule.currentNugets, 4);
    EXPECT_EQ(Wallet().Item(ItemIds::kSilverNugget), 0);
    EXPECT_EQ(Wallet().Item(ItemIds::kNugget), 9);

    rule.currentLevel = rule.maxLevel;
    popup->RefreshPopup();
    EXPECT_FALSE(popup->leftAddButton->gameObject().activeInHierarchy());
    EXPECT_NE(TextOf(*popup, "Highest"), "");
    popup->RefreshPopup("Nothing");
    EXPECT_EQ(TextOf(*popup, "Short"), "Cannot find rule: Nothing");
}

TEST_F(RulesScreenTest, TheGeneratorPaysWholeNuggetsAndShowsTheRest) {
    OpenScreen();
    const NuggetsGenerator& panel = *NewRulesMenu::instance()->GetNuggetsGenerator();
    const auto accrue = [](double nuggets) {
        // Moves the last collection back by the time that many nuggets take, so the generator
        // finds them due during the following second of play.
        RewardsManager::lastNuggetCollectionTime() =
            TimerUtility::CurrentTime().AddMinutes(-nuggets * RewardsManager::instance()->minutesPerNugget());
        RunFor(1);
    };
    Wallet().SetItem(ItemIds::kNugget, 0);
    accrue(2.4);
    EXPECT_EQ(Wallet().Item(ItemIds::kNugget), 2);
    // Of 2.4 nuggets, 2 are paid and the remaining 0.4 stays on the bar as 40.
    EXPECT_EQ(panel.GetComponentInChildren<ProgressBar>()->currentValue(), 40);
    accrue(50);
    // Fifty more nuggets are due, but the wallet goes from 2 to 10 only: a full bucket stops
    // collecting at its limit.
    EXPECT_EQ(Wallet().Item(ItemIds::kNugget), 10);
    EXPECT_EQ(TextOf(panel, "Gauge"), "The bucket is full");
}

TEST_F(RulesScreenTest, OnlyTheFirstRuleBehindAMissionNamesIt) {
    OpenScreen();
    // This index is the first card after one full row. Once rule 1 waits for the same mission,
    // that earlier rule names it and this card falls silent.
    RulesCard& card = *tree().ruleCardList[kRuleCardsPerRow];
    EXPECT_THAT(TextOf(card, "Mission"), testing::HasSubstr("Boston"));
    RulesManager::instance()->GetRuleByNumber(1)->unlockMissionId = "Miss_PvE_02_Boston";
    NewRulesMenu::instance()->RefreshAllRuleTrees();
    EXPECT_EQ(TextOf(card, "Mission"), "");
}

TEST_F(RulesScreenTest, ConnectorsJoinTheirCardsAndLightUpFromOpenOnes) {
    OpenScreen();
    using enum CardState;
    RulesArrows& arrows = *tree().arrowsList.front();
    // Three cards stand in the first list and two in the second. The link 0 to 0 joins two
    // unlocked cards, and the link 2 to 1 joins two locked ones.
    arrows.SetCards(3, 2, {Unlocked, Disconnected, Locked}, {Unlocked, Locked, Unlocked});
    arrows.AddLink(0, 0);
    arrows.AddLink(2, 1);
    arrows.Refresh();
    const auto pieces = [&](int layer) {
        std::string codes;
        for (const Ref<Image>& cell :
             arrows.GetComponentsInChildren<ArrowControl>()[layer]->GetComponentsInChildren<Image>()) {
            // Keeps what follows the last underscore of the sprite name. A cell without a sprite
            // stands in as "_.", so it comes out as a dot and the positions stay aligned.
            const std::string name = cell->sprite() ? std::string(cell->sprite()->name()) : "_.";
            codes += name.substr(name.rfind('_') + 1) + " ";
        }
        return codes;
    };
    // Read the fifteen codes in groups of five. The first layer draws both links, while the second
    // repeats only the pieces of the unlocked link on the left.
    EXPECT_EQ(pieces(0), "4 . . . 4 9 6 . 12 3 . 16 . 16 . ");
    EXPECT_EQ(pieces(1), "4 . . . . 9 6 . . . . 16 . . . ");
}

TEST_F(RulesScreenTest, EachTabKeepsItsPlaceAndClosingFreesTheBackKey) {
    int backPresses = 0;
    OpenScreen();
    NewRulesMenu& menu = *NewRulesMenu::instance();
    // The Gear tab is left at 0.25. Raid must open at its own position 1 instead of inheriting
    // this one, and returning to Gear must bring 0.25 back.
    menu.GetScrollArea()->SetVerticalPosition(0.25f);
    menu.TabButtonPressed(RuleTab::Raid);
    EXPECT_NEAR(menu.GetScrollArea()->verticalPosition(), 1, 0.01);
    EXPECT_FALSE(menu.GetNuggetsGenerator()->gameObject().activeSelf());
    menu.TabButtonPressed(RuleTab::Gear);
    EXPECT_NEAR(menu.GetScrollArea()->verticalPosition(), 0.25, 0.01);
    EXPECT_TRUE(menu.GetNuggetsGenerator()->gameObject().activeSelf());
    menu.ToggleContent();

    // Registered while the menu is closed, then the menu opens and closes once more. If it left
    // its own entry behind, PopMenu would reach that one and the count would stay 0.
    EventListeners::instance()->RegisterBackButtonListener([&] { ++backPresses; });
    menu.ToggleContent();
    menu.ToggleContent();
    EventListeners::instance()->PopMenu();
    EXPECT_EQ(backPresses, 1);
}

}  // namespace
