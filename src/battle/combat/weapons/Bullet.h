#pragma once

#include "battle/combat/damage/DamageInformation.h"

class Zombie;

// A pooled projectile that carries a shot's damage to the zombie it was aimed at. It flies to where that zombie stood,
// and there hands itself to the weapon of its record. Without that weapon it goes back to its pool and hits nothing.
class Bullet : public Component {
public:
    // From where it is. `distance` sets the time of the flight.
    void Launch(Vec3 aim, float distance, bool inArc);
    // The pooled effect rides on it until it is released.
    void Carry(GameObject& tracer);
    // Called on arrival, after the hit.
    virtual void Explode() {}
    void Release();

    FIELDS(speed, parabolaHeight)

    DamageInformation damageInfo;
    // Empty for a shot at a point, and once the zombie's body has begun another life.
    SpawnRef<Zombie> target;
    // World units a second.
    float speed = 200;
    // Of the arc that arrows fly.
    float parabolaHeight = 10;

private:
    void OnUpdate() override;
    Vec3 PointAt(float progress) const;
    void UpdateRotation(float progress);

    SpawnRef<Transform> tracerParticlePrefab;
    Vec3 start;
    Vec3 end;
    float arcHeight = 0;
    float flightTime = 0;
    float elapsed = 0;
};
