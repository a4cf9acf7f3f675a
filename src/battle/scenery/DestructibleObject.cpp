#include "battle/scenery/DestructibleObject.h"

#include "battle/combat/damage/DamageManager.h"
#include "battle/combat/damage/Ground.h"
#include "battle/driver/LevelManager.h"
#include "battle/effects/EffectsManager.h"
#include "battle/scenery/BackgroundChooser.h"
#include "battle/zombies/Zombie.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/tween/Animator.h"
#include "ui/sound/SoundManager.h"

REGISTER_COMPONENT(DestructibleObject)
REGISTER_COMPONENT(ExplodingDestructibleObject)
REGISTER_COMPONENT(FreezingDestructibleObject)

namespace {

constexpr char kExplodeClip[] = "explode";
constexpr float kWreckSeconds = 3;
constexpr float kPropFreezeSeconds = 3;

}  // namespace

void DestructibleObject::Activate() {
    animator->SetSpeed(1);
    animator->Play(kExplodeClip, 0);
    const Ref<ParticleSystem> burst = EffectsManager::instance()->PlayEffect(particles, transform().position());
    BackgroundChooser::TempAttach(&burst->gameObject());
    SoundManager::instance()->PlaySoundEffectWithRandomPitch(sound);
    StartRoutine(ClearAwayLater());
}

Routine DestructibleObject::ClearAwayLater() {
    co_await Seconds(kWreckSeconds);
    Deactivate();
}

void DestructibleObject::Reset() {
    animator->Play(kExplodeClip, 0);
    animator->SetSpeed(0);
}

void DestructibleObject::Deactivate() {
    Reset();
    gameObject().SetActive(false);
}

void ExplodingDestructibleObject::Activate() {
    DestructibleObject::Activate();
    DamageManager::instance()->Explode(transform().position(), damageMultiplier, explosionRange);
}

void FreezingDestructibleObject::Activate() {
    DestructibleObject::Activate();
    const LevelManager& level = *LevelManager::instance();
    for (Zombie* zombie : level.activeZombies) {
        const Vec3 position = zombie->transform().position();
        const bool near = Ground::Distance(position, transform().position()) - zombie->radius < explosionRange;
        if (near && position.x < level.minPositionForTarget)
            zombie->ApplyDebuffStates(ZombieDebuff::Frozen, kPropFreezeSeconds, nullptr, 0);
    }
}
