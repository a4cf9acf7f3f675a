#pragma once

#include "engine/ui/Image.h"

class Label;
class ProgressBar;
class Rule;

// The card of one rule, in the tree or in the rule's popup.
class RulesCard : public Component {
public:
    // Returns whether it shows its upgrade arrow. A blocked card names its mission only when that keeps the gate.
    bool RefreshRuleCard(std::string id, bool isMissionGateKeeping);
    bool RefreshRuleCard() { return RefreshRuleCard(ruleId_, false); }
    void RuleCardPressed();
    const std::string& ruleId() const { return ruleId_; }

    FIELDS(picture, frame, barBackground, shortText, levelText, missionText, progressBar, lock, upgradeArrow,
           levelColor, upgradeColor, regularFrame, silverFrame, goldFrame, maximizedFrame, disableUpgradeArrow)

private:
    const Sprite* FrameOf(const Rule& rule) const;
    void ShowBlocked(bool blocked);
    void ShowProgress(const Rule& rule);

    Ref<Image> picture, frame, barBackground;
    Ref<Label> shortText, levelText, missionText;
    Ref<ProgressBar> progressBar;
    Ref<GameObject> lock, upgradeArrow;
    Color levelColor, upgradeColor;
    const Sprite* regularFrame = nullptr;
    const Sprite* silverFrame = nullptr;
    const Sprite* goldFrame = nullptr;
    const Sprite* maximizedFrame = nullptr;
    bool disableUpgradeArrow = false;
    std::string ruleId_;
};
