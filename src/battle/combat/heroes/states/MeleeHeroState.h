#pragma once

#include "battle/combat/heroes/states/CombatHeroState.h"

// Swings at the zombies in reach, and holds the stance a little for those about to arrive.
class MeleeHeroState : public CombatHeroState {
public:
    using CombatHeroState::CombatHeroState;

    void Begin(HeroState* lastState) override;
    void Update(float dt) override;
    void LateUpdate(float dt) override;
    void ProcessEvent(TrackRef entry, const AnimationEvent& event) override;
    void CreateOnCombatStartBuffs() override;
    virtual void OnMeleeAnimationComplete(TrackRef entry);

private:
    void Fire();
};
