#pragma once

#include <cstdint>
#include <memory>

#include "core/singletons/LoomSingleton.h"
#include "heroes/rules/Rule.h"
#include "heroes/rules/RuleTreeData.h"

struct RulesData;

// Keeps every rule card, and knows what each costs and whether it can be started.
class RulesManager : public LoomSingleton<RulesManager> {
public:
    // Before the discount; the largest number at the highest level.
    int64_t GetBaseUpgradeCost(const Rule& rule) const;
    // Whether the wallet holds what is missing for the next level, blocked or not.
    bool CanUpgradeRule(const Rule& rule) const;
    bool CanUpgradeRules() const;
    bool AnyNuggetSpent() const;
    bool IsRuleBlocked(const Rule& rule) const;
    bool IsRuleBlockedByTree(const Rule& rule) const;
    bool IsRuleBlockedByMission(const Rule& rule) const;
    // These give null when there is none.
    Rule* FindRule(std::string_view id) const;
    Rule* GetRuleByNumber(int ruleNr) const;
    void RecalculateRulesStatus() const;
    int PurchasedRuleSlots() const;
    const ::RuleTreeData& RuleTreeData() const { return ruleTreeData; }

    // By id, in ascending order of their numbers.
    OrderedMap<std::string, std::shared_ptr<Rule>> rules;

private:
    void OnCreate() override;
    void LoadRules();

    ::RuleTreeData ruleTreeData;
};
