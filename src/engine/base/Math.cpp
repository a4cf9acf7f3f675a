/*
 * Converts between quaternions and Euler angles in degrees, builds a rotation from a direction,
 * and reads and writes vectors and rectangles as text. Euler and EulerAngles rely on the same
 * order of axes, so a change to one needs the matching change to the other. The ParseText
 * overloads share ParseComponents and take as many of its four components as they need.
 */
#include "engine/base/Math.h"

#include <fmt/format.h>

#include "engine/base/Errors.h"
#include "engine/base/Strings.h"

namespace {

Vec4 ParseComponents(std::string_view text, size_t fewest, size_t most) {
    const auto words = Strings::Words(text);
    if (words.size() != 1 && (words.size() < fewest || words.size() > most)) {
        throw GameError(fmt::format("\"{}\" is not {} numbers", text, most));
    }
    // A single number fills every component: "2" read as a Vec3 gives 2 2 2.
    if (words.size() == 1) return Vec4(Strings::Parse<float>(words[0]));
    Vec4 components;
    for (size_t i = 0; i < words.size(); ++i) components[static_cast<int>(i)] = Strings::Parse<float>(words[i]);
    return components;
}

}  // namespace

Quat Math::Euler(Vec3 degrees) {
    const Vec3 radians = degrees * kDegToRad;
    // The rightmost factor acts first, so the turn is about z, then x, then y.
    return glm::angleAxis(radians.y, Vec3(0, 1, 0)) * glm::angleAxis(radians.x, Vec3(1, 0, 0)) *
           glm::angleAxis(radians.z, Vec3(0, 0, 1));
}

Vec3 Math::EulerAngles(const Quat& rotation) {
    const glm::mat3 m = glm::mat3_cast(rotation);
    // glm indexes by column and then row, and this element is -sin x. Rounding can push it just
    // past 1, where asin would give NaN.
    const float sinX = Clamp(-m[2][1], -1, 1);
    // With x at 90 degrees either way, y and z turn about the same axis and the usual atan2
    // arguments shrink to nothing. So z is set to 0 and y carries the whole turn.
    const bool looksAlongY = std::abs(sinX) > 0.99999f;
    const float y = looksAlongY ? std::atan2(-m[0][2], m[0][0]) : std::atan2(m[2][0], m[2][2]);
    const float z = looksAlongY ? 0 : std::atan2(m[0][1], m[1][1]);
    return {Repeat(std::asin(sinX) * kRadToDeg, 360), Repeat(y * kRadToDeg, 360), Repeat(z * kRadToDeg, 360)};
}

Quat Math::LookRotation(Vec3 forward, Vec3 up) {
    forward = Normalized(forward);
    if (forward == Vec3(0)) return {};
    Vec3 right = Normalized(glm::cross(up, forward));
    // When `up` is parallel to `forward` their cross product vanishes, and a shuffled copy of
    // `forward` stands in for `up`. For (0, 1, 0) that is (1, 0, 0), which makes `right` (0, 0,
    // 1).
    if (right == Vec3(0)) right = Normalized(glm::cross(Vec3(forward.y, forward.z, -forward.x), forward));
    return glm::quat_cast(glm::mat3(right, glm::cross(forward, right), forward));
}

void ParseText(std::string_view text, Vec2& out) {
    out = ParseComponents(text, 2, 2);
}
void ParseText(std::string_view text, Vec3& out) {
    out = ParseComponents(text, 2, 3);
}
void ParseText(std::string_view text, Vec4& out) {
    out = ParseComponents(text, 4, 4);
}
void ParseText(std::string_view text, Rect& out) {
    const Vec4 v = ParseComponents(text, 4, 4);
    out = {v.x, v.y, v.z, v.w};
}

// Components are parted by spaces, which leaves the comma free to part the items of a sequence: "1
// 2,3 4" is two Vec2.
std::string ToText(const Vec2& value) {
    return fmt::format("{} {}", value.x, value.y);
}
std::string ToText(const Vec3& value) {
    return fmt::format("{} {} {}", value.x, value.y, value.z);
}
std::string ToText(const Vec4& value) {
    return fmt::format("{} {} {} {}", value.x, value.y, value.z, value.w);
}
std::string ToText(const Rect& value) {
    // Written as a corner and a size, not as two corners.
    return ToText(Vec4(value.min(), value.size()));
}
