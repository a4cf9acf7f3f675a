#include "battle/combat/weapons/WeaponVisuals.h"

#include "battle/combat/weapons/Bullet.h"
#include "battle/effects/EffectsManager.h"
#include "core/pools/PoolManager.h"
#include "engine/particles/ParticleSystem.h"

REGISTER_COMPONENT(RangedWeaponVisuals)
REGISTER_COMPONENT(MeleeWeaponVisuals)

namespace {

constexpr int kSmallEffectPool = 20;
constexpr int kLargeEffectPool = 40;
constexpr float kImpactSeconds = 2;
constexpr Vec3 kTowardCamera{0, 0, -0.5f};

void CreateEffectPool(GameObject* source, int size) {
    if (source && PoolManager::exists()) PoolManager::instance()->CreatePool(source, size);
}

}  // namespace

Routine RangedWeaponVisuals::CreateEffectPools() {
    CreateEffectPool(shellCasingEffect, kLargeEffectPool);
    for (const Effects& entry : effects) {
        CreateEffectPool(entry.tracerPrefab, kSmallEffectPool);
        CreateEffectPool(entry.muzzlePrefab, kSmallEffectPool);
        CreateEffectPool(entry.impactPrefab, kLargeEffectPool);
        co_await NextFrame();
    }
}

const RangedWeaponVisuals::Effects* RangedWeaponVisuals::For(WeaponEffectType type) const {
    if (effects.empty()) return nullptr;
    const int index = static_cast<int>(type);
    return &effects[effects.HasIndex(index) ? index : 0];
}

Routine MeleeWeaponVisuals::CreateEffectPools() {
    CreateEffectPool(impactZombieParticles, kSmallEffectPool);
    CreateEffectPool(impactGroundParticles, kSmallEffectPool);
    co_await NextFrame();
}

GameObject* WeaponVisuals::Play(GameObject* source, Vec3 position, float seconds) {
    if (!source) return nullptr;
    const Ref<GameObject> effect = PoolManager::Get(source);
    effect->transform().SetPosition(position);
    EffectsManager::instance()->PlayEffect(effect->GetComponent<ParticleSystem>(), seconds);
    return effect;
}

void WeaponVisuals::PlayImpact(GameObject* source, Vec3 position) {
    Play(source, position + kTowardCamera, kImpactSeconds);
}
