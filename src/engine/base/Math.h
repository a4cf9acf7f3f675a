#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <limits>
#include <string>
#include <string_view>

#include <glm/geometric.hpp>
#include <glm/gtc/quaternion.hpp>
#include <glm/mat4x4.hpp>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <glm/vec4.hpp>

// The world has x to the right, y up and z away from the viewer. Angles are in degrees. Vectors start at zero, and
// rotations and matrices as the identity.
using Vec2 = glm::vec2;
using Vec3 = glm::vec3;
using Vec4 = glm::vec4;
using Quat = glm::quat;
using Mat4 = glm::mat4;

// An upright rectangle, given by its lower left corner and its size.
struct Rect {
    float x = 0, y = 0, width = 0, height = 0;

    static Rect FromCorners(Vec2 min, Vec2 max) { return {min.x, min.y, max.x - min.x, max.y - min.y}; }

    Vec2 min() const { return {x, y}; }
    Vec2 max() const { return {x + width, y + height}; }
    Vec2 size() const { return {width, height}; }
    Vec2 center() const { return {x + width / 2, y + height / 2}; }
    bool Contains(Vec2 p) const { return p.x >= x && p.x < x + width && p.y >= y && p.y < y + height; }
    bool Overlaps(const Rect& other) const {
        return other.x < x + width && x < other.x + other.width && other.y < y + height && y < other.y + other.height;
    }
    Rect Intersection(const Rect& other) const {
        const Vec2 low = glm::max(min(), other.min());
        return FromCorners(low, glm::max(low, glm::min(max(), other.max())));
    }
    bool operator==(const Rect&) const = default;
};

namespace Math {

inline constexpr float kPi = 3.14159265358979323846f;
inline constexpr float kDegToRad = kPi / 180;
inline constexpr float kRadToDeg = 180 / kPi;

// Toward zero, saturating at the ends of the range; not-a-number gives 0.
template <class Integer>
Integer Truncate(double value) {
    using Limits = std::numeric_limits<Integer>;
    if (std::isnan(value)) return 0;
    if (value >= static_cast<double>(Limits::max())) return Limits::max();
    if (value <= static_cast<double>(Limits::min())) return Limits::min();
    return static_cast<Integer>(value);
}
inline int TruncateToInt(double value) {
    return Truncate<int>(value);
}
inline int64_t TruncateToLong(double value) {
    return Truncate<int64_t>(value);
}
// Halves go to the even neighbour.
inline double Round(double value) {
    return std::nearbyint(value);
}
inline int RoundToInt(double value) {
    return TruncateToInt(Round(value));
}
inline int64_t RoundToLong(double value) {
    return TruncateToLong(Round(value));
}
inline int FloorToInt(double value) {
    return TruncateToInt(std::floor(value));
}
inline int CeilToInt(double value) {
    return TruncateToInt(std::ceil(value));
}

// Unlike std::clamp, this is defined when min exceeds max.
template <class T>
T Clamp(T value, std::type_identity_t<T> min, std::type_identity_t<T> max) {
    return value < min ? min : value > max ? max : value;
}
inline float Clamp01(float value) {
    return Clamp(value, 0, 1);
}

template <class T>
T LerpUnclamped(const T& from, const T& to, float t) {
    return from + (to - from) * t;
}
template <class T>
T Lerp(const T& from, const std::type_identity_t<T>& to, float t) {
    return LerpUnclamped(from, to, Clamp01(t));
}
inline float InverseLerp(float from, float to, float value) {
    return from == to ? 0 : Clamp01((value - from) / (to - from));
}
inline float SmoothStep(float from, float to, float t) {
    t = Clamp01(t);
    return LerpUnclamped(from, to, t * t * (3 - 2 * t));
}
// The value wrapped into [0, length).
inline float Repeat(float value, float length) {
    return value - std::floor(value / length) * length;
}
inline float PingPong(float value, float length) {
    return length - std::abs(Repeat(value, 2 * length) - length);
}
// The shortest turn from one angle to the other, in [-180, 180).
inline float DeltaAngle(float from, float to) {
    return Repeat(to - from + 180, 360) - 180;
}

// A zero vector stays zero.
template <class Vector>
Vector Normalized(const Vector& vector) {
    const float length = glm::length(vector);
    return length > 1e-5f ? vector / length : Vector(0);
}
template <class T>
T MoveTowards(const T& from, const T& to, float step) {
    const float distance = glm::distance(from, to);
    return distance <= step || distance == 0 ? to : from + (to - from) * (step / distance);
}

// Turns about z, then x, then y.
Quat Euler(Vec3 degrees);
Vec3 EulerAngles(const Quat& rotation);
// The rotation that turns +z along `forward`; the identity for a zero vector.
Quat LookRotation(Vec3 forward, Vec3 up = {0, 1, 0});

}  // namespace Math

// Components are written with spaces between them. One number stands for all of them, and a Vec3 may leave z out.
void ParseText(std::string_view text, Vec2& out);
void ParseText(std::string_view text, Vec3& out);
void ParseText(std::string_view text, Vec4& out);
void ParseText(std::string_view text, Rect& out);
std::string ToText(const Vec2& value);
std::string ToText(const Vec3& value);
std::string ToText(const Vec4& value);
std::string ToText(const Rect& value);
