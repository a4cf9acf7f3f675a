/*
 * Lets one object opt out of its parent's layout or bound its size, and has both object and parent
 * laid out again when it is switched on or off.
 */
#include "engine/ui/layout/LayoutElement.h"

#include "engine/ui/layout/Layout.h"
#include "engine/ui/layout/LayoutParts.h"

REGISTER_COMPONENT(LayoutElement)

bool LayoutElement::Ignores(const GameObject& object) {
    const LayoutElement* element = FindLayoutPart<LayoutElement>(object);
    return element && element->ignore_;
}

float LayoutElement::Limit(float size, Axis axis) const {
    return axis == kHorizontal ? Math::Clamp(size, minWidth, maxWidth) : Math::Clamp(size, minHeight, maxHeight);
}

void LayoutElement::MarkParentDirty() {
    MarkLayoutDirty();
    if (gameObject().parent()) Layout::MarkDirty(*gameObject().parent());
}
