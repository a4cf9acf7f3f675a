/*
 * Stores local values and derives the world matrix from them on demand. Every setter ends in
 * MarkStale, and the world setters first convert into the parent's space.
 */
#include "engine/scene/Transform.h"

REGISTER_COMPONENT(Transform)

namespace {

// An axis divided by zero gives 0 instead of infinity: (6, 4, 5) by (2, 0, 1) is (3, 0, 5).
Vec3 DivideOrZero(Vec3 value, Vec3 by) {
    for (int axis = 0; axis < 3; ++axis) value[axis] = by[axis] == 0 ? 0 : value[axis] / by[axis];
    return value;
}

}  // namespace

void Transform::SetLocalPosition(Vec3 position) {
    localPosition_ = position;
    MarkStale();
}

void Transform::SetLocalRotation(Quat rotation) {
    localRotation_ = rotation;
    MarkStale();
}

void Transform::SetLocalScale(Vec3 scale) {
    localScale_ = scale;
    MarkStale();
}

void Transform::SetPosition(Vec3 position) {
    SetLocalPosition(parent_ ? parent_->InverseTransformPoint(position) : position);
}

void Transform::SetRotation(Quat rotation) {
    // The conjugate is the inverse only for rotations of unit length.
    SetLocalRotation(parent_ ? glm::conjugate(parent_->rotation()) * rotation : rotation);
}

void Transform::SetWorldScale(Vec3 scale) {
    SetLocalScale(parent_ ? DivideOrZero(scale, parent_->worldScale()) : scale);
}

Vec3 Transform::InverseTransformPoint(Vec3 world) const {
    const Vec3 inParent = parent_ ? parent_->InverseTransformPoint(world) : world;
    // Undoes position, rotation and scale in the reverse of the order in which Recompute applies
    // them.
    return DivideOrZero(glm::conjugate(localRotation_) * (inParent - localPosition_), localScale_);
}

void Transform::CopyFrom(const Transform& other) {
    localPosition_ = other.localPosition_;
    localRotation_ = other.localRotation_;
    localScale_ = other.localScale_;
    MarkStale();
}

// Local values stay as they are, so a new parent can move the object in the world.
void Transform::Link(Transform* parent) {
    parent_ = parent;
    MarkStale();
}

void Transform::MarkStale() {
    // Below a stale transform everything is stale already.
    if (std::exchange(stale_, true)) return;
    for (GameObject* child : gameObject().children()) child->transform().MarkStale();
}

void Transform::Recompute() const {
    Mat4 local = localRotation_ == Quat() ? Mat4() : glm::mat4_cast(localRotation_);
    for (int axis = 0; axis < 3; ++axis) local[axis] *= localScale_[axis];
    local[3] = Vec4(localPosition_, 1);
    // Reading the parent's matrix refreshes it first, so nothing fresh lies below a stale
    // transform; MarkStale relies on this to stop early.
    localToWorld_ = parent_ ? parent_->localToWorld() * local : local;
    stale_ = false;
}
