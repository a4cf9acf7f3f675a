#pragma once

#include "engine/scene/Component.h"

// What a kind of zombie does as it dies. It sits on the zombie's object.
class ZombieCustomBehaviour : public Component {
public:
    virtual void ZombieDied() {}

protected:
    // Where the zombie stands; the effect then scrolls with the ground.
    void PlayOnTheGround(GameObject* particles) const;
};

// Hurts every zombie near it as hard as the party's best gun.
class ExplodingZombieBehaviour : public ZombieCustomBehaviour {
public:
    void ZombieDied() override;

    FIELDS(explosionParticles, damageMultiplier, explosionRange)

private:
    Ref<GameObject> explosionParticles;
    float damageMultiplier = 1;
    float explosionRange = 40;
};

// Freezes every zombie near it.
class ColdZombieBehaviour : public ZombieCustomBehaviour {
public:
    void ZombieDied() override;

    FIELDS(coldParticles, explosionRange)

private:
    Ref<GameObject> coldParticles;
    float explosionRange = 40;
};
