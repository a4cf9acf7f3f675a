#pragma once

#include <array>

#include "heroes/screens/rules/RuleTab.h"
#include "heroes/screens/rules/RulesSkin.h"
#include "ui/menus/GenericInterfaceController.h"

class GuildNuggetsGenerator;
class NuggetsGenerator;
class RulesTabButton;
class RulesTree;
class ScrollView;

// The screen behind the tab bar's Rules button: four trees of rule cards, one to a tab, above the nugget panel.
class NewRulesMenu : public GenericInterfaceController<NewRulesMenu> {
public:
    void ToggleContent() { IsContentActive() ? HideContent() : ShowContent(); }
    void ShowContent() override;
    void HideContent() override;
    // For when another tab of the bar takes over: leaves the map's controls and the bar as they are.
    void HideContentTemporary();
    void OnBackPressed() { HideContent(); }
    void PerformBackButtonActions() override { OnBackPressed(); }
    bool IsContentActive() const override { return content->activeSelf(); }

    void TabButtonPressed(RuleTab tab);
    // Builds the tree once a tab, the open one last: only a built tree knows whether its tab has something to raise.
    void RefreshAllRuleTrees();
    void RefreshRuleTree(RuleTab tab, bool updateTabGraphics);
    void DisplayTabGraphics(RuleTab tab);

    // In the world; zero for a tab without a button.
    Vec3 GetTabButtonPosition(RuleTab ruleTab) const;
    GameObject& TabButton(RuleTab tab) const;
    RuleTab shownTab() const { return currentRuleTab; }
    Ref<NuggetsGenerator> GetNuggetsGenerator() const { return nuggetsGeneratorRef; }
    Ref<ScrollView> GetScrollArea() const { return scrollArea; }
    Ref<RulesTree> GetRulesTree() const { return rulesTree; }

    FIELDS(content, skins, nuggetsGeneratorRef, guildNuggetsGeneratorRef, ruleTabButtons, rulesTree, scrollArea)

private:
    void OnCreate() override;

    void ShowTab(RuleTab tab);
    void RememberScrollPosition();

    Ref<GameObject> content;
    List<RulesSkin> skins;
    Ref<NuggetsGenerator> nuggetsGeneratorRef;
    Ref<GuildNuggetsGenerator> guildNuggetsGeneratorRef;
    // In the order of RuleTab.
    List<Ref<RulesTabButton>> ruleTabButtons;
    Ref<RulesTree> rulesTree;
    Ref<ScrollView> scrollArea;
    RuleTab currentRuleTab = RuleTab::Gear;
    // 1 is the top.
    std::array<float, static_cast<size_t>(RuleTab::TabCount)> scrollPositions{1, 1, 1, 1};
};
