#pragma once

#include <string>
#include <string_view>

#include "engine/base/OrderedMap.h"

struct RulesTreeData;

// Where a rule's card stands on the rules screen, and what it waits for.
struct RuleNode {
    std::string RuleType;              // The tab: "Gear", "Hero", "Progress" or "Raid".
    int RuleLevel = 0;                 // The row, from 0.
    int RuleNo = 0;                    // The place in the row, from 0.
    List<std::string> RuleParentList;  // Rules of the row above.
    int UnlockLevel = 0;               // The level that every parent must have reached.
};

// The trees of all four tabs, by rule id.
class RuleTreeData {
public:
    // Reports and leaves out a repeated id.
    void LoadRuleTree(const RulesTreeData& data);

    const OrderedMap<std::string, RuleNode>& RuleNodesDict() const { return _ruleNodesDict; }
    OrderedMap<std::string, RuleNode> GetRulesByTypeAndLevel(std::string_view ruleType, int ruleLevel) const;
    // Null when the rule has no node.
    const List<std::string>* GetParentsList(std::string_view ruleId) const;

private:
    OrderedMap<std::string, RuleNode> _ruleNodesDict;
};
