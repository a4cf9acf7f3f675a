/*
 * Steers the inherited walk by the two taunt lists. Their last entries are read again in each
 * Update, so a change in the lists takes effect on the next one.
 */
#include "battle/zombies/states/TauntedZombieState.h"

#include "battle/combat/heroes/Hero.h"
#include "battle/zombies/Zombie.h"

void TauntedZombieState::Begin() {
    WalkZombieState::Begin();
    zombie.target = nullptr;
}

void TauntedZombieState::Update(float dt) {
    FollowLastTaunt() ? WalkZombieState::Update(dt) : zombie.ChangeState(*zombie.walk);
}

bool TauntedZombieState::FollowLastTaunt() {
    // The walk heads for targetPosition only without a target, so an old one would hide the lure.
    zombie.target = nullptr;
    if (!tauntTargets.empty()) {
        const GameObject* lure = tauntTargets.back();
        if (lure) zombie.targetPosition = lure->transform().position();
        return lure != nullptr;
    }
    if (!tauntHeroes.empty()) zombie.target = tauntHeroes.back();
    return zombie.target && !zombie.target->IsDead();
}

void TauntedZombieState::End() {
    WalkZombieState::End();
    tauntHeroes.clear();
    tauntTargets.clear();
}
