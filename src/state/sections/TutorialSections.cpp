/*
 * Saves goal statuses, tutorial states and step counters, and reads them back. Saving takes the
 * live values from GoalManager and TutorialStateMachine, while loading puts them into maps of
 * GameLoadingManager first and calls the managers afterwards. A block is read only when its key
 * exists, so a save without it leaves the matching map as it was.
 */
#include "engine/base/Strings.h"
#include "state/save/GameStateManager.h"
#include "state/sections/SaveSections.h"
#include "state/startup/GameLoadingManager.h"
#include "tutorial/goals/GoalManager.h"
#include "tutorial/hints/TutorialStateMachine.h"

namespace {

// By name, or as a number. What is neither has nothing left to announce.
EStatus ParseGoalStatus(std::string_view text) {
    // Text such as "2" that matches no name is parsed as a number and cast to the enum, while
    // "abc" ends as Obsolete.
    if (const auto status = TryParseEnum<EStatus>(text)) return *status;
    const auto number = Strings::TryParse<int>(text);
    return number ? static_cast<EStatus>(*number) : EStatus::Obsolete;
}

}  // namespace

namespace SaveSections {

void SaveGoals(GameStateManager& state) {
    Value goals = Value::Map({});
    for (const GoalModel& goal : GoalManager::instance()->goalList) goals.Set(goal.id, ToText(goal.status));
    state.SaveObject(std::move(goals), "Goals");
}

void LoadGoals(GameStateManager& state) {
    if (state.HasKey("Goals")) {
        for (const auto& [id, status] : state.LoadObject("Goals").entries())
            GameLoadingManager::instance()->goalsStatus[id.AsString()] = ParseGoalStatus(status.AsString());
    }
    // Runs after the statuses are in goalsStatus, and also when the save has no goals.
    GoalManager::instance()->LoadGoals();
}

void SaveTutorial(GameStateManager& state) {
    const TutorialStateMachine& machine = TutorialStateMachine::Instance();
    Value states = Value::Map({});
    // Both enums are stored as their numbers, so renumbering either one would change what existing
    // saves mean.
    for (const auto& [tutorial, reached] : machine.persistentTutorialStates)
        states.Set(static_cast<int>(tutorial), static_cast<int>(reached));
    state.SaveObject(std::move(states), "TutorialStates");

    Value counters = Value::Map({});
    for (const auto& [index, step] : machine.tutorialSchema.tutorialSteps)
        counters.Set(int64_t{index}, step.defaultCounter);
    state.SaveObject(std::move(counters), "SchemaCounters");
}

void LoadTutorial(GameStateManager& state) {
    GameLoadingManager& profile = *GameLoadingManager::instance();
    if (state.HasKey("TutorialStates")) {
        for (const auto& [tutorial, reached] : state.LoadObject("TutorialStates").entries())
            profile.tutorialStates[static_cast<TutorialName>(tutorial.AsInt())] =
                static_cast<TutorialState>(reached.AsInt());
    }
    if (state.HasKey("SchemaCounters")) {
        for (const auto& [index, counter] : state.LoadObject("SchemaCounters").entries())
            profile.schemaCounters[static_cast<uint32_t>(index.AsInt())] = counter.AsInt();
    }
    // Comes last so that both maps are filled by then.
    TutorialStateMachine::ReloadTutorialStates();
}

}  // namespace SaveSections
