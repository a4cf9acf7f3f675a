/*
 * Fills one rule's card from the rules manager and reports whether the upgrade arrow is lit.
 * RefreshRuleCard stores the id, sets the frame and picture, then takes one of two paths: a
 * blocked rule gets the grey look and perhaps a mission text, an open one its level and progress.
 * The stored id is what a later refresh without arguments and the press handler use.
 */
#include "heroes/screens/rules/RulesCard.h"

#include "core/locale/Locale.h"
#include "engine/text/Label.h"
#include "heroes/rules/RulesManager.h"
#include "heroes/screens/rules/BigPopup_Rules.h"
#include "heroes/screens/rules/RuleTexts.h"
#include "ui/popups/PopupReferences.h"
#include "ui/sprites/SpriteManager.h"
#include "ui/widgets/bars/ProgressBar.h"

REGISTER_COMPONENT(RulesCard)
REGISTER_ACTIONS(RulesCard, RuleCardPressed)

namespace {
constexpr Color kBlockedTint = Color::FromRgb(0xa8a8a8);
}  // namespace

bool RulesCard::RefreshRuleCard(std::string id, bool isMissionGateKeeping) {
    ruleId_ = std::move(id);
    const RulesManager& rules = *RulesManager::instance();
    const Rule* rule = rules.FindRule(ruleId_);
    if (!rule) {
        shortText->SetText("Cannot find rule: " + ruleId_);
        upgradeArrow->SetActive(false);
        return false;
    }
    frame->SetSprite(FrameOf(*rule));
    picture->SetSprite(SpriteManager::instance()->GetRuleSprite(ruleId_));
    shortText->SetText(Locale::GetString(rule->shortDescriptionId));

    const bool blocked = rules.IsRuleBlocked(*rule);
    // Has to precede ShowProgress: it switches the progress bar back on, which ShowProgress then
    // hides for a rule at its top level.
    ShowBlocked(blocked);
    // The background stays for the progress or for the mission text, and goes when a blocked card
    // names no mission.
    barBackground->gameObject().SetActive(!blocked || isMissionGateKeeping);
    missionText->gameObject().SetActive(blocked && isMissionGateKeeping);
    if (blocked)
        missionText->SetText(Locale::GetString("String_finish_mission_break", RuleTexts::UnlockMissionTitle(*rule)));
    else
        ShowProgress(*rule);

    const bool canUpgrade = !blocked && !disableUpgradeArrow && rules.CanUpgradeRule(*rule);
    upgradeArrow->SetActive(canUpgrade);
    return canUpgrade;
}

void RulesCard::RuleCardPressed() {
    PopupReferences::instance()->ShowRulesPopup()->RefreshPopup(ruleId_);
}

const Sprite* RulesCard::FrameOf(const Rule& rule) const {
    // Currency is tested before level, so a silver or gold nugget rule keeps its own frame at the
    // top level.
    if (rule.ruleCurrency == RuleCurrency::SilverNugget) return silverFrame;
    if (rule.ruleCurrency == RuleCurrency::GoldNugget) return goldFrame;
    return rule.IsMaxLevel() ? maximizedFrame : regularFrame;
}

void RulesCard::ShowBlocked(bool blocked) {
    for (const Ref<Image>& image : {picture, frame, barBackground}) image->SetGreyscale(blocked);
    for (const Ref<Image>& image : {picture, frame}) image->SetColor(blocked ? kBlockedTint : Colors::kWhite);
    lock->SetActive(blocked);
    levelText->gameObject().SetActive(!blocked);
    progressBar->gameObject().SetActive(!blocked);
}

void RulesCard::ShowProgress(const Rule& rule) {
    // An open rule still at level 0 reads as unlocked instead of showing a level.
    levelText->SetText(rule.currentLevel > 0
                           ? RuleTexts::Colored(RuleTexts::Level(rule), levelColor)
                           : RuleTexts::Colored(Locale::GetString("String_unlocked_no_exclamation"), upgradeColor));
    if (rule.IsMaxLevel()) return progressBar->gameObject().SetActive(false);
    progressBar->SetValueMax(rule.GetTotalUpgradeCost());
    progressBar->SetValueCurrent(rule.currentNugets);
}
