#pragma once

#include "battle/zombies/states/ZombieState.h"

// Heads for the target, or without one for the zombie's targetPosition, and attacks once in reach. It hurries until it
// has crossed the entry line.
class WalkZombieState : public ZombieState {
public:
    explicit WalkZombieState(Zombie& zombie);

    void Begin() override;
    void Update(float dt) override;
    void End() override;
    virtual AnimPair GetCurrentAnimation() const;
    // One step straight toward runDestination, through whatever is in the way.
    void Run(float dt);

    bool shouldRun = false;
    Vec3 runDestination;
    float maxSpeed = 15;
    float currentSpeed = 0;

protected:
    virtual void LookForTarget();

private:
    Vec3 ChooseDestination();
    void UpdateSpeed();
    void Walk(Vec3 destination);

    const Animation* runBaseAnim;
    const Animation* idleAnim;
    List<AnimPair> walkAnims;
    AnimPair currentAnim;
    TrackRef track;
    TrackRef idleTrack;
    // It began too close to its target, or past it, and backs off first.
    bool getBackInLine = false;
};

// The walk of a riot zombie, which is behind its shield while it has one.
class WalkShieldZombieState : public WalkZombieState {
public:
    using WalkZombieState::WalkZombieState;

    AnimPair GetCurrentAnimation() const override;
};
