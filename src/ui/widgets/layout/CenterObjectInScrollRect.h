#pragma once

#include "engine/scene/RectTransform.h"
#include "engine/ui/layout/LayoutTypes.h"

class ScrollView;

namespace CenterObjectInScrollRect {

// Scrolls the target as near to the middle of the view as the content allows.
void ScrollToCenter(ScrollView& scrollRect, const RectTransform& target, Axis axis = kVertical);
// A distance as a share of how far the view can scroll; 0 when it cannot.
float NormalizeScrollDistance(const ScrollView& scrollRect, Axis axis, float distance);
// The upright box around `source` in the space of `target`.
Rect TransformBoundsTo(const RectTransform* source, const Transform& target);

}  // namespace CenterObjectInScrollRect
