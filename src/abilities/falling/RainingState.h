#pragma once

#include "battle/abilities/ForwardingStates.h"

// The state of a pair whose rain of items lasts no longer than the state does.
template <class Ability>
class RainingState : public BeginForwardingState<Ability, &Ability::StartRaining> {
    using Base = BeginForwardingState<Ability, &Ability::StartRaining>;

public:
    using Base::Base;

    void End(HeroState* nextState) override {
        Base::End(nextState);
        this->ability().StopAbility();
    }
};
