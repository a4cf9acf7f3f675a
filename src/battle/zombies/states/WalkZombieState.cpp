/*
 * Moves a zombie toward its target in one of two ways: Walk steers the NavAgent, and Run moves the
 * transform directly while shouldRun is set. Begin has to come first, since it fetches the tracks
 * that Update scales and blends. Each Update chooses a destination and a speed, looks for a
 * target, moves, and finally tests whether the attack can begin. The idle animation lies on a
 * track of its own above the walk, and its alpha shows or hides it.
 */
#include "battle/zombies/states/WalkZombieState.h"

#include "battle/combat/heroes/Hero.h"
#include "battle/driver/LevelManager.h"
#include "battle/zombies/kinds/RiotZombie.h"
#include "battle/zombies/states/AttackZombieState.h"
#include "core/util/RandomLists.h"
#include "engine/physics/NavAgent.h"
#include "engine/skeleton/AnimationState.h"

namespace {

// Along x from the target: closer than the first, a zombie backs off until it is past the second.
constexpr float kOutOfLineDistance = 7;
constexpr float kBackInLineDistance = 10;
constexpr float kBackOffStride = 20;
// The part of the way to its own speed that it goes in a frame.
constexpr float kSpeedEasing = 0.2f;
constexpr float kSlowestWalkPace = 0.4f;
constexpr Vec3 kRunnersGaze{-100, 0, 0};

}  // namespace

WalkZombieState::WalkZombieState(Zombie& zombie)
    : ZombieState(zombie), runBaseAnim(GetAnimation(animations.runBase)), idleAnim(GetAnimation(animations.idle)) {
    for (const AnimationData& walk : animations.walk)
        walkAnims.push_back({GetAnimation(walk.animationName), walk.unitsPerSecond});
}

AnimPair WalkZombieState::GetCurrentAnimation() const {
    return RandomItem(walkAnims);
}

void WalkZombieState::LookForTarget() {
    zombie.CheckAndUpdateTarget();
}

void WalkZombieState::Begin() {
    zombie.agent->SetEnabled(true);
    // Chosen for a runner too, because its unitsPerSecond also sets the pace of the run animation.
    currentAnim = GetCurrentAnimation();
    track = tracks().SetAnimation(ZombieAnimLayers::Base, shouldRun ? runBaseAnim : currentAnim.anim, true);
    idleTrack = tracks().SetAnimation(ZombieAnimLayers::IdleOverlay, idleAnim, true);
    idleTrack->alpha = 0;
    if (!shouldRun) {
        // A random starting point keeps zombies with the same walk from stepping in unison.
        track->SetTime(Random::Range(0.f, 2.f));
        LookForTarget();
    }
    // With the target at x = 8, a zombie at 12 is only 4 away and backs off, until it has passed
    // 18. The gap between the two distances keeps it from turning back at once.
    getBackInLine =
        zombie.target && zombie.transform().position().x - zombie.target->transform().position().x < kOutOfLineDistance;
}

void WalkZombieState::Update(float dt) {
    // Chosen before the search for a target, so a target found in this frame steers the zombie
    // from the next one.
    const Vec3 destination = ChooseDestination();
    UpdateSpeed();
    if (!shouldRun) LookForTarget();
    // Choosing a target may have taunted it.
    if (zombie.GetState() != this) return;
    // oldTarget limits the turn to the frame in which the target changes.
    if (zombie.target && zombie.target != zombie.oldTarget) {
        zombie.LookAtPosition(zombie.target->transform().position());
        zombie.oldTarget = zombie.target;
    }
    zombie.UpdateDirection(destination - zombie.transform().position());

    const bool stopped = zombie.IsInAMovementStopState();
    if (shouldRun && !stopped) {
        // The agent is off while Run sets the position, so that the two do not both move the body.
        zombie.agent->SetEnabled(false);
        // Replaces what UpdateSpeed has just worked out, so the boost does not count in a run.
        currentSpeed = maxSpeed;
        Run(dt);
        track->timeScale = currentSpeed / currentAnim.unitsPerSecond;
        idleTrack->alpha = 0;
    } else {
        Walk(destination);
    }
    if (!stopped && zombie.CanHitTarget()) zombie.ChangeState(*zombie.attack);
}

Vec3 WalkZombieState::ChooseDestination() {
    if (!zombie.target) {
        getBackInLine = false;
        return zombie.targetPosition;
    }
    const Vec3 position = zombie.transform().position();
    const Vec3 hero = zombie.target->transform().position();
    if (position.x > hero.x + kBackInLineDistance) getBackInLine = false;
    // The point to back off to lies 20 ahead of the present position and moves along with it, so
    // it is not reached before the flag clears.
    return getBackInLine ? position + Vec3(kBackOffStride, 0, 0) : hero + Vec3(1, 0, 0);
}

void WalkZombieState::UpdateSpeed() {
    zombie.speedBoost = LevelManager::instance()->globalZombieSpeedModifier;
    const float boost = 1 + zombie.speedBoost;
    if (zombie.IsOnScreen()) {
        // Closes a fifth of the gap each frame: from 0 toward 5 it goes 1, 1.8, 2.44. Off screen
        // the full speed applies at once.
        currentSpeed = Math::Lerp(currentSpeed, zombie.adjustedSpeed * boost, kSpeedEasing);
    } else {
        currentSpeed = maxSpeed * boost;
        zombie.agent->SetStopped(false);
    }
}

void WalkZombieState::Walk(Vec3 destination) {
    NavAgent& agent = *zombie.agent;
    agent.SetEnabled(true);
    agent.SetDestination(destination);
    agent.speed = currentSpeed;
    const float pace = agent.actualSpeed() / currentAnim.unitsPerSecond;
    // The feet follow the ground covered: speed 2 with a walk of 4 units per second plays at 0.5.
    // Speed 1 would give 0.25 and is raised to 0.4, but a zombie stopped by a debuff may come to a
    // standstill.
    track->timeScale = zombie.IsInAMovementStopState() ? pace : std::max(pace, kSlowestWalkPace);
    idleTrack->alpha = agent.isStopped() ? 1 : 0;
}

void WalkZombieState::Run(float dt) {
    const Vec3 position = zombie.transform().position();
    zombie.transform().SetPosition(Math::MoveTowards(position, runDestination, currentSpeed * dt));
    zombie.LookAtPosition(kRunnersGaze);
    zombie.UpdateDirection(runDestination - position);
}

void WalkZombieState::End() {
    zombie.agent->SetEnabled(false);
    tracks().ClearTrack(ZombieAnimLayers::IdleOverlay);
    StopFlinching();
}

AnimPair WalkShieldZombieState::GetCurrentAnimation() const {
    const auto* riot = dynamic_cast<const RiotZombie*>(&zombie);
    // Anything but a riot zombie with its shield up falls back to a random walk.
    return riot && riot->shieldUp() ? riot->walkShieldAnimation() : WalkZombieState::GetCurrentAnimation();
}
