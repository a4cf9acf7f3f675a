#pragma once

#include "engine/scene/Component.h"

class ParticleSystem;

// Draws the particles of an effect toward a point, which each reaches as it dies. For beams and streams.
class ParticlesGotoTarget : public Component {
public:
    void SetTargetPosition(Vec3 targetPos) { targetPosition = targetPos; }
    // When it stops, living particles finish their lives.
    void ForceStartEffect(bool start);

    FIELDS(targetPosition, particleSystem)

private:
    void OnCreate() override;
    void OnUpdate() override;

    Vec3 targetPosition{};
    // Without one, the system on its own object.
    Ref<ParticleSystem> particleSystem;
};

// A vacuum cleaner for particles: the older one is, the harder it is pulled in.
class ParticleVacuum : public Component {
public:
    FIELDS(affectedParticles)

private:
    void OnLateUpdate() override;

    Ref<ParticleSystem> affectedParticles;
};
