#include "battle/powerups/TapBoostManager.h"

#include "battle/effects/EffectsManager.h"
#include "core/pools/PoolManager.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/render/Camera.h"

REGISTER_COMPONENT(TapBoostManager)

namespace {
constexpr int kTapPoolSize = 10;
constexpr int kBoostedPoolSize = 4;
constexpr float kTapEffectSeconds = 1;
}  // namespace

void TapBoostManager::OnCreate() {
    LoomSingleton::OnCreate();
    for (GameObject* source : {tapParticles, flyParticles, receiveParticles}) {
        if (source) PoolManager::instance()->CreatePool(source, kTapPoolSize);
    }
    if (boostedParticles) PoolManager::instance()->CreatePool(boostedParticles, kBoostedPoolSize);
}

void TapBoostManager::ReceiveTap(Vec2 position) {
    const Ray ray = Camera::main()->ScreenPointToRay(position);
    const std::optional<float> distance = Plane{.normal = {0, 0, -1}}.Raycast(ray);
    if (!distance) return;
    const Ref<GameObject> effect = PoolManager::Get(tapParticles);
    effect->transform().SetPosition(ray.GetPoint(*distance));
    EffectsManager::instance()->PlayEffect(effect->GetComponent<ParticleSystem>(), kTapEffectSeconds);
}
