#include "battle/zombies/debuffs/StoppingStates.h"

#include "battle/zombies/ZombieCommon.h"
#include "battle/zombies/states/AttackZombieState.h"
#include "battle/zombies/states/IdleZombieState.h"
#include "battle/zombies/states/WalkZombieState.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/physics/NavAgent.h"
#include "engine/skeleton/WorldSkeleton.h"

namespace {

constexpr Color kFrozenTint{0.4f, 0.4f, 1, 1};

}  // namespace

void StoppingZombieState::Begin() {
    if (!zombie.IsInAMovementStopState()) zombie.stateBeforeStop = zombie.GetState();
    zombie.AddSpeedMultiplier(zombieSpeedMultiplier);
    if (zombie.GetState() == zombie.attack.get()) zombie.ChangeState(*zombie.idle);
}

void StoppingZombieState::Update(float dt) {
    zombie.walk->currentSpeed = 0;
    zombie.agent->SetStopped(true);
    ZombieAdditiveState::Update(dt);
}

void StoppingZombieState::End() {
    zombie.RemoveSpeedMultiplier(zombieSpeedMultiplier);
    if (zombie.IsInAMovementStopState()) return;
    zombie.ResetSpeed();
    zombie.ChangeState(*zombie.stateBeforeStop);
}

void FrozenZombieState::Begin() {
    StoppingZombieState::Begin();
    zombie.skeleton->SetColor(kFrozenTint);
    tracks().timeScale = 0;
}

void FrozenZombieState::End() {
    tracks().timeScale = 1;
    zombie.skeleton->SetColor(Colors::kWhite);
    StoppingZombieState::End();
}

SleepingZombieState::SleepingZombieState(Zombie& zombie)
    : SleepingZombieState(zombie, ZombieDebuff::Sleeping, &ZombieAnimations::idle, zombie.common->sleepParticles) {}

SleepingZombieState::SleepingZombieState(Zombie& zombie, ZombieDebuff kind, std::string ZombieAnimations::*animation,
                                         ParticleSystem* particles)
    : StoppingZombieState(zombie, kind), idleAnim(GetAnimation(animations.*animation)), particles(particles) {}

void SleepingZombieState::Begin() {
    StoppingZombieState::Begin();
    zombie.ChangeState(*zombie.idle);
    tracks().SetAnimation(ZombieAnimLayers::Base, idleAnim, true);
    if (particles) particles->gameObject().SetActive(true);
}

void SleepingZombieState::End() {
    if (particles) particles->gameObject().SetActive(false);
    StoppingZombieState::End();
}

SwooningZombieState::SwooningZombieState(Zombie& zombie)
    : SleepingZombieState(zombie, ZombieDebuff::Swooning, &ZombieAnimations::idle, zombie.common->swoonParticles) {}
