#pragma once

// Pending(tutorial)
class TutorialStateMachine {
public:
    static TutorialStateMachine& Instance() {
        static TutorialStateMachine machine;
        return machine;
    }

    void ReloadTutorialStates() {}
};
