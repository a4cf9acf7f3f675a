#pragma once

#include <vector>

#include "engine/base/Color.h"
#include "engine/base/Math.h"

class Animation;
struct Attachment;

// A transform of the plane, given by where it takes the two axes and the origin.
struct Affine {
    Vec2 x{1, 0};
    Vec2 y{0, 1};
    Vec2 origin;

    static Affine From(Vec2 position, float degrees, Vec2 scale = {1, 1}) {
        if (degrees == 0) return {{scale.x, 0}, {0, scale.y}, position};
        const float cos = std::cos(degrees * Math::kDegToRad), sin = std::sin(degrees * Math::kDegToRad);
        return {{cos * scale.x, sin * scale.x}, {-sin * scale.y, cos * scale.y}, position};
    }

    Vec2 Direction(Vec2 v) const { return {x.x * v.x + y.x * v.y, x.y * v.x + y.y * v.y}; }
    Vec2 Point(Vec2 p) const { return Direction(p) + origin; }
    Affine operator*(const Affine& inner) const {
        return {Direction(inner.x), Direction(inner.y), Point(inner.origin)};
    }
    bool mirrors() const { return x.x * y.y < x.y * y.x; }
};

// Anticlockwise from +x.
inline float DegreesOf(Vec2 direction) {
    return std::atan2(direction.y, direction.x) * Math::kRadToDeg;
}

// Relative to the bone's parent.
struct BonePose {
    Vec2 position;
    float rotation = 0;
    Vec2 scale{1, 1};
};

struct SlotPose {
    const Attachment* attachment = nullptr;
    Color color;
    // Higher is drawn later.
    float order = 0;
};

// Everything about a skeleton that an animation can change.
struct Pose {
    std::vector<BonePose> bones;
    std::vector<SlotPose> slots;
    std::vector<float> constraintMixes;
};

// One animation's share in a pose. A track gives one layer, and more while it is fading from one animation to another.
struct PoseLayer {
    // Null for an empty animation.
    const Animation* animation = nullptr;
    int track = 0;
    float time = 0;
    float weight = 1;
    // How far this layer has taken over from the earlier ones of its track.
    float fade = 1;
    bool additive = false;
};
