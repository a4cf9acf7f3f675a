#pragma once

#include "engine/scene/Component.h"
#include "heroes/rules/RuleTreeData.h"
#include "heroes/screens/rules/RuleTab.h"

class RulesArrows;
class RulesCard;

// The rows of cards of one tab, and the connectors between them.
class RulesTree : public Component {
public:
    // Returns whether any of the tab's rules can be raised.
    bool Build(RuleTab tab);

    FIELDS(ruleCardList, arrowsList)

    // Three to a row, row after row. Each is the only child of its container.
    List<Ref<RulesCard>> ruleCardList;
    // Entry r joins row r to the next.
    List<Ref<RulesArrows>> arrowsList;

private:
    using Row = OrderedMap<std::string, RuleNode>;

    static void Connect(RulesArrows& arrows, const Row& upper, const Row& lower);
    bool FillRow(int rowIndex, const Row& row);
};
