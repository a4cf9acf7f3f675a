#pragma once

#include "battle/combat/heroes/states/HeroState.h"

// Pending(abilities)
class ActivatedAbilityHeroState : public HeroState {
public:
    using HeroState::HeroState;

    // With `clear` the living particles go too.
    virtual void StopAllParticles(bool clear) {}
};
