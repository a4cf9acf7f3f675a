// Component.h includes this file at its end, so the guard has to come after the include.
#include "engine/scene/Component.h"

#ifndef GRAVEWILD_TRANSFORM_H
#define GRAVEWILD_TRANSFORM_H

// Where an object stands, relative to its parent and in the world. World values are worked out when they are read.
// The hierarchy itself belongs to GameObject.
class Transform : public Component {
public:
    Vec3 localPosition() const { return localPosition_; }
    Quat localRotation() const { return localRotation_; }
    Vec3 localScale() const { return localScale_; }
    virtual void SetLocalPosition(Vec3 position);
    void SetLocalRotation(Quat rotation);
    void SetLocalScale(Vec3 scale);
    void SetLocalEulerAngles(Vec3 degrees) { SetLocalRotation(Math::Euler(degrees)); }

    Vec3 position() const { return parent_ ? Vec3(localToWorld()[3]) : localPosition_; }
    Quat rotation() const { return parent_ ? parent_->rotation() * localRotation_ : localRotation_; }
    Vec3 eulerAngles() const { return Math::EulerAngles(rotation()); }
    // The product of the scales above it; exact unless a stretched ancestor has a turned child.
    Vec3 worldScale() const { return parent_ ? parent_->worldScale() * localScale_ : localScale_; }
    void SetPosition(Vec3 position);
    void SetRotation(Quat rotation);
    void SetEulerAngles(Vec3 degrees) { SetRotation(Math::Euler(degrees)); }
    void SetWorldScale(Vec3 scale);

    Vec3 right() const { return rotation() * Vec3(1, 0, 0); }
    Vec3 up() const { return rotation() * Vec3(0, 1, 0); }
    Vec3 forward() const { return rotation() * Vec3(0, 0, 1); }

    // Moves it in the world's axes.
    void Translate(Vec3 offset) { SetPosition(position() + offset); }
    // Turns it about its own axes.
    void Rotate(Vec3 degrees) { SetLocalRotation(localRotation_ * Math::Euler(degrees)); }
    void LookAt(Vec3 target, Vec3 up = {0, 1, 0}) { SetRotation(Math::LookRotation(target - position(), up)); }

    const Mat4& localToWorld() const {
        if (stale_) Recompute();
        return localToWorld_;
    }
    Vec3 TransformPoint(Vec3 local) const { return localToWorld() * Vec4(local, 1); }
    // An axis with a scale of zero gives 0.
    Vec3 InverseTransformPoint(Vec3 world) const;

    bool isRect() const { return isRect_; }
    // Takes over the local values of a transform of the same kind.
    virtual void CopyFrom(const Transform& other);

protected:
    Transform* parentTransform() const { return parent_; }
    virtual void Link(Transform* parent);

    bool isRect_ = false;

private:
    friend class Lifecycle;

    void MarkStale();
    void Recompute() const;

    mutable bool stale_ = true;
    Transform* parent_ = nullptr;
    Vec3 localPosition_;
    Quat localRotation_;
    Vec3 localScale_{1};
    mutable Mat4 localToWorld_;
};

#endif
