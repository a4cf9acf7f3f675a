#pragma once

#include <memory>
#include <string>

#include "engine/base/Math.h"

class b2Body;
class b2World;

// A handle to one limb of a RigidWorld, in world units. Using it after its world is gone throws.
class RigidBody {
public:
    const std::string& name() const { return name_; }
    // Of its centre of mass.
    Vec2 position() const;
    // How far it has turned since it was made.
    float rotation() const;
    Vec2 velocity() const;
    float mass() const;

    void SetMass(float mass) const;
    void SetAngularDrag(float drag) const;
    void AddImpulse(Vec2 impulse) const;
    void AddImpulseAt(Vec2 impulse, Vec2 point) const;

private:
    friend class RigidWorld;

    b2Body& Get() const;

    std::string name_;
    std::weak_ptr<b2Body> body;
};

// Limbs in an upright plane that fall onto level ground. They pass through one another.
class RigidWorld {
public:
    RigidWorld(float gravity, float groundHeight);

    RigidBody AddLimb(std::string name, Vec2 from, Vec2 to, float radius, float mass);
    // The hinge turns by `swing` degrees either way.
    void Join(const RigidBody& a, const RigidBody& b, Vec2 hinge, float swing);
    void Step(float seconds);

private:
    std::shared_ptr<b2World> world;
};
