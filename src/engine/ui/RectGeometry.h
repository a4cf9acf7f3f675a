#pragma once

#include "engine/base/Math.h"

class RectTransform;

// Conversions between the local units of canvas objects and the pixels of the screen.
namespace RectGeometry {

// The smallest upright rectangle around a transformed one.
Rect Bounds(const Rect& rect, const Mat4& matrix);
// Around `object`, in the local units of `space`.
Rect BoundsIn(const RectTransform& object, const RectTransform& space);
// Infinitely far away for an object that is scaled to nothing.
Vec2 ScreenToLocal(const RectTransform& object, Vec2 screenPoint);

}  // namespace RectGeometry
