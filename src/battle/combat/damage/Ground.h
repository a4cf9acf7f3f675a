#pragma once

#include "engine/base/Math.h"

// Measures on the battlefield's ground, where height does not count.
namespace Ground {

inline Vec3 Flat(Vec3 point) {
    return {point.x, 0, point.z};
}

inline float Distance(Vec3 from, Vec3 to) {
    return glm::length(Flat(to - from));
}

// A unit vector; zero when one point is above the other.
inline Vec3 Direction(Vec3 from, Vec3 to) {
    return Math::Normalized(Flat(to - from));
}

}  // namespace Ground
