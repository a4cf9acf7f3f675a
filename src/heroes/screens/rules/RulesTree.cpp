/*
 * Lays out a tab's rule tree row by row and reports whether some card shows its upgrade arrow.
 * Build fetches each row, draws the connectors from the row before it, and fills the cards.
 * Connect gathers states and links in one pass over the lower row; the links wait in a list
 * because SetCards clears the grid and must run before the first AddLink.
 */
#include "heroes/screens/rules/RulesTree.h"

#include "heroes/rules/RulesManager.h"
#include "heroes/screens/rules/RulesArrows.h"
#include "heroes/screens/rules/RulesCard.h"

REGISTER_COMPONENT(RulesTree)

namespace {

// The mission that opens a rule is named on it, but not again on those that follow from it.
bool IsMissionGateKeeping(const std::string& ruleId, const RuleNode& node) {
    const RulesManager& rules = *RulesManager::instance();
    const Rule* rule = rules.FindRule(ruleId);
    if (!rule || !rules.IsRuleBlockedByMission(*rule)) return false;
    // A rule waiting for mission 7 under a parent that also has mission 7 gives false; if its
    // parents all have other missions, or it has none, it gives true.
    return std::ranges::none_of(node.RuleParentList, [&](const std::string& parentId) {
        const Rule* parent = rules.FindRule(parentId);
        return parent && parent->unlockMissionId == rule->unlockMissionId;
    });
}

}  // namespace

bool RulesTree::Build(RuleTab tab) {
    bool canUpgrade = false;
    Row upper;
    for (int index = 0; index < ruleCardList.count() / kRuleCardsPerRow; ++index) {
        Row row = RulesManager::instance()->RuleTreeData().GetRulesByTypeAndLevel(EnumName(tab), index);
        if (index > 0) {
            RulesArrows& arrows = *arrowsList[index - 1];
            arrows.gameObject().SetActive(!row.empty());
            if (!row.empty()) Connect(arrows, upper, row);
        }
        // The compound assignment always calls FillRow, so later rows are filled even after one
        // has reported true.
        canUpgrade |= FillRow(index, row);
        upper = std::move(row);
    }
    return canUpgrade;
}

void RulesTree::Connect(RulesArrows& arrows, const Row& upper, const Row& lower) {
    // An upper card stays Disconnected, and so gets no stub, unless a card below names it as a
    // parent.
    CardStates top{CardState::Disconnected, CardState::Disconnected, CardState::Disconnected};
    CardStates bottom{CardState::Unlocked, CardState::Unlocked, CardState::Unlocked};
    List<std::pair<int, int>> links;
    for (const auto& [id, node] : lower) {
        for (const std::string& parentId : node.RuleParentList) {
            const RuleNode* parentNode = upper.Find(parentId);
            if (!parentNode) {
                Errors::Report(id, fmt::format("its parent {} is not in the row above", parentId));
                continue;
            }
            links.push_back({parentNode->RuleNo, node.RuleNo});
            const Rule* parent = RulesManager::instance()->FindRule(parentId);
            if (!parent) continue;
            top.at(parentNode->RuleNo) = parent->currentLevel < 1 ? CardState::Locked : CardState::Unlocked;
            // One parent below level 1 is enough to lock the child's stub: with parents at levels
            // 2 and 0, top holds Unlocked and Locked, and bottom holds Locked.
            if (parent->currentLevel < 1) bottom.at(node.RuleNo) = CardState::Locked;
        }
    }
    arrows.SetCards(static_cast<int>(upper.size()), static_cast<int>(lower.size()), top, bottom);
    for (const auto& [from, to] : links) arrows.AddLink(from, to);
    arrows.Refresh();
}

bool RulesTree::FillRow(int rowIndex, const Row& row) {
    const List<std::string> ids = row.Keys();
    bool canUpgrade = false;
    for (int place = 0; place < kRuleCardsPerRow; ++place) {
        RulesCard& card = *ruleCardList[rowIndex * kRuleCardsPerRow + place];
        const bool used = place < ids.count();
        card.gameObject().parent()->SetActive(used);
        if (used) canUpgrade |= card.RefreshRuleCard(ids[place], IsMissionGateKeeping(ids[place], row.At(ids[place])));
    }
    return canUpgrade;
}
