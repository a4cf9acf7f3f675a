#include "battle/zombies/ZombieRagdollSetup.h"

#include "engine/base/Random.h"
#include "engine/physics/Ragdoll.h"

namespace ZombieRagdollSetup {
namespace {

constexpr Vec2 kUpward{0, 1};
constexpr char kHeadBone[] = "head";

List<std::string> Extremities() {
    return {kHeadBone, "leg12", "leg22", "hand12", "hand22"};
}

const List<RigidBody>& GoLimp(Ragdoll& ragdoll, List<std::string> breakList = {}) {
    ragdoll.breakList = std::move(breakList);
    ragdoll.Apply(false);
    for (const RigidBody& body : ragdoll.bodies()) body.SetAngularDrag(1);
    return ragdoll.bodies();
}

// 1 at no distance, and 0 from `reach` on.
float Falloff(float distance, float reach) {
    return 1 - Math::Clamp01(std::abs(distance) / reach);
}

struct Push {
    float mass;
    Vec2 impulse;
};

void PushHeadAndRest(const List<RigidBody>& bodies, Push head, Push rest) {
    for (const RigidBody& body : bodies) {
        const Push& push = body.name() == kHeadBone ? head : rest;
        body.SetMass(push.mass);
        body.AddImpulse(push.impulse);
    }
}

// A low blow sweeps the legs away, and a high one topples the body.
void Strike(const List<RigidBody>& bodies, bool low, Vec2 impulse) {
    const float height = low ? Random::Range(0.f, 2.f) : Random::Range(6.f, 8.f);
    for (const RigidBody& body : bodies) {
        body.SetMass(30);
        body.AddImpulse(impulse * Falloff(body.position().y - height, low ? 4 : 8));
    }
}

// Away from the ground below the blow.
void Blast(const List<RigidBody>& bodies, Vec2 position, float strength) {
    const Vec2 centre{position.x, 0};
    const float force = Random::Range(200.f, 300.f);
    for (const RigidBody& body : bodies) {
        const Vec2 away = body.position() - centre;
        const Vec2 impulse = Math::Normalized(away) * force * Falloff(glm::length(away), 10);
        const bool isHead = body.name() == kHeadBone;
        body.SetMass(20);
        if (isHead) body.AddImpulse(strength * impulse);
        body.AddImpulseAt((isHead ? 0.5f : strength) * impulse, centre);
    }
}

}  // namespace

void Cut_Head(Ragdoll& ragdoll, Vec2 position, Vec2 dir) {
    const List<RigidBody>& bodies = GoLimp(ragdoll, {kHeadBone});
    const float topple = Random::Value() > 0.6f ? 0 : Random::Range(0.f, 30.f);
    const float force = Random::Range(5.f, 12.f);
    const Vec2 heading = dir + kUpward;
    for (const RigidBody& body : bodies) {
        if (body.name() != kHeadBone) {
            body.AddImpulse(topple * body.position().y * heading);
            continue;
        }
        body.SetMass(5);
        body.AddImpulseAt(0.2f * force * Math::Normalized(heading), position);
        body.AddImpulse(5 * force * heading);
    }
}

void Light_Impact(Ragdoll& ragdoll, Vec2, Vec2 dir) {
    const bool low = Random::Value() > 0.7f;
    const float lift = low ? 0.3f : Random::Range(0.f, 0.8f);
    const float force = Random::Range(low ? 125.f : 100.f, 200.f);
    Strike(GoLimp(ragdoll), low, 4 * force * Math::Normalized(dir + lift * kUpward));
}

void Heavy_Impact(Ragdoll& ragdoll, Vec2, Vec2 dir) {
    const bool low = Random::Value() > 0.5f;
    const float force = Random::Range(150.f, 200.f);
    Strike(GoLimp(ragdoll), low, 6 * force * Math::Normalized(dir + 0.3f * kUpward));
}

void Headshot(Ragdoll& ragdoll, Vec2, Vec2 dir) {
    const Vec2 ahead = Math::Normalized(dir);
    const float force = Random::Range(200.f, 300.f);
    PushHeadAndRest(GoLimp(ragdoll), {50, 25 * force * Math::Normalized(ahead + 0.9f * kUpward)},
                    {20, force * Math::Normalized(ahead + 0.4f * kUpward)});
}

void Bash(Ragdoll& ragdoll, Vec2, Vec2 dir) {
    const float forward = Random::Range(0.2f, 1.f);
    const float downward = Random::Range(0.3f, 0.9f);
    const Vec2 impulse = Random::Range(200.f, 300.f) * Math::Normalized(forward * dir - downward * kUpward);
    PushHeadAndRest(GoLimp(ragdoll), {30, 5.f * impulse}, {40, 2.f * impulse});
}

void Pulverize(Ragdoll& ragdoll, Vec2, Vec2 dir) {
    const float force = Random::Range(200.f, 300.f);
    PushHeadAndRest(GoLimp(ragdoll, Extremities()), {30, 5 * force * Math::Normalized(dir - 0.9f * kUpward)},
                    {40, 2 * force * Math::Normalized(dir)});
}

void Explosion(Ragdoll& ragdoll, Vec2 position, Vec2) {
    Blast(GoLimp(ragdoll, Extremities()), position, 4);
}

void Heavy_Smash(Ragdoll& ragdoll, Vec2 position, Vec2) {
    Blast(GoLimp(ragdoll), position, 2);
}

void Ground_Shockwave(Ragdoll& ragdoll, Vec2, Vec2 dir) {
    const Vec2 impulse = Random::Range(200.f, 400.f) * Math::Normalized(dir);
    for (const RigidBody& body : GoLimp(ragdoll)) body.AddImpulse(impulse * Falloff(body.position().y, 7));
}

}  // namespace ZombieRagdollSetup
