/*
 * Indexes the rows of the tutorial table by state and condition, and counts down how often a step
 * may run before it leads elsewhere.
 */
#include "tutorial/hints/TutorialSchema.h"

#include "core/tables/TutorialTables.h"

TutorialState TutorialStep::Take() {
    // Zero in the table means that the step never defaults.
    if (row->Defaulting_Counter == 0) return row->New_State;
    // From 3 the runs leave 2, 1 and 0, and the third gives the defaulting state. Further runs
    // stay at 0.
    defaultCounter = std::max(defaultCounter, 1) - 1;
    return defaultCounter > 0 ? row->New_State : row->Defaulting_State;
}

uint32_t TutorialSchema::IndexOf(TutorialState state, TutorialCondition condition) {
    return (static_cast<uint32_t>(state) << 4) | static_cast<uint32_t>(condition);
}

void TutorialSchema::Build(const OrderedMap<uint32_t, int>& savedCounters) {
    tutorialSteps.clear();
    for (const TutorialSchemaEntry& row : TutorialSchemaData::Get().list) {
        const uint32_t index = IndexOf(row.Current_State, row.Condition_Name);
        const int* saved = savedCounters.Find(index);
        tutorialSteps[index] = {&row, saved ? *saved : row.Defaulting_Counter};
    }
}
