#pragma once

#include "heroes/screens/rules/RuleTab.h"
#include "heroes/screens/rules/RulesSkin.h"

class Label;

enum class TabState { Active, Inactive };

// One tab of the rules screen. It carries a mark while one of its rules can be raised.
class RulesTabButton : public Component {
public:
    void SetButtonDetails(RuleTab tab);
    TabState tabState() const { return tabState_; }
    void SetTabState(TabState state);
    // Ignores the news of other tabs.
    void ShowNotification(RuleTab tab, bool shown);

    FIELDS(skins, label, upgradeIndicator, inactiveOverlay)

private:
    void OnEnable() override;
    void OnDisable() override;

    List<RulesSkin> skins;
    Ref<Label> label;
    Ref<GameObject> upgradeIndicator;
    Ref<GameObject> inactiveOverlay;
    RuleTab ruleTabType = RuleTab::Gear;
    TabState tabState_ = TabState::Inactive;
};
