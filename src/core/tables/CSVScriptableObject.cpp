/*
 * Collects the functions that tables queue when they are substituted, and calls them at the next
 * engine reset.
 */
#include "core/tables/CSVScriptableObject.h"

#include "engine/scene/Engine.h"

namespace {

List<void (*)()> substitutedTables;

void ForgetSubstitutedTables() {
    // Emptied before the calls, so that whatever they queue waits for the following reset.
    for (const auto forget : std::exchange(substitutedTables, {})) forget();
}

}  // namespace

ON_ENGINE_RESET(ForgetSubstitutedTables)

void AtNextEngineReset(void (*forget)()) {
    substitutedTables.push_back(forget);
}
