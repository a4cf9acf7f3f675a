#pragma once

#include "engine/base/Math.h"
#include "engine/tween/Curve.h"

// Arcs between two points whose height follows a curve, as of a leaping hero.
namespace AnimationCurveExtensions {

struct ArcOffsets {
    float height;
    // The new start of the line; for an inverse arc, its new end.
    Vec3 newStart;
};

Vec3 EvaluateOnLine(const Curve& curve, float factor, Vec3 start, Vec3 end, float height);

// Lengthens and scales an arc so that at `curvePoint`, strictly between 0 and 1, it is `crtY` above `start` (above
// `end` when inverse).
ArcOffsets GetOffsetsForLine(const Curve& curve, Vec3 start, Vec3 end, float crtY, float curvePoint,
                             bool inverse = false);

}  // namespace AnimationCurveExtensions
