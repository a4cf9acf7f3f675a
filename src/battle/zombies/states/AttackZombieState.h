#pragma once

#include "battle/zombies/states/ZombieState.h"

class GVNumber;
class Hero;

// Swings at the target at the zombie's attack rate. The damage is dealt by the animation's event "ATTACK".
class AttackZombieState : public ZombieState {
public:
    explicit AttackZombieState(Zombie& zombie);

    void Begin() override;
    void Update(float dt) override;
    void End() override;

private:
    void StartAttack();
    void OnAnimationEvent(TrackRef, const AnimationEvent& event);
    GVNumber DamageAgainst(Hero& hero) const;
    void SufferCounterSkills(Hero& hero);

    const Animation* idleAnim;
    List<const Animation*> attackAnims;
    float attackTimer = 0;
};
