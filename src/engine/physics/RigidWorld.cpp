#include "engine/physics/RigidWorld.h"

#include <box2d/box2d.h>

#include "engine/base/Errors.h"

namespace {

// The solver is tuned for things of human size, and a character is about ten units tall.
constexpr float kMetresPerUnit = 0.2f;
constexpr float kLongestStep = 1 / 50.f;
constexpr int kMostSteps = 16;
constexpr int kVelocityIterations = 8;
constexpr int kPositionIterations = 3;
constexpr float kGroundHalfWidth = 1000;
constexpr float kGroundHalfDepth = 20;
constexpr float kLimbFriction = 0.8f;
constexpr float kLimbBounce = 0.25f;
constexpr int16 kLimbGroup = -1;

b2Vec2 ToMetres(Vec2 units) {
    return {units.x * kMetresPerUnit, units.y * kMetresPerUnit};
}

Vec2 ToUnits(b2Vec2 metres) {
    return Vec2(metres.x, metres.y) / kMetresPerUnit;
}

}  // namespace

b2Body& RigidBody::Get() const {
    const auto alive = body.lock();
    if (!alive) throw GameError("the body \"" + name_ + "\" no longer exists");
    return *alive;
}

Vec2 RigidBody::position() const {
    return ToUnits(Get().GetWorldCenter());
}

float RigidBody::rotation() const {
    return Get().GetAngle() * Math::kRadToDeg;
}

Vec2 RigidBody::velocity() const {
    return ToUnits(Get().GetLinearVelocity());
}

float RigidBody::mass() const {
    return Get().GetMass();
}

void RigidBody::SetMass(float mass) const {
    if (!(mass > 0)) throw GameError("a body's mass must be above 0");
    b2MassData data;
    Get().GetMassData(&data);
    data.I *= mass / data.mass;
    data.mass = mass;
    Get().SetMassData(&data);
}

void RigidBody::SetAngularDrag(float drag) const {
    Get().SetAngularDamping(drag);
}

void RigidBody::AddImpulse(Vec2 impulse) const {
    Get().ApplyLinearImpulseToCenter(ToMetres(impulse), true);
}

void RigidBody::AddImpulseAt(Vec2 impulse, Vec2 point) const {
    Get().ApplyLinearImpulse(ToMetres(impulse), ToMetres(point), true);
}

RigidWorld::RigidWorld(float gravity, float groundHeight) : world(std::make_shared<b2World>(ToMetres({0, -gravity}))) {
    b2BodyDef ground;
    ground.position.Set(0, groundHeight * kMetresPerUnit - kGroundHalfDepth);
    b2PolygonShape slab;
    slab.SetAsBox(kGroundHalfWidth, kGroundHalfDepth);
    world->CreateBody(&ground)->CreateFixture(&slab, 0)->SetFriction(kLimbFriction);
}

RigidBody RigidWorld::AddLimb(std::string name, Vec2 from, Vec2 to, float radius, float mass) {
    b2BodyDef definition;
    definition.type = b2_dynamicBody;
    definition.position = ToMetres((from + to) / 2.f);
    b2Body* body = world->CreateBody(&definition);

    const float halfWidth = std::max(radius * kMetresPerUnit, 2 * b2_linearSlop);
    const b2Vec2 span = ToMetres(to - from);
    b2PolygonShape box;
    box.SetAsBox(std::max(span.Length() / 2, halfWidth), halfWidth, {0, 0}, std::atan2(span.y, span.x));
    b2FixtureDef fixture;
    fixture.shape = &box;
    fixture.density = 1;
    fixture.friction = kLimbFriction;
    fixture.restitution = kLimbBounce;
    fixture.filter.groupIndex = kLimbGroup;
    body->CreateFixture(&fixture);

    RigidBody limb;
    limb.name_ = std::move(name);
    limb.body = std::shared_ptr<b2Body>(world, body);
    limb.SetMass(mass);
    return limb;
}

void RigidWorld::Join(const RigidBody& a, const RigidBody& b, Vec2 hinge, float swing) {
    b2RevoluteJointDef joint;
    joint.Initialize(&a.Get(), &b.Get(), ToMetres(hinge));
    joint.enableLimit = true;
    joint.upperAngle = swing * Math::kDegToRad;
    joint.lowerAngle = -joint.upperAngle;
    world->CreateJoint(&joint);
}

void RigidWorld::Step(float seconds) {
    const int steps = std::min(Math::CeilToInt(seconds / kLongestStep), kMostSteps);
    for (int i = 0; i < steps; ++i) {
        world->Step(std::min(seconds / static_cast<float>(steps), kLongestStep), kVelocityIterations,
                    kPositionIterations);
    }
}
