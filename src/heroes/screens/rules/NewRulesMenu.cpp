#include "heroes/screens/rules/NewRulesMenu.h"

#include "engine/ui/widgets/ScrollView.h"
#include "guilds/GuildsRaidsManager.h"
#include "heroes/screens/rules/NuggetsGenerator.h"
#include "heroes/screens/rules/RulesTabButton.h"
#include "heroes/screens/rules/RulesTree.h"
#include "home/BottomContentMenu.h"
#include "missions/map/MapManager.h"
#include "tutorial/hints/TutorialStateMachine.h"

REGISTER_COMPONENT(NewRulesMenu)
REGISTER_ACTIONS(NewRulesMenu, ToggleContent, TabButtonPressed)

namespace {

constexpr RuleTab kRuleTabs[] = {RuleTab::Gear, RuleTab::Hero, RuleTab::Progress, RuleTab::Raid};

int TabIndex(RuleTab tab) {
    return static_cast<int>(tab);
}

}  // namespace

void NewRulesMenu::OnCreate() {
    if (exists() && instance() != this) return Destroy(gameObject());
    LoomSingleton::OnCreate();
    GlobalCallbacks::OnRulesPopupClosed.Register(this, &NewRulesMenu::RefreshAllRuleTrees);
}

void NewRulesMenu::ShowContent() {
    MapManager::instance()->DisableControls(false);
    GenericInterfaceController::ShowContent();
    content->SetActive(true);
    nuggetsGeneratorRef->SetValues();
    for (const RuleTab tab : kRuleTabs) ruleTabButtons[TabIndex(tab)]->SetButtonDetails(tab);
    const bool hasGuilds = !GuildsRaidsManager::instance()->BlockGuildsAndRaids();
    ruleTabButtons[TabIndex(RuleTab::Raid)]->gameObject().SetActive(hasGuilds);
    ShowTab(RuleTab::Gear);
    TutorialStateMachine::Instance().CheckCondition(TutorialCondition::GuildRul_StartTutorialCondition);
}

void NewRulesMenu::HideContent() {
    HideContentTemporary();
    MapManager::instance()->EnableControls();
    BottomContentMenu::instance()->CloseMenu(MainMenuButton::Rules);
}

void NewRulesMenu::HideContentTemporary() {
    if (!IsContentActive()) return;
    RememberScrollPosition();
    GenericInterfaceController::HideContent();
    content->SetActive(false);
}

void NewRulesMenu::TabButtonPressed(RuleTab tab) {
    if (tab == currentRuleTab) return DisplayTabGraphics(tab);
    RememberScrollPosition();
    ShowTab(tab);
}

void NewRulesMenu::ShowTab(RuleTab tab) {
    currentRuleTab = tab;
    for (const RuleTab each : kRuleTabs)
        ruleTabButtons[TabIndex(each)]->SetTabState(each == tab ? TabState::Active : TabState::Inactive);
    RefreshAllRuleTrees();
    scrollArea->StopMovement();
    scrollArea->SetVerticalPosition(scrollPositions.at(TabIndex(tab)));
}

void NewRulesMenu::RememberScrollPosition() {
    scrollPositions.at(TabIndex(currentRuleTab)) = Math::Clamp01(scrollArea->verticalPosition());
}

void NewRulesMenu::RefreshAllRuleTrees() {
    for (const RuleTab tab : kRuleTabs) {
        if (tab != currentRuleTab) RefreshRuleTree(tab, false);
    }
    RefreshRuleTree(currentRuleTab, true);
}

void NewRulesMenu::RefreshRuleTree(RuleTab tab, bool updateTabGraphics) {
    if (updateTabGraphics) DisplayTabGraphics(tab);
    GlobalCallbacks::OnRuleTabUpdate.NotifyAction(tab, rulesTree->Build(tab));
}

void NewRulesMenu::DisplayTabGraphics(RuleTab tab) {
    const bool forGuild = tab == RuleTab::Raid;
    for (const RulesSkin& skin : skins) skin.Apply(forGuild);
    nuggetsGeneratorRef->gameObject().SetActive(!forGuild);
    guildNuggetsGeneratorRef->gameObject().SetActive(forGuild);
}

GameObject& NewRulesMenu::TabButton(RuleTab tab) const {
    return ruleTabButtons[TabIndex(tab)]->gameObject();
}

Vec3 NewRulesMenu::GetTabButtonPosition(RuleTab ruleTab) const {
    const int index = TabIndex(ruleTab);
    return index < ruleTabButtons.count() ? ruleTabButtons[index]->transform().position() : Vec3(0);
}
