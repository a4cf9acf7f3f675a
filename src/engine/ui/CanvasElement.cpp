/*
 * Finds an element's canvas, marks its layout for rebuilding and tests points in the object's own
 * units, so that rotation and scale count.
 */
#include "engine/ui/CanvasElement.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/RectGeometry.h"
#include "engine/ui/layout/Layout.h"

Canvas* CanvasElement::canvas() const {
    return FindEnabledUpward<Canvas>(&gameObject());
}

bool CanvasElement::Covers(Vec2 screenPoint) const {
    return rectTransform().rect().Contains(RectGeometry::ScreenToLocal(rectTransform(), screenPoint));
}

void CanvasElement::MarkLayoutDirty() {
    Layout::MarkDirty(gameObject());
}
