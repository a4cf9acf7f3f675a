#include "heroes/screens/rules/BigPopup_Rules.h"

#include "core/events/GlobalCallbacks.h"
#include "core/locale/Locale.h"
#include "engine/text/Label.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/events/EventSystem.h"
#include "heroes/rules/RulesManager.h"
#include "heroes/screens/rules/NuggetButtons.h"
#include "heroes/screens/rules/RuleTexts.h"
#include "heroes/screens/rules/RulesCard.h"
#include "heroes/wallet/InventoryManager.h"
#include "missions/map/MapManager.h"
#include "shop/screens/MarketShopMenu.h"
#include "state/save/GameStateManager.h"
#include "telemetry/analytics/AnalyticsManager.h"
#include "ui/currency/CurrencyHolder.h"
#include "ui/popups/PopupReferences.h"
#include "ui/sound/SoundManager.h"
#include "ui/widgets/bars/ProgressBar.h"

REGISTER_COMPONENT(BigPopup_Rules)
REGISTER_ACTIONS(BigPopup_Rules, AddOne, AddMany, CompleteLevel, RedirectToDeals)

namespace {

constexpr int kSugarloafsPerNugget = 90;
constexpr float kLevelUpPunch = 0.3f;
constexpr float kLevelUpSeconds = 0.3f;
constexpr float kFullBarUntil = 1;
constexpr float kBarDrainSeconds = 0.2f;

std::string RuleValueText(const Rule& rule, int level) {
    return rule.GetValueForLevel(level, false).ToStringDecimal();
}

std::string RuleDescription(const Rule& rule) {
    const int level = std::max(rule.currentLevel, 1);
    const std::string text =
        Locale::GetString(rule.descriptionID, RuleValueText(rule, level), rule.GetSecondaryValueForLevel(level, false));
    if (rule.currentLevel <= 0 || rule.IsMaxLevel()) return text;
    return text + "\n" + Locale::GetString("String_next_level_2", RuleValueText(rule, level + 1));
}

}  // namespace

Ref<BigPopup_Rules> PopupReferences::ShowRulesPopup() {
    return Open<BigPopup_Rules>(rulesPopup);
}

void BigPopup_Rules::RefreshPopup(std::string id) {
    ruleId = std::move(id);
    card->RefreshRuleCard(ruleId, false);
    Rule* rule = RulesManager::instance()->FindRule(ruleId);
    if (!rule) return;
    rule->onRuleLevelUp = {this, &BigPopup_Rules::PlayLevelUp};

    nuggetImage->SetSprite(NuggetSprite(rule->ruleCurrency));
    headerText->SetText(Locale::GetString("String_rule_no", rule->no));
    shortText->SetText(Locale::GetString(rule->id));
    longText->SetText(RuleDescription(*rule));

    const bool blocked = RulesManager::instance()->IsRuleBlocked(*rule);
    progressText->SetText(blocked ? Locale::GetString("String_locked") : RuleTexts::Level(*rule));
    lockedGroup->SetActive(blocked);
    unlockedGroup->SetActive(!blocked);
    blocked ? ShowLockedFooter(*rule) : ShowUnlockedFooter(*rule);
}

std::string BigPopup_Rules::RequirementLine(std::string_view text, bool met) const {
    return "\n" + RuleTexts::Colored(fmt::format("<b>{}</b>", text), met ? unlockedTextColor : lockedTextColor);
}

void BigPopup_Rules::ShowLockedFooter(const Rule& rule) {
    const RulesManager& rules = *RulesManager::instance();
    std::string parents;
    if (const RuleNode* node = rules.RuleTreeData().RuleNodesDict().Find(rule.id)) {
        for (const std::string& parentId : node->RuleParentList) {
            const Rule* parent = rules.FindRule(parentId);
            if (!parent) continue;
            const std::string wanted = fmt::format("{} ({}:{})", Locale::GetString(parentId),
                                                   Locale::GetString("String_Level"), node->UnlockLevel);
            parents += RequirementLine(wanted, parent->currentLevel >= node->UnlockLevel);
        }
    }
    unlockRulesText->gameObject().SetActive(!parents.empty());
    unlockRulesText->SetText(Locale::GetString("String_unlock_previous_rules") + parents);
    finishMissionText->SetText(
        Locale::GetString("String_finish_mission") +
        RequirementLine(RuleTexts::UnlockMissionTitle(rule), !rules.IsRuleBlockedByMission(rule)));
}

void BigPopup_Rules::ShowUnlockedFooter(const Rule& rule) {
    maxLevelLabel->SetActive(rule.IsMaxLevel());
    addNuggetsGroup->SetActive(!rule.IsMaxLevel());
    if (rule.IsMaxLevel()) return;

    const int total = rule.GetTotalUpgradeCost();
    nextLevelText->SetText(Locale::GetString("String_next_level_2", fmt::format("{}/{}", rule.currentNugets, total)));
    progressBar->SetValueMax(total);
    progressBar->SetValueCurrent(rule.currentNugets);
    nuggetBalance->UpdateCurrency(rule.currencyId());

    const int remaining = rule.GetActualUpgradeCost();
    const int64_t owned = InventoryManager::generalInventory().Item(rule.currencyId());
    const int bulk = owned > 1 && owned < remaining ? static_cast<int>(owned) : remaining;
    leftAddButton->SetButtonValues(std::min(1, remaining), rule.ruleCurrency);
    rightAddButton->SetButtonValues(bulk, rule.ruleCurrency);
    instantLevelButtonRef->gameObject().SetActive(rule.ruleCurrency == RuleCurrency::Nugget);
    instantLevelButtonRef->SetButtonValues(Math::TruncateToInt(static_cast<double>(remaining) * kSugarloafsPerNugget));
}

void BigPopup_Rules::AddOne() {
    AddOwnNuggets(leftAddButton->nuggetsNo());
}

void BigPopup_Rules::AddMany() {
    AddOwnNuggets(rightAddButton->nuggetsNo());
}

void BigPopup_Rules::AddOwnNuggets(int nuggets) {
    Rule& rule = *RulesManager::instance()->rules.At(ruleId);
    PerformPurchase(rule, rule.currencyId(), nuggets, nuggets);
}

void BigPopup_Rules::CompleteLevel() {
    // The bar still shows the level that was just bought, and the next one costs more.
    if (barFill.playing()) return;
    const int price = instantLevelButtonRef->price();
    if (!InventoryManager::instance()->CanPayCurrency(ItemIds::kSugarloaf, price))
        return OfferSugarloafShop({this, &BigPopup_Rules::DisableObject});
    Rule& rule = *RulesManager::instance()->rules.At(ruleId);
    PerformPurchase(rule, ItemIds::kSugarloaf, price, rule.GetActualUpgradeCost());
}

void BigPopup_Rules::PerformPurchase(Rule& rule, const std::string& currencyId, int currencyCost, int nuggetsCost) {
    if (!InventoryManager::instance()->CanPayCurrency(currencyId, currencyCost)) {
        const std::string refusal = Locale::GetString("String_Not_Enough_Currency");
        PopupReferences::instance()->ShowInfoPopup(refusal, refusal);
        return;
    }
    barFill.Complete();
    AddRuleNuggets(rule, currencyId, currencyCost, nuggetsCost);
}

void BigPopup_Rules::AddRuleNuggets(Rule& rule, const std::string& currencyId, int currencyCost, int nuggetsCost) {
    InventoryManager& wallet = *InventoryManager::instance();
    if (!wallet.RemoveInventoryItem(currencyId, currencyCost)) return;
    const bool wasUnlocked = rule.isUnlocked;
    const int oldLevel = rule.currentLevel;
    if (!rule.AddNuggets(nuggetsCost)) return wallet.AddInventoryItem(currencyId, currencyCost);
    // Only nuggets that are added one by one may follow in quick taps, and only into the same level.
    if (nuggetsCost > 1 || rule.currentLevel > oldLevel) EventSystem::EndTaps();
    GameStateManager::Instance()->RequestSave();
    RefreshPopup();

    const List<CurrencyValue> spent{{currencyId, -currencyCost}};
    if (rule.isUnlocked && !wasUnlocked)
        AnalyticsManager::SendRuleObtainEvent(rule, spent);
    else if (rule.currentLevel > oldLevel)
        AnalyticsManager::SendRuleUpgradeEvent(rule, spent);
    else
        AnalyticsManager::SendRuleAddNuggetsEvent(rule, spent);
    AnalyticsManager::instance()->UpdateCurrencyAmount(currencyId);
}

void BigPopup_Rules::RedirectToDeals() {
    const auto openDeals = [this] {
        DisableObject();
        MapManager::instance()->ShowMap();
        MarketShopMenu::instance()->OpenOn(ClientShopTab::DealsShop);
    };
    PopupReferences::instance()->AskBefore(
        Locale::GetString("String_Not_Enough_Currency"),
        Locale::GetString("String_NotEnoughGoToDeals", Locale::GetString(ItemIds::kSugarloaf)), {this, openDeals});
}

void BigPopup_Rules::PlayLevelUp() {
    SoundManager::instance()->PlaySoundEffect("hero_skill_upgrade");
    card->transform().SetLocalScale(Vec3(1));
    barText->SetAlpha(0);
    if (punch) {
        punch.Restart();
        barFill.Restart();
        return;
    }
    punch = Tween::PunchScale(card->transform(), Vec3(kLevelUpPunch), kLevelUpSeconds).KeepAlive();
    barFill = Tween::Sequence(this)
                  .Insert(0, Tween::Fill(levelUpFill, 1, kLevelUpSeconds))
                  .Insert(kFullBarUntil, Tween::Fill(levelUpFill, 0, kBarDrainSeconds))
                  .Insert(kFullBarUntil, Tween::Fade(barText, 1, kBarDrainSeconds))
                  .KeepAlive();
}

void BigPopup_Rules::PerformClose() {
    GlobalCallbacks::OnRulesPopupClosed.NotifyAction();
    BasePopup::PerformClose();
}

void BigPopup_Rules::CleanUp() {
    punch.Kill();
    barFill.Kill();
}
