#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/base/OrderedMap.h"
#include "engine/skeleton/Animation.h"
#include "engine/skeleton/Pose.h"
#include "engine/skeleton/Skin.h"

struct BoneData {
    std::string name;
    // Always before the bone itself; -1 for none.
    int parent = -1;
    BonePose setup;
    // Where the limb ends, in the bone's own space.
    Vec2 tip;
    // Half the limb's thickness. Only bones that have one get a body in a ragdoll.
    float radius = 0;
    // How far a ragdoll's joint turns either way.
    float swing = 50;
};

// A place on a bone that shows one attachment at a time.
struct SlotData {
    std::string name;
    int bone = 0;
    // The attachment of the setup pose; empty for none.
    std::string shown;
    Color color;
    float order = 0;
    // Where this slot's pieces sit unless they say otherwise.
    Attachment placement;
};

// Turns bones after the animations have posed them.
struct ConstraintData {
    enum class Kind {
        Aim,    // Turns the bone by the angle through which the target has left its setup position.
        Reach,  // Bends the bone and its parent so that the bone's tip meets the target.
    };

    std::string name;
    Kind kind = Kind::Aim;
    int bone = 0;
    int target = 0;
    float mix = 1;
    // The sign of the bone's angle to its parent when reaching.
    float bend = 1;
};

// What one file under assets/skeletons describes, shared by all who show it and held as `const SkeletonData*`. A
// skeleton that extends another keeps that one's indices, and so shares its skins and animations without copying them.
class SkeletonData {
public:
    // By path under assets/skeletons, without extension. It is read once and lives as long as the program. Find gives
    // null when there is no such file; a broken file throws from both.
    static const SkeletonData* Find(std::string_view name);
    static const SkeletonData* Get(std::string_view name);
    // Every skeleton file, leaving out those that only serve to be included.
    static List<std::string> AllNames();

    const std::string& name() const { return name_; }
    // How many units of a picture cover one unit of the skeleton.
    float pixelsPerUnit() const { return pixelsPerUnit_; }
    const List<BoneData>& bones() const { return bones_; }
    const List<SlotData>& slots() const { return slots_; }
    const List<ConstraintData>& constraints() const { return constraints_; }
    List<const Skin*> skins() const;
    List<const Animation*> animations() const;
    // Stands in wherever the worn skin has no attachment.
    const Skin& defaultSkin() const { return *defaultSkin_; }

    // Whether every bone, slot and constraint that the animation moves exists here.
    bool Fits(const Animation& animation) const;

    // These give -1 or null for an unknown name.
    int FindBone(std::string_view name) const;
    int FindSlot(std::string_view name) const;
    const Animation* FindAnimation(std::string_view name) const;
    // "a+b" is skin b worn over skin a.
    const Skin* FindSkin(std::string_view name) const;

    // These throw for an unknown name.
    int GetBone(std::string_view name) const;
    int GetSlot(std::string_view name) const;
    int GetConstraint(std::string_view name) const;
    const Animation* GetAnimation(std::string_view name) const;
    const Skin* GetSkin(std::string_view name) const;
    // A named pose, or else an animation.
    const Animation* GetPose(std::string_view name) const;

private:
    friend class SkeletonReader;

    [[noreturn]] void ThrowUnknown(std::string_view kind, std::string_view name) const;

    std::string name_;
    float pixelsPerUnit_ = 32;
    List<BoneData> bones_;
    List<SlotData> slots_;
    List<ConstraintData> constraints_;
    const Skin* defaultSkin_ = nullptr;
    OrderedMap<std::string, std::shared_ptr<const Skin>> skins_;
    OrderedMap<std::string, std::shared_ptr<const Animation>> animations_;
    OrderedMap<std::string, std::shared_ptr<const Animation>> poses;
    mutable OrderedMap<std::string, std::shared_ptr<const Skin>> combinedSkins;
};

// Empty text is no skeleton, and an unknown name throws.
void ParseText(std::string_view text, const SkeletonData*& out);
std::string ToText(const SkeletonData* data);
