#pragma once

#include "battle/zombies/states/WalkZombieState.h"

class Hero;

// Walks to whatever taunted it last, an object before any hero. Leaving the state forgets every taunt.
class TauntedZombieState : public WalkShieldZombieState {
public:
    using WalkShieldZombieState::WalkShieldZombieState;

    void Begin() override;
    void Update(float dt) override;
    void End() override;

    List<Ref<Hero>> tauntHeroes;
    List<Ref<GameObject>> tauntTargets;

private:
    void LookForTarget() override {}
    // False when there is nothing left to follow.
    bool FollowLastTaunt();
};
