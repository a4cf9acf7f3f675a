#pragma once

#include "battle/abilities/ActivatedAbilityHeroState.h"
#include "core/util/SkeletonUtilities.h"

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

// As the state begins, at each shot of either hand, and as it is left.
template <class Ability, void (Ability::*prepare)(), void (Ability::*shoot)(), void (Ability::*stop)()>
class VolleyState : public BeginForwardingState<Ability, prepare> {
    using Base = BeginForwardingState<Ability, prepare>;

public:
    using Base::Base;

    void End(HeroState* nextState) override {
        Base::End(nextState);
        (this->ability().*stop)();
    }

    void ProcessEvent(TrackRef entry, const AnimationEvent& event) override {
        Base::ProcessEvent(entry, event);
        if (event.name == this->_heroEvents->fire || event.name == this->_heroEvents->fireSecondGun)
            (this->ability().*shoot)();
    }
};

// That state, but it first drops what the hero was playing, so that nothing of it blends in.
template <class State>
class FromSetupPose : public State {
public:
    using State::State;

    void Begin(HeroState* lastState) override {
        SpineUtilities::ClearTrackAndResetSkeleton(this->skeleton(), this->trackIndex);
        State::Begin(lastState);
    }
};

// That state, but the hero fights on once its first animation is over, be that single or the start of a sequence.
template <class State>
class EndingWithAnimation : public State {
public:
    using State::State;

private:
    void OnAnimationComplete(TrackRef) override { this->_hero->ChangeToDefaultState(); }
};

// That state, but a flight that loops gives way to the exit animation in time for the end of the use. Played any later,
// it would be lost, since the hero's next state takes its track.
template <class State>
class LandingInTime : public State {
public:
    using State::State;

    void Update(float dt) override {
        State::Update(dt);
        if (this->trackEntry->loop && this->baseAbility->GetActiveTimeLeft() <= this->GetExitAnimationDuration())
            this->PlayExitAnimation();
    }
};
