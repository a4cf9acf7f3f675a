#include "battle/effects/ParticleMovers.h"

#include "engine/particles/ParticleSystem.h"

REGISTER_COMPONENT(ParticlesGotoTarget)
REGISTER_COMPONENT(ParticleVacuum)

namespace {

constexpr size_t kMaxSteeredParticles = 1000;
// Of its velocity, each frame.
constexpr float kVacuumDamping = 0.95f;
// Units a second, at the end of a particle's life.
constexpr float kVacuumPull = 200;

Vec3 InParticleSpace(const ParticleSystem& system, Vec3 world) {
    return system.worldSpace ? world : system.transform().InverseTransformPoint(world);
}

float LifeLeft(const Particle& particle) {
    return Math::InverseLerp(0, particle.startLifetime, particle.remainingLifetime);
}

}  // namespace

void ParticlesGotoTarget::OnCreate() {
    if (particleSystem) {
        particleSystem->Play();
        return;
    }
    particleSystem = GetComponent<ParticleSystem>();
    if (!particleSystem) SetEnabled(false);
}

void ParticlesGotoTarget::ForceStartEffect(bool start) {
    if (start) {
        particleSystem->Play();
    } else {
        particleSystem->Stop();
    }
}

void ParticlesGotoTarget::OnUpdate() {
    const Vec3 target = InParticleSpace(*particleSystem, targetPosition);
    const std::span<Particle> particles = particleSystem->particles();
    for (Particle& particle : particles.first(std::min(particles.size(), kMaxSteeredParticles))) {
        particle.position = Math::Lerp(target, particle.position, LifeLeft(particle));
    }
}

void ParticleVacuum::OnLateUpdate() {
    if (!affectedParticles) return;
    const Vec3 target = InParticleSpace(*affectedParticles, transform().position());
    for (Particle& particle : affectedParticles->particles()) {
        const float step = (1 - LifeLeft(particle)) * kVacuumPull * Time::delta();
        particle.velocity *= kVacuumDamping;
        particle.position = Math::MoveTowards(particle.position, target, step);
    }
}
