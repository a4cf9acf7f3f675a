/*
 * Picks the children that take part in a layout and turns offsets from the top left corner into
 * anchored positions, for the layouts derived from it.
 */
#include "engine/ui/layout/LayoutGroup.h"

#include "engine/ui/layout/LayoutElement.h"

REGISTER_COMPONENT(LayoutGroup)

bool LayoutGroup::IsArranged(const GameObject& child) {
    return child.activeSelf() && child.transform().isRect() && !LayoutElement::Ignores(child);
}

int LayoutGroup::CountArranged() const {
    int count = 0;
    ForEachArranged([&](const GameObject&) { ++count; });
    return count;
}

float LayoutGroup::AlignedStart(float extent, Axis axis) const {
    return padding_.Leading(axis) + (InnerSize(axis) - extent) * LeadingShare(align, axis);
}

void LayoutGroup::Place(RectTransform& child, Axis axis, float start, float size) {
    constexpr Vec2 kTopLeft(0, 1);
    Vec2 sizes = child.size();
    sizes[axis] = size;
    Vec2 position = child.anchoredPosition();
    // The position is that of the pivot, and y grows upward: a start of 10 and a size of 40 with a
    // pivot of 0.5 give 30 across but -30 down.
    position[axis] = axis == kHorizontal ? start + size * child.pivot().x : -start - size * (1 - child.pivot().y);
    child.SetAnchors(kTopLeft, kTopLeft);
    child.SetSizeDelta(sizes);
    child.SetAnchoredPosition(position);
}
