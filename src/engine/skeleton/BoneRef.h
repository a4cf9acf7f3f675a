#pragma once

#include <memory>
#include <string_view>

#include "engine/scene/Component.h"
#include "engine/skeleton/SkeletonData.h"

class AnimatedSkeleton;
class Skeleton;

// What handles to bones and slots share. They read as empty once their component is destroyed, throw when used empty,
// and follow their name into other data that the component is given.
class SkeletonPartRef {
public:
    explicit operator bool() const { return host.get() != nullptr; }
    bool operator==(const SkeletonPartRef& other) const { return owner_ == other.owner_ && index_ == other.index_; }

protected:
    SkeletonPartRef() = default;
    SkeletonPartRef(AnimatedSkeleton& owner, int index);

    AnimatedSkeleton& owner() const;
    Skeleton& skeleton() const;

    Ref<Component> host;
    const SkeletonData* data = nullptr;
    int index_ = -1;

private:
    AnimatedSkeleton* owner_ = nullptr;
};

// One bone of one skeleton. It reads the animated pose. It writes the rest pose, to which the animations' keys are
// added, so what is written lasts until the setup pose is restored.
class BoneRef : public SkeletonPartRef {
public:
    BoneRef() = default;
    BoneRef(AnimatedSkeleton& owner, int index) : SkeletonPartRef(owner, index) {}

    const std::string& name() const;

    Vec3 worldPosition() const { return TransformPoint({}); }
    Quat worldRotation() const;
    // From the bone's own space to the world.
    Vec3 TransformPoint(Vec2 point) const;
    // In the space of the skeleton's object. The angle is that of the bone's x axis.
    Vec2 skeletonPosition() const;
    float skeletonRotation() const;

    // Relative to the parent bone.
    Vec2 localPosition() const;
    float localRotation() const;
    Vec2 localScale() const;
    void SetLocalPosition(Vec2 position) const;
    void SetLocalRotation(float degrees) const;
    void SetLocalScale(Vec2 scale) const;

private:
    int index() const;
    Affine place() const;
};

// One slot of one skeleton. What is set here shows wherever no animation keys the slot, until the slots go back to the
// setup pose.
class SlotRef : public SkeletonPartRef {
public:
    SlotRef() = default;
    SlotRef(AnimatedSkeleton& owner, int index) : SkeletonPartRef(owner, index) {}

    const std::string& name() const;
    int index() const;
    BoneRef bone() const;

    // What shows now; null for nothing.
    const Attachment* attachment() const;
    // Null shows nothing.
    void SetAttachment(std::shared_ptr<const Attachment> attachment) const;
    // From the worn skin or else the default one; null when neither has it.
    std::shared_ptr<const Attachment> FindAttachment(std::string_view name) const;
    // An empty name shows nothing, and an unknown one throws.
    void Show(std::string_view name) const;
    const Skin::Attachments& defaultAttachments() const;

    Color color() const;
    void SetColor(Color color) const;
};
