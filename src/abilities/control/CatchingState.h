#pragma once

#include "battle/abilities/ActivatedAbilityHeroState.h"
#include "battle/abilities/SkillUtils.h"

// Gives the debuff to the zombies as they come in, for as long as the hero stays in the state.
template <ZombieDebuff debuff>
class CatchingState : public ActivatedAbilityHeroState {
public:
    using ActivatedAbilityHeroState::ActivatedAbilityHeroState;

    void Update(float dt) override {
        ActivatedAbilityHeroState::Update(dt);
        SkillUtils::CatchEnteringZombies(*baseAbility, debuff);
    }
};
