#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/skeleton/AnimationState.h"
#include "engine/skeleton/BoneRef.h"
#include "engine/skeleton/Skeleton.h"

// A skeleton with its animations, as the components for the world and for the canvas both offer it. While its component
// is active and enabled it advances in every frame, between the update hooks and the late ones, drawn or not. It can be
// used from any creation hook, and while inactive.
class AnimatedSkeleton {
public:
    // Null when it has none; it then shows nothing.
    const SkeletonData* data() const { return data_; }
    // Starts afresh, in the setup pose and with clear tracks. The handlers on state() stay.
    void SetData(const SkeletonData* data, std::string_view skin = "");
    // An empty name is the default skin, and an unknown one throws.
    void SetSkin(std::string_view name);
    void SetSkin(const Skin* skin);
    const Skin& skin() { return skeleton().skin(); }

    AnimationState& state();
    // Null for an unknown name.
    const Animation* FindAnimation(std::string_view name) const { return data_ ? data_->FindAnimation(name) : nullptr; }
    // Moves the animations on and raises their callbacks. With 0 it shows the changes made to the tracks at once.
    void Advance(float seconds);

    // Find gives an empty handle for an unknown name, and Get throws.
    BoneRef FindBone(std::string_view name);
    BoneRef GetBone(std::string_view name);
    SlotRef FindSlot(std::string_view name);
    SlotRef GetSlot(std::string_view name);

    // These undo what code has written. Whatever still plays goes on showing.
    void SetToSetupPose();
    void SetBonesToSetupPose();
    void SetSlotsToSetupPose();

    // Of the puppet alone, not of its object's children. An x of -1 makes it face the other way.
    Vec2 scale() { return skeleton().scale(); }
    void SetScale(Vec2 scale) { skeleton().SetScale(scale); }
    void SetFlipX(bool flipped);

    // Throws when there is no data.
    Skeleton& skeleton();
    Component& host() const { return host_; }
    // From the skeleton's space to its object's.
    virtual Affine Placement() { return {}; }

    // Raised whenever the pose is worked out, after the animations are applied and before the bones are placed.
    Event<Pose&> onPose;
    // Follows onPose, for what only the picture depends on: a listener here does not make an unseen skeleton pose.
    Event<const Pose&> onPoseMade;

protected:
    explicit AnimatedSkeleton(Component& host) : host_(host) {}
    ~AnimatedSkeleton() { StopRunning(); }

    void StartRunning();
    void StopRunning();

    const SkeletonData* data_ = nullptr;
    // How it starts.
    std::string skin_;
    std::string animation_;
    bool loop_ = true;
    bool flipX_ = false;
    bool unscaledTime_ = false;
    AnimationState state_;

private:
    friend void AdvanceSkeletons();

    void Prepare();
    void Rebuild(const Skin* skin);

    Component& host_;
    std::unique_ptr<Skeleton> skeleton_;
    bool prepared = false;
    bool running = false;
};

// The fields of AnimatedSkeleton, for a component that also derives from `Base`, followed by its own.
#define SKELETON_FIELDS(Base, ...)                                                                                     \
    DERIVED_FIELDS(Base, data_, skin_, animation_, loop_, flipX_, unscaledTime_, Keyed("timeScale", state_.timeScale), \
                   Keyed("defaultMix", state_.defaultMix), __VA_ARGS__)
