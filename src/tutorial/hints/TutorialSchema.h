#pragma once

#include <cstdint>

#include "core/enums/TutorialEnums.h"
#include "engine/base/OrderedMap.h"

struct TutorialSchemaEntry;

struct TutorialStep {
    // Counts the step as run, and gives the state that it leads to: its defaulting state once the counter runs out.
    TutorialState Take();

    const TutorialSchemaEntry* row = nullptr;
    int defaultCounter = 0;
};

// The steps of all data-driven tutorials, by the state and the condition that they answer.
class TutorialSchema {
public:
    static uint32_t IndexOf(TutorialState state, TutorialCondition condition);

    // From the table. A saved counter takes the place of the table's.
    void Build(const OrderedMap<uint32_t, int>& savedCounters);

    OrderedMap<uint32_t, TutorialStep> tutorialSteps;
};
