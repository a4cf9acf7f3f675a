/*
 * Computes points on an arc above a line, and the longer line that puts a given point of the arc
 * over a given end.
 */
#include "core/curves/AnimationCurveExtensions.h"

namespace AnimationCurveExtensions {

Vec3 EvaluateOnLine(const Curve& curve, float factor, Vec3 start, Vec3 end, float height) {
    const Vec3 line = end - start;
    // Perpendicular to the line and leaning upward; the line must not be vertical, or the cross
    // product is zero.
    const Vec3 up = Math::Normalized(glm::cross(glm::cross(line, Vec3(0, 1, 0)), line));
    return Math::Lerp(start, end, factor) + up * height * curve.Evaluate(factor);
}

ArcOffsets GetOffsetsForLine(const Curve& curve, Vec3 start, Vec3 end, float crtY, float curvePoint, bool inverse) {
    const Vec3 line = end - start;
    const float rest = 1 - curvePoint;
    // With curvePoint 0.25 and a line of 9, the start moves back 3; a quarter of the new 12 is the
    // old start.
    return {crtY / curve.Evaluate(curvePoint),
            inverse ? end + line * rest / curvePoint : start - line * curvePoint / rest};
}

}  // namespace AnimationCurveExtensions
