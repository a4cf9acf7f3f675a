#pragma once

#include "engine/tween/Tween.h"
#include "engine/ui/Image.h"
#include "ui/popups/BasePopup.h"

class AddNuggetsButton;
class CurrencyHolder;
class InstantLevelButton;
class Label;
class ProgressBar;
class Rule;
class RulesCard;

// The popup of one rule: what it does, and either what it waits for or the ways to raise it.
class BigPopup_Rules : public BasePopup {
public:
    void RefreshPopup(std::string id);
    void RefreshPopup() { RefreshPopup(ruleId); }
    // Pays `currencyCost` and puts `nuggetsCost` nuggets into the rule, or tells the player that they cannot.
    void PerformPurchase(Rule& rule, const std::string& currencyId, int currencyCost, int nuggetsCost);
    void AddRuleNuggets(Rule& rule, const std::string& currencyId, int currencyCost, int nuggetsCost);
    void RedirectToDeals();

    void AddOne();
    void AddMany();
    void CompleteLevel();

    DERIVED_FIELDS(BasePopup, headerText, card, shortText, progressText, longText, lockedGroup, unlockedGroup,
                   unlockRulesText, finishMissionText, lockedTextColor, unlockedTextColor, maxLevelLabel, nextLevelText,
                   progressBar, levelUpFill, barText, addNuggetsGroup, nuggetImage, nuggetBalance, leftAddButton,
                   rightAddButton, instantLevelButtonRef)

    Ref<AddNuggetsButton> leftAddButton, rightAddButton;
    Ref<InstantLevelButton> instantLevelButtonRef;

protected:
    void PerformClose() override;
    void CleanUp() override;

private:
    void ShowLockedFooter(const Rule& rule);
    void ShowUnlockedFooter(const Rule& rule);
    std::string RequirementLine(std::string_view text, bool met) const;
    void AddOwnNuggets(int nuggets);
    void PlayLevelUp();

    Ref<Label> headerText, shortText, progressText, longText, unlockRulesText, finishMissionText, nextLevelText,
        barText;
    Ref<RulesCard> card;
    Ref<GameObject> lockedGroup, unlockedGroup, maxLevelLabel;
    // Holds everything that a rule at its highest level has no use for.
    Ref<GameObject> addNuggetsGroup;
    Color lockedTextColor, unlockedTextColor;
    Ref<ProgressBar> progressBar;
    // Lies over the bar's own fill, which by then is on its way to the next level's value.
    Ref<Image> levelUpFill;
    Ref<Image> nuggetImage;
    Ref<CurrencyHolder> nuggetBalance;
    std::string ruleId;
    Tween punch, barFill;
};
