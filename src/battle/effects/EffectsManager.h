#pragma once

#include "core/singletons/LoomSingleton.h"
#include "engine/skeleton/BoneRef.h"

class ParticleSystem;

// An effect that sticks to something that moves: to the bone if there is one, else to the target's origin.
struct FollowPair {
    SpawnRef<Transform> particles;
    Ref<Transform> targetTransform;
    BoneRef bone;
};

// Plays the particle effects of the battle out of pools, and keeps those that stick to someone in step with them.
class EffectsManager : public LoomSingleton<EffectsManager> {
public:
    // Plays an effect that the caller took from a pool and placed, and releases it after that much game time.
    void PlayEffect(ParticleSystem* particles, float time);
    // These play a pooled copy of a template, whose root must be a particle system. It releases itself when it is done.
    Ref<ParticleSystem> PlayEffect(GameObject* g, Vec3 targetPos);
    Ref<ParticleSystem> PlayEffect(GameObject* g, Transform* targetTransform, bool followTransform,
                                   BoneRef boneToFollow = {});

    // It follows until the effect is switched off or the target is destroyed.
    void AddFollowTransforms(FollowPair followPair);

private:
    void OnLateUpdate() override;
    Routine ReleaseAfter(SpawnRef<ParticleSystem> particles, float time);

    List<FollowPair> followTransforms;
};
