#include "battle/effects/EffectsManager.h"

#include "core/pools/PoolManager.h"
#include "engine/particles/ParticleSystem.h"

REGISTER_COMPONENT(EffectsManager)

namespace {

Vec3 AnchorPosition(const Transform& target, const BoneRef& bone) {
    return bone ? bone.worldPosition() : target.position();
}

}  // namespace

void EffectsManager::PlayEffect(ParticleSystem* particles, float time) {
    particles->Play();
    StartRoutine(ReleaseAfter(particles, time));
}

Ref<ParticleSystem> EffectsManager::PlayEffect(GameObject* g, Vec3 targetPos) {
    const Ref<ParticleSystem> particles = PoolManager::Get(g)->GetComponent<ParticleSystem>();
    particles->stopAction = ParticleSystem::StopAction::Deactivate;
    particles->transform().SetPosition(targetPos);
    particles->Play();
    return particles;
}

Ref<ParticleSystem> EffectsManager::PlayEffect(GameObject* g, Transform* targetTransform, bool followTransform,
                                               BoneRef boneToFollow) {
    const Ref<ParticleSystem> particles = PlayEffect(g, AnchorPosition(*targetTransform, boneToFollow));
    if (followTransform) AddFollowTransforms({&particles->transform(), targetTransform, boneToFollow});
    return particles;
}

void EffectsManager::AddFollowTransforms(FollowPair followPair) {
    followTransforms.push_back(std::move(followPair));
}

void EffectsManager::OnLateUpdate() {
    followTransforms.RemoveIf([](const FollowPair& pair) {
        return !pair.particles || !pair.particles->gameObject().activeSelf() || !pair.targetTransform;
    });
    for (const FollowPair& pair : followTransforms) {
        pair.particles->SetPosition(AnchorPosition(*pair.targetTransform, pair.bone));
    }
}

Routine EffectsManager::ReleaseAfter(SpawnRef<ParticleSystem> particles, float time) {
    co_await Seconds(time);
    if (particles) PoolManager::Release(&particles->gameObject());
}
