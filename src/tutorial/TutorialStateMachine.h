#pragma once

#include "tutorial/TutorialEnums.h"

// Pending(tutorial)
class TutorialStateMachine {
public:
    void CheckCondition(TutorialCondition condition, bool skipCheck = false) {}
    void TriggerCondition(TutorialCondition condition) {}
    static TutorialStateMachine& Instance() {
        static TutorialStateMachine machine;
        return machine;
    }

    void ReloadTutorialStates() {}
};
