#pragma once

#include "battle/abilities/ActivatedAbilityHeroState.h"

// The least that an ability and its state can be, to copy for a new one. The hero plays their sequence of animations,
// and the ability is active for as long as that takes.
class TemplateActivatedAbility : public ActivatedAbility {
public:
    float GetBaseDurationTime() const override { return 0; }

private:
    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;
};

// It reaches its ability through ability().
class TemplateAbilityState : public AbilityState<TemplateActivatedAbility> {
public:
    using AbilityState::AbilityState;

    void Begin(HeroState* lastState) override { AbilityState::Begin(lastState); }
};
