#pragma once

#include "engine/scene/Component.h"

class Animator;

// A prop on the battlefield that breaks at a tap.
class DestructibleObject : public Component {
public:
    virtual void Activate();
    // Makes it whole again.
    virtual void Reset();
    // Returns it to its pool.
    void Deactivate();

    FIELDS(animator, particles, sound, tapArea)

    // x, y, width and height in its own space.
    Vec4 tapArea;

private:
    Routine ClearAwayLater();

    // The first frame of its clip "explode" is the whole prop.
    Ref<Animator> animator;
    Ref<GameObject> particles;
    std::string sound;
};

// Hurts every zombie near it as hard as the party's best gun.
class ExplodingDestructibleObject : public DestructibleObject {
public:
    void Activate() override;

    DERIVED_FIELDS(DestructibleObject, damageMultiplier, explosionRange)

    float damageMultiplier = 1;
    float explosionRange = 40;
};

// Freezes the zombies near it that are in play.
class FreezingDestructibleObject : public DestructibleObject {
public:
    void Activate() override;

    DERIVED_FIELDS(DestructibleObject, explosionRange)

    float explosionRange = 40;
};
