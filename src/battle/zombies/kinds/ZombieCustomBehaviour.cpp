#include "battle/zombies/kinds/ZombieCustomBehaviour.h"

#include "battle/combat/damage/DamageManager.h"
#include "battle/driver/LevelManager.h"
#include "battle/effects/EffectsManager.h"
#include "battle/scenery/BackgroundChooser.h"
#include "battle/zombies/Zombie.h"
#include "engine/particles/ParticleSystem.h"

REGISTER_COMPONENT(ZombieCustomBehaviour)
REGISTER_COMPONENT(ExplodingZombieBehaviour)
REGISTER_COMPONENT(ColdZombieBehaviour)

namespace {

constexpr float kColdBurstFreezeSeconds = 3;

}  // namespace

void ZombieCustomBehaviour::PlayOnTheGround(GameObject* particles) const {
    const Ref<ParticleSystem> effect = EffectsManager::instance()->PlayEffect(particles, transform().position());
    BackgroundChooser::TempAttach(&effect->gameObject());
}

void ExplodingZombieBehaviour::ZombieDied() {
    PlayOnTheGround(explosionParticles);
    DamageManager::instance()->Explode(transform().position(), damageMultiplier, explosionRange);
}

void ColdZombieBehaviour::ZombieDied() {
    PlayOnTheGround(coldParticles);
    for (Zombie* other : LevelManager::instance()->activeZombies) {
        const Vec3 offset = other->transform().position() - transform().position();
        if (glm::length(Vec2(offset.x, offset.z)) - other->radius < explosionRange)
            other->ApplyDebuffStates(ZombieDebuff::Frozen, kColdBurstFreezeSeconds, nullptr, 0);
    }
}
