#pragma once

#include "battle/combat/heroes/states/CombatHeroState.h"

// Empties the special weapon, each round at a fresh target. One that has no grip, and so no animation to fire it,
// goes off as soon as it is ready.
class SpecialHeroState : public CombatHeroState {
public:
    using CombatHeroState::CombatHeroState;

    void Begin(HeroState* lastState) override;
    void Update(float dt) override;
    void LateUpdate(float dt) override;
    void ProcessEvent(TrackRef entry, const AnimationEvent& event) override;

private:
    void UpdateMelee(Weapon& weapon, float dt);
    void Fire();
    void Shoot() const;
    void OnFireComplete(TrackRef entry);

    // Seconds until the next shot may start.
    float idleTimer = 0;
};
