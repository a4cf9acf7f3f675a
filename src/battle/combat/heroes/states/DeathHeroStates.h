#pragma once

#include "battle/combat/heroes/states/HeroState.h"

// Lies dead and counts down. Every way out of this state revives the hero.
class DieHeroState : public HeroState {
public:
    DieHeroState(Hero& hero, int trackIndex);

    void Begin(HeroState* lastState) override;
    void Update(float dt) override;
    void End(HeroState* nextState) override;

private:
    const Animation* fallAnimation;
    const Animation* deathAnimation;
};

// Springs back up and throws the zombies off.
class RespawnHeroState : public HeroState {
public:
    RespawnHeroState(Hero& hero, int trackIndex);

    void Begin(HeroState* lastState) override;

private:
    void PlayRespawnEffect() const;

    const Animation* winAnimation;
};
