#pragma once

#include "engine/scene/Component.h"
#include "engine/skeleton/BoneRef.h"

// The ellipse under a hero. It widens with the pose and slides toward the limbs that are near the ground. The puppet
// is looked for below its grandparent; without one of the known bones the shadow stays as it is.
class DynamicShadow : public Component {
private:
    void OnStart() override;
    void OnLateUpdate() override;

    List<BoneRef> bones;
};
