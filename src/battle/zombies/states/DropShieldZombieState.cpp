/*
 * Plays the shield-dropping animation once, counts its length down in timer, and hands over to the
 * attack state when that runs out; Begin sets the timer anew.
 */
#include "battle/zombies/states/DropShieldZombieState.h"

#include "battle/zombies/Zombie.h"
#include "battle/zombies/states/AttackZombieState.h"
#include "engine/skeleton/AnimationState.h"

DropShieldZombieState::DropShieldZombieState(Zombie& zombie)
    : ZombieState(zombie), dropAnim(GetAnimation("anim_change_OUT")) {}

void DropShieldZombieState::Begin() {
    timer = tracks().SetAnimation(ZombieAnimLayers::Base, dropAnim, false)->duration();
}

void DropShieldZombieState::Update(float dt) {
    timer -= dt;
    if (timer <= 0) zombie.ChangeState(*zombie.attack);
}
