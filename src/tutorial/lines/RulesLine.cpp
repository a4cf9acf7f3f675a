// RulesTutorial: the first nuggets go into the first rule, once Burlington has opened it.

#include "engine/ui/widgets/Button.h"
#include "heroes/rules/RulesManager.h"
#include "heroes/screens/rules/BigPopup_Rules.h"
#include "heroes/screens/rules/NewRulesMenu.h"
#include "heroes/screens/rules/NuggetButtons.h"
#include "heroes/screens/rules/RulesCard.h"
#include "heroes/screens/rules/RulesTree.h"
#include "heroes/wallet/InventoryManager.h"
#include "home/BottomContentMenu.h"
#include "missions/map/MapManager.h"
#include "missions/model/MissionManager.h"
#include "state/tuning/GameVars.h"
#include "tutorial/FTUEManager.h"
#include "tutorial/MapIsClear.h"
#include "tutorial/goals/GoalManager.h"
#include "tutorial/hints/TutorialStateMachine.h"
#include "ui/popups/PopupReferences.h"

namespace {

bool GiftIsComing() {
    constexpr TutorialName kGift = TutorialName::Rules_for_New_Users_Tutorial;
    return TutorialStateMachine::Instance().StateOf(kGift) == TutorialState::RulesNew_Waiting &&
           GameVars::IsTutorialEnabled(kGift);
}

bool AwaitsNuggets() {
    return GiftIsComing() || InventoryManager::generalInventory().Item(ItemIds::kNugget) <= 0;
}

FtueCue AddNuggetsCue(const BigPopup_Rules& popup) {
    GameObject& many = popup.rightAddButton->gameObject();
    return FtueCue::Suggest(many.activeInHierarchy() ? many : popup.leftAddButton->gameObject(),
                            "String_ftue_rules_add")
        .At(StorytellerAnchor::Lower);
}

// The first tab has the rule to begin with. The others may have none yet, or only those for the raids' nuggets.
FtueCue OpenRuleCue() {
    const NewRulesMenu& menu = *NewRulesMenu::instance();
    if (menu.shownTab() != RuleTab::Gear) return FtueCue::Insist(menu.TabButton(RuleTab::Gear));
    const RulesManager& rules = *RulesManager::instance();
    for (const Ref<RulesCard>& card : menu.GetRulesTree()->ruleCardList) {
        const Rule* rule = card->gameObject().activeInHierarchy() ? rules.FindRule(card->ruleId()) : nullptr;
        if (rule && !rules.IsRuleBlocked(*rule)) return FtueCue::Insist(card->gameObject(), "String_ftue_rules_card");
    }
    return {};
}

}  // namespace

bool FTUEManager::RulesAreDue() const {
    return StepOf(FtueType::RulesTutorial) == FTUE_Step::brainstormNewRule &&
           MapManager::instance()->IsContentActive() &&
           MissionManager::instance()->IsMissionFinished(MissionId::Burlington) &&
           !GoalManager::instance()->HasCompletedGoal();
}

// Whoever spends other nuggets before the gift comes is still owed it.
void FTUEManager::AdvanceRules() {
    if (RulesAreDue() && !GiftIsComing() && RulesManager::instance()->AnyNuggetSpent())
        MoveTo(FtueType::RulesTutorial, FTUE_Step::endRulesTutorial, "rule_upgraded");
    PopupReferences::instance()->SetBlockPopups(RulesAreDue() && NewRulesMenu::instance()->IsContentActive());
}

FtueCue FTUEManager::RulesCue() const {
    if (!RulesAreDue() || AwaitsNuggets()) return {};
    if (const FtueCue gift = RewardsPopupCue()) return gift;
    if (const auto popup = PopupReferences::instance()->GetComponentInChildren<BigPopup_Rules>())
        return AddNuggetsCue(*popup);
    if (NewRulesMenu::instance()->IsContentActive()) return OpenRuleCue();
    if (!MapIsClear()) return {};
    return FtueCue::Insist(BottomContentMenu::instance()->ButtonOf(MainMenuButton::Rules)->gameObject(),
                           "String_ftue_rules_open");
}
