#pragma once

#include <optional>
#include <string>

#include "engine/physics/RigidWorld.h"
#include "engine/scene/Component.h"
#include "engine/skeleton/Pose.h"

class SkeletonData;
class WorldSkeleton;

// Lets the skeleton on or above its object fall limp. Each bone that has a radius becomes a body in the world's x-y
// plane, and the other bones ride on their parents. Ragdolls do not meet one another, as they lie in different lanes.
class Ragdoll : public Component {
public:
    ~Ragdoll() override;

    // How many ragdolls are applied, in the whole game.
    static int appliedCount();

    // Builds the bodies from the pose that shows, in place of any earlier ones. `breakApart` leaves out every joint.
    void Apply(bool breakApart = false);
    // Hands the bones back to the animations. Does nothing unless it is applied.
    void Remove();
    bool isApplied() const { return world.has_value(); }

    // Named after their bones, parents first.
    const List<RigidBody>& bodies() const { return bodies_; }

    FIELDS(startingBone, breakList, boneMass, gravity, groundHeight)

    // Empty for the whole skeleton.
    std::string startingBone;
    // The bones that are not joined to the body above them.
    List<std::string> breakList;
    float boneMass = 20;
    float gravity = 70;
    float groundHeight = 0;

protected:
    void OnUpdate() override;
    void OnDestroy() override { Remove(); }

private:
    struct Limb {
        int bone = 0;
        // From the bone's space to its body's.
        Affine boneToBody;
    };

    void AddLimb(int bone, bool breakApart);
    void PinBones();

    Ref<WorldSkeleton> puppet;
    const SkeletonData* data = nullptr;
    std::optional<RigidWorld> world;
    List<RigidBody> bodies_;
    List<Limb> limbs;
    Affine skeletonToPlane;
};
