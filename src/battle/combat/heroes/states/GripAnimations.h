#pragma once

#include <string_view>

#include "engine/base/List.h"

class AnimatedSkeleton;
class Animation;
class Weapon;

// One move, such as "idle" or "attack", in each way of holding a weapon: "ranged_idle_rifle", "melee_idle_stab"...
class GripAnimations {
public:
    GripAnimations(const AnimatedSkeleton& puppet, std::string_view move);

    // Null for a weapon without a grip, and where the puppet lacks the animation.
    const Animation* For(const Weapon* weapon) const;

private:
    List<const Animation*> ranged;
    List<const Animation*> melee;
};
