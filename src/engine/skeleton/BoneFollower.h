#pragma once

#include <string>

#include "engine/skeleton/BoneRef.h"

// Keeps its object on a bone, after the skeletons have moved in each frame. It rests once the skeleton is gone.
class BoneFollower : public Component {
public:
    // Goes there at once. An empty handle stops the following.
    void Follow(BoneRef bone);

    FIELDS(skeleton, bone_, offset, followRotation)

    // In the bone's space.
    Vec2 offset;
    bool followRotation = true;

protected:
    void OnStart() override;
    void OnLateUpdate() override;

private:
    // The bone that a template names, on the skeleton of the object given, or else on the nearest one above.
    Ref<GameObject> skeleton;
    std::string bone_;
    BoneRef followed;
};
