#pragma once

#include "battle/abilities/ForwardingStates.h"

// The state of a pair that prepares as it begins, and acts at each of the hero's fire events.
template <class Ability, void (Ability::*prepare)(), void (Ability::*act)()>
class BeginAndFireState : public FireForwardingState<Ability, act> {
public:
    using FireForwardingState<Ability, act>::FireForwardingState;

    void Begin(HeroState* lastState) override {
        FireForwardingState<Ability, act>::Begin(lastState);
        (this->ability().*prepare)();
    }
};
