#pragma once

#include "battle/combat/heroes/states/HeroState.h"

// The base of the states in which the legs move.
class MovingHeroState : public HeroState {
public:
    MovingHeroState(Hero& hero, int trackIndex);

protected:
    // Units a second. The legs keep pace with it.
    void StartWalking(float unitsPerSecond);
    void SetSpeed(float unitsPerSecond);
    // 1 is right and -1 left.
    void Face(float direction) const;

    float speed = 0;

private:
    const Animation* walkAnimation;
    TrackRef track;
};

// Walks in from the left to the hero's slot.
class StartHeroState : public MovingHeroState {
public:
    using MovingHeroState::MovingHeroState;

    void Begin(HeroState* lastState) override;
    void Update(float dt) override;
    void End(HeroState* nextState) override;

    // Relative to the slot.
    Vec3 startPos;
};

// Walks on the spot while the scenery scrolls.
class WalkHeroState : public MovingHeroState {
public:
    using MovingHeroState::MovingHeroState;

    void Begin(HeroState* lastState) override;
    void Update(float dt) override;
    void LateUpdate(float dt) override;
};

// Turns and runs off the screen, at a cash-in.
class RunHeroState : public MovingHeroState {
public:
    using MovingHeroState::MovingHeroState;

    void Begin(HeroState* lastState) override;
    void Update(float dt) override;

    // Where the run ends, in the world.
    Vec3 startPos;
};

// Celebrates until told otherwise.
class WinHeroState : public HeroState {
public:
    WinHeroState(Hero& hero, int trackIndex);

    void Begin(HeroState* lastState) override;

private:
    const Animation* winAnimation;
};
