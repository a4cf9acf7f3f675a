#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <span>
#include <vector>

#include "engine/skeleton/SkeletonData.h"

class Batcher;
struct Paint;

// One puppet. Its pose is its rest pose, which starts as the setup pose and which code may change, with the layers of
// its animations on top. The pose is only worked out when someone reads it, and depends on nothing but those two, so
// it is the same whether or not the skeleton is ever drawn.
class Skeleton {
public:
    explicit Skeleton(const SkeletonData& data);

    const SkeletonData& data() const { return data_; }

    const Skin& skin() const { return *skin_; }
    // Slots keep what they were told to show, in the new skin's version. Null is the default skin.
    void SetSkin(const Skin* skin);
    // From the worn skin, or else the default skin; null when neither has it.
    const Attachment* FindAttachment(int slot, std::string_view name) const;

    // Mirrors and stretches the whole skeleton about its origin.
    Vec2 scale() const { return scale_; }
    void SetScale(Vec2 scale) { scale_ = scale; }

    void SetBonesToSetupPose();
    void SetSlotsToSetupPose();
    void SetLayers(std::span<const PoseLayer> layers);
    BonePose& EditRest(int bone);
    void SetSlotColor(int slot, Color color);
    void SetAttachment(int slot, std::shared_ptr<const Attachment> attachment);
    // Holds a bone at a place in the skeleton, whatever its parent and the animations do, until given nothing.
    void Pin(int bone, std::optional<Affine> place);
    // Runs after the animations are applied and before the bones are placed, and may change the pose that it is given.
    void SetPoseHook(std::function<void(Pose&)> hook);

    const Pose& pose();
    // From the bone's space to the skeleton's, before `scale`.
    const Affine& PlaceOf(int bone);
    // Around everything that shows, after `scale`.
    Rect Bounds();
    // In the batcher's current space, with the skeleton's origin taken to `placement`.
    void Draw(Batcher& batcher, const Paint& paint, const Affine& placement = {});

    // The slots from back to front, in the current pose, which the two below then describe.
    const std::vector<int>& SlotsInDrawOrder();
    // Null when the slot shows nothing.
    const Sprite* SpriteOf(int slot);
    // Of the picture in a slot that shows one, anticlockwise from its lower left.
    std::array<Vec2, 4> CornersOf(int slot, const Affine& placement) const;

private:
    struct Recolored {
        const Sprite* from = nullptr;
        const Sprite* to = nullptr;
    };

    void Refresh();
    void ApplyTrack(std::span<const PoseLayer> track);
    void Apply(const PoseLayer& layer, Pose& pose) const;
    void PlaceBone(size_t bone);
    void Turn(int bone, float degrees);
    void Aim(const ConstraintData& constraint, float mix);
    void Reach(const ConstraintData& constraint, float mix);

    const SkeletonData& data_;
    const Skin* skin_;
    Vec2 scale_{1, 1};
    Pose rest;
    // Keeps alive what code has put into a slot; nothing where the slot shows its setup attachment.
    std::vector<std::optional<std::shared_ptr<const Attachment>>> chosen;
    std::vector<PoseLayer> layers_;
    std::vector<std::optional<Affine>> pins;
    std::function<void(Pose&)> poseHook;

    bool stale = true;
    Pose pose_;
    std::vector<Affine> places;
    Pose belowTrack, fadingIn;
    std::vector<char> turned;
    std::vector<int> drawOrder;
    std::vector<Recolored> recolored;
};
