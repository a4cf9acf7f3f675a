#pragma once

#include "battle/combat/heroes/states/GripAnimations.h"
#include "battle/combat/heroes/states/HeroState.h"

class Weapon;

// What the three fighting states share. Each starts attack animations at its weapon's rate, and the weapon goes off
// when the animation reaches its event.
class CombatHeroState : public HeroState {
public:
    CombatHeroState(Hero& hero, int trackIndex);

protected:
    void AcquireTarget() const;
    // A target that is gone, dead or not yet in play gives way to the nearest zombie.
    void ReplaceStaleTarget() const;
    void PreferFollowTarget() const;
    bool HitsCountAsAbility() const;
    // Plays it once, sped up where its `length` does not fit into `period`.
    TrackRef PlayWithin(const Animation* attack, float length, float period) const;
    // With no zombie in reach: whether one is about to be, and the hero has not yet waited too long for it.
    bool KeepsWaitingForReach(Weapon& weapon, float dt);

    GripAnimations idleAnimation;
    GripAnimations fireAnimation;
    // Seconds waited for a zombie to come into reach.
    float meleeTimer = 0;

private:
    static constexpr float meleeThresholdRange = 8;
    static constexpr float meleeThresholdTime = 3;
};
