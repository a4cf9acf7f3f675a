/*
 * Holds a zombie in a looping animation until it may walk. Begin stamps the time, and both waits
 * are measured from that stamp.
 */
#include "battle/zombies/states/IdleZombieState.h"

#include "battle/driver/LevelManager.h"
#include "battle/zombies/Zombie.h"
#include "battle/zombies/states/WalkZombieState.h"
#include "engine/skeleton/AnimationState.h"

namespace {

constexpr float kSecondsBeforeWalking = 1;
constexpr float kSecondsBeforeSearching = 10;

}  // namespace

WaitingZombieState::WaitingZombieState(Zombie& zombie)
    : ZombieState(zombie), idleAnim(GetAnimation(animations.waiting)) {}

void WaitingZombieState::Begin() {
    tracks().SetAnimation(ZombieAnimLayers::Base, idleAnim, true);
    timeCounter = Time::now();
}

void WaitingZombieState::Update(float) {
    if (zombie.target && secondsStood() > kSecondsBeforeWalking && !LevelManager::instance()->CheckIfBlocked(&zombie))
        zombie.ChangeState(*zombie.walk);
}

// The base constructor has looked up the waiting animation by now, so the skeleton needs both.
IdleZombieState::IdleZombieState(Zombie& zombie) : WaitingZombieState(zombie) {
    idleAnim = GetAnimation(animations.idle);
}

void IdleZombieState::Update(float dt) {
    // The stamp is not moved while a debuff holds the zombie, so it may walk as soon as that ends.
    if (zombie.IsInAMovementStopState()) return;
    if (!zombie.target && !zombie.IsOnScreen() && secondsStood() > kSecondsBeforeSearching)
        zombie.CheckAndUpdateTarget();
    WaitingZombieState::Update(dt);
}
