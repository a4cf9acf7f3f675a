/*
 * Scrolls a view until a target sits in its middle. Both are measured as boxes in the space of the
 * viewport, and the distance between their centres becomes a share of the scroll range.
 */
#include "ui/widgets/layout/CenterObjectInScrollRect.h"

#include "engine/ui/widgets/ScrollView.h"

void CenterObjectInScrollRect::ScrollToCenter(ScrollView& scrollRect, const RectTransform& target, Axis axis) {
    const RectTransform& view = scrollRect.viewport();
    const Vec2 offCentre = view.rect().center() - TransformBoundsTo(&target, view).center();
    Vec2 position = scrollRect.normalizedPosition();
    // With 200 of the content hidden, a target 50 below the middle gives 50 / 200 = 0.25, so a
    // position of 0.75 becomes 0.5. The clamp keeps targets near an end from scrolling past it.
    position[axis] = Math::Clamp01(position[axis] - NormalizeScrollDistance(scrollRect, axis, offCentre[axis]));
    scrollRect.SetNormalizedPosition(position);
}

float CenterObjectInScrollRect::NormalizeScrollDistance(const ScrollView& scrollRect, Axis axis, float distance) {
    const RectTransform& view = scrollRect.viewport();
    const float hidden = TransformBoundsTo(scrollRect.content(), view).size()[axis] - view.size()[axis];
    // Content as large as the view leaves nothing to divide by.
    return hidden == 0 ? 0 : distance / hidden;
}

Rect CenterObjectInScrollRect::TransformBoundsTo(const RectTransform* source, const Transform& target) {
    if (!source) return {};
    // Starts inside out, so the first corner replaces both limits.
    Vec2 low(INFINITY), high(-INFINITY);
    // Each corner counts, since a source turned against the target has its extremes at different
    // ones.
    for (const Vec3& corner : source->WorldCorners()) {
        const Vec2 local = target.InverseTransformPoint(corner);
        low = glm::min(low, local);
        high = glm::max(high, local);
    }
    return Rect::FromCorners(low, high);
}
