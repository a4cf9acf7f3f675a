#pragma once

#include <optional>

#include "engine/base/Math.h"

// A half-line. Its direction has length 1.
struct Ray {
    Vec3 origin;
    Vec3 direction{0, 0, 1};

    Vec3 GetPoint(float distance) const { return origin + direction * distance; }
};

// The plane through `point` at right angles to `normal`. At first it is the ground.
struct Plane {
    Vec3 normal{0, 1, 0};
    Vec3 point;

    // How far along the ray it is met; nothing when the ray runs beside it or away from it.
    std::optional<float> Raycast(const Ray& ray) const {
        const float approach = glm::dot(ray.direction, normal);
        if (std::abs(approach) < 1e-6f) return std::nullopt;
        const float distance = glm::dot(point - ray.origin, normal) / approach;
        return distance >= 0 ? std::optional(distance) : std::nullopt;
    }
};
