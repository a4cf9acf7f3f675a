/*
 * Indexes the rows of the rule tree table by rule id and answers questions about place and
 * parents. LoadRuleTree starts from an empty index, so loading again replaces the old tree and
 * ends the life of pointers from GetParentsList.
 */
#include "heroes/rules/RuleTreeData.h"

#include "core/tables/Tables.h"
#include "engine/base/Strings.h"

void RuleTreeData::LoadRuleTree(const RulesTreeData& data) {
    _ruleNodesDict.clear();
    for (const RuleTreeEntry& row : data.list) {
        if (row.RuleId.empty()) continue;
        RuleNode node{row.RuleType,
                      row.RuleLevel,
                      row.RuleNo,
                      {row.RuleParent_1, row.RuleParent_2, row.RuleParent_3},
                      row.UnlockLevel};
        // The table has three parent columns whether used or not. Blank ones go, so "A", "" and "
        // " leave a list with only "A".
        node.RuleParentList.RemoveIf([](const std::string& parent) { return Strings::Trim(parent).empty(); });
        if (!_ruleNodesDict.Add(row.RuleId, std::move(node)))
            Errors::Report(row.RuleId, "the rule tree lists this rule twice");
    }
}

// Returns copies of the nodes, and an empty map when nothing matches.
OrderedMap<std::string, RuleNode> RuleTreeData::GetRulesByTypeAndLevel(std::string_view ruleType, int ruleLevel) const {
    OrderedMap<std::string, RuleNode> row;
    for (const auto& [id, node] : _ruleNodesDict) {
        if (node.RuleType == ruleType && node.RuleLevel == ruleLevel) row.Add(id, node);
    }
    return row;
}

const List<std::string>* RuleTreeData::GetParentsList(std::string_view ruleId) const {
    const RuleNode* node = _ruleNodesDict.Find(ruleId);
    return node ? &node->RuleParentList : nullptr;
}
