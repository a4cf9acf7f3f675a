#pragma once

#include "tutorial/hints/TutorialSchema.h"

// Runs the data-driven tutorials. The game offers it conditions; the first tutorial that has a step for its state and
// that condition runs the step's action and moves on. Only the states that milestones lead to are saved, so a tutorial
// that is interrupted begins again at its last one. A tutorial holds the lock while its hint is up.
class TutorialStateMachine {
public:
    static TutorialStateMachine& Instance();
    // The next access reads the states from the profile again.
    static void ReloadTutorialStates();

    // Unless skipped, the condition's own check has to pass as well.
    void CheckCondition(TutorialCondition condition, bool skipCheck = false);
    void TriggerCondition(TutorialCondition condition) { CheckCondition(condition, true); }
    TutorialState StateOf(TutorialName tutorial) const { return states.ValueOr(tutorial); }

    OrderedMap<TutorialName, TutorialState> persistentTutorialStates;
    TutorialSchema tutorialSchema;

private:
    void Load();
    bool MayRun(TutorialName tutorial, const TutorialStep& step) const;
    void Run(TutorialName tutorial, TutorialStep& step);

    OrderedMap<TutorialName, TutorialState> states;
    TutorialName lockHolder = TutorialName::None;
};
