#include "engine/ui/RectGeometry.h"

#include <glm/mat2x2.hpp>
#include <glm/matrix.hpp>

#include "engine/scene/RectTransform.h"

namespace {

Mat4 LocalMatrix(const Transform& transform) {
    Mat4 matrix = glm::mat4_cast(transform.localRotation());
    for (int axis = 0; axis < 3; ++axis) matrix[axis] *= transform.localScale()[axis];
    matrix[3] = Vec4(transform.localPosition(), 1);
    return matrix;
}

}  // namespace

namespace RectGeometry {

Rect Bounds(const Rect& rect, const Mat4& matrix) {
    const Vec2 right(matrix[0]);
    const Vec2 up(matrix[1]);
    const Vec2 center = Vec2(matrix[3]) + right * rect.center().x + up * rect.center().y;
    const Vec2 extent = (glm::abs(right * rect.width) + glm::abs(up * rect.height)) / 2.f;
    return Rect::FromCorners(center - extent, center + extent);
}

Rect BoundsIn(const RectTransform& object, const RectTransform& space) {
    // Climbing, where it leads to `space`, is exact and works while `space` is scaled to nothing.
    Mat4 matrix(1);
    const GameObject* step = &object.gameObject();
    for (; step && step != &space.gameObject(); step = step->parent()) matrix = LocalMatrix(step->transform()) * matrix;
    return Bounds(object.rect(), step ? matrix : glm::inverse(space.localToWorld()) * matrix);
}

Vec2 ScreenToLocal(const RectTransform& object, Vec2 screenPoint) {
    const Mat4& matrix = object.localToWorld();
    const glm::mat2 axes(matrix);
    if (glm::determinant(axes) == 0) return Vec2(std::numeric_limits<float>::infinity());
    return glm::inverse(axes) * (screenPoint - Vec2(matrix[3]));
}

}  // namespace RectGeometry
