#include "engine/ui/widgets/ScrollView.h"
#include "heroes/rules/RulesManager.h"
#include "heroes/wallet/InventoryManager.h"
#include "support/GameTest.h"
#include "ui/main/BottomContentMenu.h"
#include "ui/popups/PopupReferences.h"
#include "ui/rules/BigPopup_Rules.h"
#include "ui/rules/NewRulesMenu.h"
#include "ui/rules/NuggetButtons.h"
#include "ui/rules/NuggetsGenerator.h"
#include "ui/widgets/ButtonWrapper_UI2.h"

namespace {

class RulesScreenTest : public GameTest {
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

    static Ref<BigPopup_Rules> OpenPopupOf(const Rule& rule) {
        const Ref<BigPopup_Rules> popup = PopupReferences::instance()->ShowRulesPopup();
        popup->RefreshPopup(rule.id);
        return popup;
    }

    static InventoryWrapper Wallet() { return InventoryManager::generalInventory(); }
};

TEST_F(RulesScreenTest, PricesWhatIsMissingAndNeverPaysThePlayer) {
    OpenScreen();
    Rule& rule = StartedRule();
    rule.currentNugets = rule.GetTotalUpgradeCost() - 7;
    const Ref<BigPopup_Rules> popup = OpenPopupOf(rule);
    for (const auto& [owned, offered] : {std::pair(1, 7), {3, 3}, {20, 7}}) {
        Wallet().SetItem(ItemIds::kNugget, owned);
        popup->RefreshPopup();
        EXPECT_EQ(popup->rightAddButton->nuggetsNo(), offered) << owned;
    }

    Wallet().SetItem(ItemIds::kSugarloaf, 640);
    popup->CompleteLevel();
    EXPECT_EQ(rule.currentLevel, 2);
    EXPECT_EQ(Wallet().Item(ItemIds::kSugarloaf), 10);

    // As after a new discount.
    for (const auto pay : {&BigPopup_Rules::CompleteLevel, &BigPopup_Rules::AddMany}) {
        rule.currentNugets = rule.GetTotalUpgradeCost() + 3;
        popup->RefreshPopup();
        (*popup.*pay)();
    }
    EXPECT_EQ(rule.currentLevel, 4);
    EXPECT_EQ(Wallet().Item(ItemIds::kSugarloaf), 10);
    EXPECT_EQ(Wallet().Item(ItemIds::kNugget), 20);

    rule.currentLevel = rule.maxLevel;
    popup->PerformPurchase(rule, ItemIds::kNugget, 5, 5);
    EXPECT_EQ(Wallet().Item(ItemIds::kNugget), 20);
}

TEST_F(RulesScreenTest, SellsOneNuggetAtOnceAndTenOnlyAfterAsking) {
    OpenScreen();
    const auto offers = NewRulesMenu::instance()->GetNuggetsGenerator()->GetComponentsInChildren<BuyNuggetsButton>();
    Wallet().SetItem(ItemIds::kNugget, 0);
    Wallet().SetItem(ItemIds::kSugarloaf, 1000);
    offers[0]->BuyNuggets();
    offers[1]->BuyNuggets();
    EXPECT_EQ(Wallet().Item(ItemIds::kNugget), 1);

    const auto question = PopupReferences::instance()->GetComponentInChildren<GenericPopupBehavior>();
    question->ActivateAction->OnActionCB();
    EXPECT_EQ(Wallet().Item(ItemIds::kNugget), 11);
    EXPECT_EQ(Wallet().Item(ItemIds::kSugarloaf), 0);
}

TEST_F(RulesScreenTest, EachTabKeepsItsPlaceAndClosingFreesTheBackKey) {
    int backPresses = 0;
    OpenScreen();
    NewRulesMenu& menu = *NewRulesMenu::instance();
    menu.GetScrollArea()->SetVerticalPosition(0.25f);
    menu.TabButtonPressed(RuleTab::Raid);
    EXPECT_NEAR(menu.GetScrollArea()->verticalPosition(), 1, 0.01);
    EXPECT_FALSE(menu.GetNuggetsGenerator()->gameObject().activeSelf());
    menu.TabButtonPressed(RuleTab::Gear);
    EXPECT_NEAR(menu.GetScrollArea()->verticalPosition(), 0.25, 0.01);
    EXPECT_TRUE(menu.GetNuggetsGenerator()->gameObject().activeSelf());
    menu.ToggleContent();

    EventListeners::instance()->RegisterBackButtonListener([&] { ++backPresses; });
    menu.ToggleContent();
    menu.ToggleContent();
    EventListeners::instance()->PopMenu();
    EXPECT_EQ(backPresses, 1);
}

}  // namespace
