/*
 * Reads and changes one bone or slot through a handle that keeps its component, the data it was
 * made from and an index. Access starts at owner(), which throws for an empty handle, and index()
 * then finds the part in the component's present data. Local values are read from the animated
 * pose but written to the rest pose, so a value read back can differ from the one written.
 */
#include "engine/skeleton/BoneRef.h"

#include "engine/skeleton/AnimatedSkeleton.h"

SkeletonPartRef::SkeletonPartRef(AnimatedSkeleton& owner, int index)
    : host(&owner.host()), data(owner.data()), index_(index), owner_(&owner) {}

AnimatedSkeleton& SkeletonPartRef::owner() const {
    // owner_ is a bare pointer that outlives its component, so host is asked before owner_ is
    // used.
    if (!*this) throw GameError("an empty bone or slot was used");
    return *owner_;
}

Skeleton& SkeletonPartRef::skeleton() const {
    return owner().skeleton();
}

const std::string& BoneRef::name() const {
    // Called only for its throw: a default handle has null data and index -1.
    owner();
    return data->bones()[index_].name;
}

// index_ counts in the data that the handle was made with. Bone 3 there may be bone 5 in other
// data, so the name is looked up again when the two differ.
int BoneRef::index() const {
    const SkeletonData& current = skeleton().data();
    return &current == data ? index_ : current.GetBone(name());
}

Affine BoneRef::place() const {
    return owner().Placement() * Affine::From({}, 0, skeleton().scale()) * skeleton().PlaceOf(index());
}

Vec3 BoneRef::TransformPoint(Vec2 point) const {
    const Vec2 inObject = place().Point(point);
    return host->transform().TransformPoint({inObject, 0});
}

Quat BoneRef::worldRotation() const {
    const Vec2 axis = place().x;
    const Transform& transform = host->transform();
    // Scaling the axis first lets a mirrored object change the angle: 30 degrees under a scale of
    // (-1, 1) becomes 150.
    return transform.rotation() * Math::Euler({0, 0, DegreesOf(axis * Vec2(transform.worldScale()))});
}

Vec2 BoneRef::skeletonPosition() const {
    return place().origin;
}

float BoneRef::skeletonRotation() const {
    return DegreesOf(place().x);
}

Vec2 BoneRef::localPosition() const {
    return skeleton().pose().bones[index()].position;
}

float BoneRef::localRotation() const {
    return skeleton().pose().bones[index()].rotation;
}

Vec2 BoneRef::localScale() const {
    return skeleton().pose().bones[index()].scale;
}

void BoneRef::SetLocalPosition(Vec2 position) const {
    skeleton().EditRest(index()).position = position;
}

void BoneRef::SetLocalRotation(float degrees) const {
    skeleton().EditRest(index()).rotation = degrees;
}

void BoneRef::SetLocalScale(Vec2 scale) const {
    skeleton().EditRest(index()).scale = scale;
}

const std::string& SlotRef::name() const {
    owner();
    return data->slots()[index_].name;
}

int SlotRef::index() const {
    const SkeletonData& current = skeleton().data();
    return &current == data ? index_ : current.GetSlot(name());
}

BoneRef SlotRef::bone() const {
    return {owner(), skeleton().data().slots()[index()].bone};
}

const Attachment* SlotRef::attachment() const {
    return skeleton().pose().slots[index()].attachment;
}

void SlotRef::SetAttachment(std::shared_ptr<const Attachment> attachment) const {
    skeleton().SetAttachment(index(), std::move(attachment));
}

std::shared_ptr<const Attachment> SlotRef::FindAttachment(std::string_view name) const {
    const Attachment* found = skeleton().FindAttachment(index(), name);
    // The pieces of skins live as long as the program, so the pointer need own nothing.
    return {std::shared_ptr<void>(), found};
}

void SlotRef::Show(std::string_view attachmentName) const {
    auto found = FindAttachment(attachmentName);
    // Thrown before the slot is touched, so a wrong name leaves it as it was.
    if (!found && !attachmentName.empty()) {
        throw GameError(fmt::format("the slot \"{}\" has no piece \"{}\"", name(), attachmentName));
    }
    SetAttachment(std::move(found));
}

const Skin::Attachments& SlotRef::defaultAttachments() const {
    return skeleton().data().defaultSkin().AttachmentsOf(index());
}

Color SlotRef::color() const {
    return skeleton().pose().slots[index()].color;
}

void SlotRef::SetColor(Color color) const {
    skeleton().SetSlotColor(index(), color);
}
