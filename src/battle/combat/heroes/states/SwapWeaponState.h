#pragma once

#include "battle/combat/heroes/states/GripAnimations.h"
#include "battle/combat/heroes/states/HeroState.h"

// Puts the hero's next weapon into the hands. It is over before Begin returns.
class SwapWeaponState : public AdditiveState {
public:
    SwapWeaponState(Hero& hero, int trackIndex);

    void Begin() override;
    void CancelSwap() { Complete(); }

private:
    void Complete();

    GripAnimations idleAnimation;
};
