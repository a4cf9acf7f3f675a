#include "battle/zombies/ZombieCommon.h"

#include "battle/effects/EffectsManager.h"
#include "battle/effects/HealthBarColor.h"
#include "core/pools/PoolManager.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/render/renderers/SpriteRenderer.h"
#include "engine/skeleton/Pose.h"
#include "engine/skeleton/SkeletonData.h"
#include "engine/skeleton/WorldSkeleton.h"

REGISTER_COMPONENT(ZombieCommon)

namespace {

constexpr float kFullHealthBarScale = 115.43f;
constexpr float kDebuffParticleSeconds = 2;

}  // namespace

void ZombieCommon::OnCreate() {
    for (GameObject* icon : EffectsBar->children()) {
        if (const auto kind = TryParseEnum<ZombieDebuff>(icon->name()))
            supportedDebuffs.push_back({icon->GetComponent<SpriteRenderer>(), *kind});
    }
    const float height = skel->GetBone("HEALTHBAR").skeletonPosition().y * skel->transform().localScale().y;
    bars->SetLocalPosition({0, height, 0});
    bodyBone = skel->data()->GetBone("body");
    skel->onPoseMade.Add(this, &ZombieCommon::FollowBody);
}

// Asking for the bone in every frame would pose every zombie, drawn or not. This rides on the poses made anyway.
void ZombieCommon::FollowBody(const Pose& pose) {
    const float x = pose.bones[bodyBone].position.x * skel->scale().x * skel->transform().localScale().x;
    if (x != rotationRoot->localPosition().x) rotationRoot->SetLocalPosition({x, 0, 0});
}

void ZombieCommon::SetStandingOffset(Vec3 offset) {
    if (offset == standingOffset_) return;
    standingOffset_ = offset;
    transform().SetLocalPosition(offset);
    skel->transform().SetLocalPosition(offset);
}

void ZombieCommon::SetHealthBar(float fraction) {
    if (fraction == shownHealth) return;
    shownHealth = fraction;
    HealthBar->transform().SetLocalScale({Math::Clamp01(fraction) * kFullHealthBarScale, 1, 1});
    HealthBar->color = HealthBarColor(fraction);
}

void ZombieCommon::ShowHealthBar(bool shown) {
    HealthBar->gameObject().parent()->SetActive(shown);
    shadow->SetActive(shown);
}

void ZombieCommon::ShowEffects(DebuffSet effects) {
    if (effects == shownEffects) return;
    shownEffects = effects;
    EffectsBar->SetActive(effects != 0);
    float width = 0;
    for (const auto& [renderer, kind] : supportedDebuffs) {
        const bool shown = (effects & DebuffBits(kind)) != 0;
        renderer->gameObject().SetActive(shown);
        if (!shown) continue;
        renderer->transform().SetLocalPosition({width - renderer->bounds().x, 0, 0});
        width += renderer->bounds().width;
    }
    EffectsBar->transform().SetLocalPosition({-width / 2, EffectsBar->transform().localPosition().y, 0});
}

void ZombieCommon::PlayDebuffParticle(ZombieDebuff kind) {
    GameObject* source = kind > ZombieDebuff::None ? EffectsVisuals->Find(EnumName(kind)).get() : nullptr;
    if (!source) return;
    PoolManager::instance()->CreatePool(source, 1);
    const Ref<GameObject> effect = PoolManager::Get(source);
    effect->transform().SetPosition(bars->position());
    EffectsManager::instance()->AddFollowTransforms({&effect->transform(), bars});
    EffectsManager::instance()->PlayEffect(effect->GetComponent<ParticleSystem>(), kDebuffParticleSeconds);
}
