/*
 * Moves each data-driven tutorial from state to state. An offered condition is matched with the
 * tutorials' current states, and the step found runs if its tutorial is switched on, the lock
 * allows it and the condition passes. A run updates state and lock, saves at milestones and
 * performs the action last. The states are loaded from the profile at first use and again after
 * they are marked stale.
 */
#include "tutorial/hints/TutorialStateMachine.h"

#include "core/tables/TutorialTables.h"
#include "devtools/CheatsMenu.h"
#include "state/save/GameStateManager.h"
#include "state/startup/GameLoadingManager.h"
#include "state/tuning/GameVars.h"
#include "tutorial/hints/TutorialHints.h"
#include "tutorial/hints/TutorialRegistry.h"

namespace {

bool tutorialStatesAreStale = true;

void ForgetTutorialStates() {
    tutorialStatesAreStale = true;
}

bool IsSwitchedOn(TutorialName tutorial) {
    if (tutorial == TutorialName::Early_Guidance_Offline_Tutorial && !GameVars::earlyGuidanceOfflineTutorial.Value())
        return false;
    return GameVars::IsTutorialEnabled(tutorial);
}

}  // namespace

ON_ENGINE_RESET(ForgetTutorialStates)

TutorialStateMachine& TutorialStateMachine::Instance() {
    static TutorialStateMachine machine;
    // The flag is cleared before loading, so a call to Instance() during the load would not start
    // another.
    if (std::exchange(tutorialStatesAreStale, false)) machine.Load();
    return machine;
}

void TutorialStateMachine::ReloadTutorialStates() {
    ForgetTutorialStates();
}

void TutorialStateMachine::Load() {
    *this = {};
    if (!GameLoadingManager::exists()) return;
    const GameLoadingManager& profile = *GameLoadingManager::instance();
    tutorialSchema.Build(profile.schemaCounters);
    for (const TutorialStateEntry& row : TutorialStateData::Get().list) {
        // Versions that lacked a tutorial saved it as None.
        const TutorialState saved = profile.tutorialStates.ValueOr(row.Tutorial_Name, TutorialState::None);
        persistentTutorialStates[row.Tutorial_Name] = saved == TutorialState::None ? row.Initial_State : saved;
    }
    // Play resumes from the last milestone, as steps after it change only the working states.
    states = persistentTutorialStates;
}

void TutorialStateMachine::CheckCondition(TutorialCondition condition, bool skipCheck) {
    if (!CheatsMenu::tutorialsActive || !TutorialHints::exists()) return;
    for (const auto& [tutorial, state] : states) {
        TutorialStep* step = tutorialSchema.tutorialSteps.Find(TutorialSchema::IndexOf(state, condition));
        if (!step) continue;
        if (MayRun(tutorial, *step) && (skipCheck || TutorialRegistry::Passes(condition))) Run(tutorial, *step);
        // Only the first tutorial with a matching step gets the offer, even if it may not run.
        // Leaving here also matters because the action may have changed the states being looped
        // over.
        return;
    }
}

// A tutorial that has its hint up may always go on, or switching it off would leave the hint there.
bool TutorialStateMachine::MayRun(TutorialName tutorial, const TutorialStep& step) const {
    if (lockHolder == tutorial) return true;
    // A step without Lock_Check may run while another tutorial holds the lock.
    return IsSwitchedOn(tutorial) && (!step.row->Lock_Check || lockHolder == TutorialName::None);
}

void TutorialStateMachine::Run(TutorialName tutorial, TutorialStep& step) {
    states[tutorial] = step.Take();
    // The lock lasts while the tutorial's steps ask for it. Its first step without Lock_State
    // releases it, but never a lock that another tutorial holds.
    if (step.row->Lock_State) {
        lockHolder = tutorial;
    } else if (lockHolder == tutorial) {
        lockHolder = TutorialName::None;
    }
    if (step.row->Milestone) {
        persistentTutorialStates[tutorial] = states[tutorial];
        GameStateManager::Instance()->RequestSave();
    }
    // Last, since an action may offer the next condition.
    TutorialRegistry::Perform(step.row->Action_Name);
}
