#pragma once

#include "battle/abilities/ActivatedAbilityHeroState.h"

// The states of pairs whose component does all the work. Each plays the hero's animation and calls one method:
//
//     using DetroitAbilityState = BeginForwardingState<DetroitActivatedAbility,
//     &DetroitActivatedAbility::StartAbility>;

// As the state begins, which is before the status is ACTIVE.
template <class Ability, void (Ability::*act)()>
class BeginForwardingState : public AbilityState<Ability> {
public:
    using AbilityState<Ability>::AbilityState;

    void Begin(HeroState* lastState) override {
        AbilityState<Ability>::Begin(lastState);
        (this->ability().*act)();
    }
};

// At each of the hero's fire events.
template <class Ability, void (Ability::*act)()>
class FireForwardingState : public AbilityState<Ability> {
public:
    using AbilityState<Ability>::AbilityState;

    void ProcessEvent(TrackRef entry, const AnimationEvent& event) override {
        AbilityState<Ability>::ProcessEvent(entry, event);
        if (event.name == this->_heroEvents->fire) (this->ability().*act)();
    }
};

// At each event that has the name `Ability::kEvent`.
template <class Ability, void (Ability::*act)()>
class EventForwardingState : public AbilityState<Ability> {
public:
    using AbilityState<Ability>::AbilityState;

    void ProcessEvent(TrackRef entry, const AnimationEvent& event) override {
        AbilityState<Ability>::ProcessEvent(entry, event);
        if (event.name == Ability::kEvent) (this->ability().*act)();
    }
};
