/*
 * Binds a bone, either from a handle passed to Follow or by name in OnStart, then copies its place
 * and, if wanted, its rotation onto the object at each late update.
 */
#include "engine/skeleton/BoneFollower.h"

#include "engine/skeleton/AnimatedSkeleton.h"

REGISTER_COMPONENT(BoneFollower)

void BoneFollower::Follow(BoneRef bone) {
    bone_ = bone ? bone.name() : "";
    followed = bone;
    OnLateUpdate();
}

void BoneFollower::OnStart() {
    // A bone already given to Follow wins over the named one.
    if (followed || bone_.empty()) return;
    for (Ref<GameObject> object = skeleton ? skeleton : gameObject().parent(); object; object = object->parent()) {
        if (auto* found = object->FindComponent<AnimatedSkeleton>()) return Follow(found->GetBone(bone_));
    }
    throw GameError(fmt::format("there is no skeleton whose bone \"{}\" could be followed", bone_));
}

void BoneFollower::OnLateUpdate() {
    if (!followed) return;
    transform().SetPosition(followed.TransformPoint(offset));
    if (followRotation) transform().SetRotation(followed.worldRotation());
}
