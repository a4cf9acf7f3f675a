/*
 * Builds the rules from their table, connects them to the skills they feed, and answers what an
 * upgrade costs and what holds it back. OnCreate loads the rules first, then the tree, then
 * refreshes the status. Tree nodes name their rules by id, so each question about parents goes
 * from the tree back to the rules map. Being blocked and being affordable are separate tests,
 * which CanUpgradeRules joins.
 */
#include "heroes/rules/RulesManager.h"

#include <limits>

#include "core/tables/Tables.h"
#include "heroes/stats/SkillsManager.h"
#include "heroes/wallet/InventoryManager.h"
#include "missions/model/Mission.h"
#include "missions/model/MissionManager.h"
#include "state/startup/GameLoadingManager.h"
#include "telemetry/analytics/AnalyticsManager.h"

REGISTER_COMPONENT(RulesManager)

namespace {

// An empty mechanic, or one for which there is no skill, is passed over.
void FeedMechanic(Rule& rule, const std::string& mechanic) {
    if (mechanic.empty()) return;
    if (Skill* skill = SkillsManager::instance()->GetSkill(AbilityId::FromString(mechanic))) skill->AddRule(rule);
}

const List<int64_t>& CostsIn(RuleCurrency currency) {
    const RulesManagerData& costs = GameLoadingManager::instance()->rlManagerData;
    if (currency == RuleCurrency::SilverNugget) return costs.ruleSilverUpgradeCosts;
    return currency == RuleCurrency::GoldNugget ? costs.ruleGoldUpgradeCosts : costs.ruleUpgradeCosts;
}

}  // namespace

void RulesManager::OnCreate() {
    // A second instance must leave before LoadRules, or it would feed the skills another set of
    // rules.
    if (exists() && instance() != this) return Destroy(gameObject());
    LoomSingleton::OnCreate();
    LoadRules();
    ruleTreeData.LoadRuleTree(RulesTreeData::Get());
    RecalculateRulesStatus();
}

void RulesManager::LoadRules() {
    List<std::shared_ptr<Rule>> built;
    for (const RulesEntry& row : RulesData::Get().list) {
        if (row.Import && !row.Rule_ID.empty()) built.push_back(std::make_shared<Rule>(row));
    }
    // Two orders are needed: this sorted copy fills the map, while the built list keeps the
    // table's order for the skills.
    List<std::shared_ptr<Rule>> byNumber = built;
    byNumber.Sort([](const auto& a, const auto& b) { return a->no < b->no; });
    for (const auto& rule : byNumber) rules[rule->id] = rule;

    // In the table's order, which decides how adding and multiplying rules combine.
    for (const auto& rule : built) {
        // When two rows share an id, the one added later to the map takes the place of the other.
        // The replaced rule must not feed a skill, since no lookup by id could reach it to upgrade
        // it. A rule without a first ability does not feed its second one either.
        if (rules.At(rule->id) != rule || rule->abilityId.empty()) continue;
        FeedMechanic(*rule, rule->abilityId);
        FeedMechanic(*rule, rule->secondaryAbilityId);
    }
}

int64_t RulesManager::GetBaseUpgradeCost(const Rule& rule) const {
    // The test for the highest level comes before the lookup, so a cost list needs entries only
    // for levels 0 to maxLevel - 1.
    return rule.IsMaxLevel() ? std::numeric_limits<int64_t>::max() : CostsIn(rule.ruleCurrency)[rule.currentLevel];
}

bool RulesManager::CanUpgradeRule(const Rule& rule) const {
    return !rule.IsMaxLevel() &&
           InventoryManager::instance()->CanPayCurrency(rule.currencyId(), rule.GetActualUpgradeCost());
}

// Both numbers matter, because gaining a level sets the nuggets back to 0.
bool RulesManager::AnyNuggetSpent() const {
    return std::ranges::any_of(
        rules, [](const auto& rule) { return rule.second->currentLevel > 0 || rule.second->currentNugets > 0; });
}

bool RulesManager::CanUpgradeRules() const {
    return std::ranges::any_of(
        rules, [this](const auto& entry) { return !IsRuleBlocked(*entry.second) && CanUpgradeRule(*entry.second); });
}

// Once a rule has its first level, neither the tree nor the mission can block it again.
bool RulesManager::IsRuleBlocked(const Rule& rule) const {
    return rule.currentLevel <= 0 && (IsRuleBlockedByTree(rule) || IsRuleBlockedByMission(rule));
}

// One parent below UnlockLevel is enough to block: with an UnlockLevel of 5, parents at levels 5
// and 4 still do. A rule without a node or parents is free, and parent ids without a rule are
// ignored.
bool RulesManager::IsRuleBlockedByTree(const Rule& rule) const {
    const RuleNode* node = ruleTreeData.RuleNodesDict().Find(rule.id);
    return node && std::ranges::any_of(node->RuleParentList, [&](const std::string& parentId) {
               const auto* parent = rules.Find(parentId);
               return parent && (*parent)->currentLevel < node->UnlockLevel;
           });
}

// A mission that cannot be found blocks the rule just like an unfinished one.
bool RulesManager::IsRuleBlockedByMission(const Rule& rule) const {
    const auto mission = MissionManager::instance()->missions.ValueOr(rule.unlockMissionId);
    return !mission || !mission->finished();
}

// The map keeps ownership, so callers must not delete the result.
Rule* RulesManager::FindRule(std::string_view id) const {
    const auto* rule = rules.Find(id);
    return rule ? rule->get() : nullptr;
}

Rule* RulesManager::GetRuleByNumber(int ruleNr) const {
    for (const auto& [id, rule] : rules) {
        if (rule->no == ruleNr) return rule.get();
    }
    return nullptr;
}

// Does nothing until there are missions, so OnCreate and level-ups may call it at any stage of
// startup.
void RulesManager::RecalculateRulesStatus() const {
    if (MissionManager::exists() && !MissionManager::instance()->missions.empty())
        AnalyticsManager::instance()->UpdateRulesStatus();
}

int RulesManager::PurchasedRuleSlots() const {
    return GameLoadingManager::instance()->purchasedRuleSlots;
}
