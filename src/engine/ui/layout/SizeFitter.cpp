/*
 * Sets its object's width or height to the size that its components prefer, on the chosen axes
 * only.
 */
#include "engine/ui/layout/SizeFitter.h"

#include "engine/ui/layout/Layout.h"

REGISTER_COMPONENT(SizeFitter)

void SizeFitter::SetAxes(Axes axes) {
    axes_ = axes;
    MarkLayoutDirty();
}

void SizeFitter::Fit(Axis axis) {
    if (!Includes(axes_, axis)) return;
    const float size = Layout::PreferredSize(gameObject(), axis);
    axis == kHorizontal ? rectTransform().SetWidth(size) : rectTransform().SetHeight(size);
}
