#include "engine/ui/layout/LayoutElement.h"

#include "engine/ui/layout/Layout.h"
#include "engine/ui/layout/LayoutParts.h"

REGISTER_COMPONENT(LayoutElement)

bool LayoutElement::Ignores(const GameObject& object) {
    const LayoutElement* element = FindLayoutPart<LayoutElement>(object);
    return element && element->ignore_;
}

void LayoutElement::SetFixedSize(Axis axis, float size) {
    if (size == FixedSize(axis)) return;
    (axis == kHorizontal ? width : height) = size;
    MarkLayoutDirty();
}

float LayoutElement::Limit(float size, Axis axis) const {
    return axis == kHorizontal ? Math::Clamp(size, minWidth, maxWidth) : Math::Clamp(size, minHeight, maxHeight);
}

void LayoutElement::SetIgnore(bool ignore) {
    ignore_ = ignore;
    MarkParentDirty();
}

void LayoutElement::MarkParentDirty() {
    MarkLayoutDirty();
    if (gameObject().parent()) Layout::MarkDirty(*gameObject().parent());
}
