/*
 * Turns what children have or ask for into places in a row or column. SizingOf picks the rule for
 * a child, and NaturalSize turns it into a size. Along the direction, a first pass sums base
 * lengths and flex, and a second places each child with its share of the spare room. Across it,
 * each child is sized and aligned by itself.
 */
#include "engine/ui/layout/LinearLayout.h"

#include "engine/ui/layout/Layout.h"
#include "engine/ui/layout/LayoutElement.h"
#include "engine/ui/layout/LayoutParts.h"
#include "engine/ui/layout/SizeFitter.h"

REGISTER_COMPONENT(LinearLayout)
REGISTER_COMPONENT(HorizontalLayout)
REGISTER_COMPONENT(VerticalLayout)

namespace {

float LimitedChildSize(const GameObject& child, float size, Axis axis) {
    const LayoutElement* element = FindLayoutPart<LayoutElement>(child);
    return element ? element->Limit(size, axis) : size;
}

}  // namespace

void LinearLayout::Arrange(Axis axis) {
    axis == direction ? ArrangeAlong() : ArrangeAcross(axis);
}

float LinearLayout::ChildrenExtent(Axis axis) const {
    float sum = 0;
    float largest = 0;
    ForEachArranged([&](const GameObject& child) {
        const float size = NaturalSize(child, axis);
        sum += size;
        largest = std::max(largest, size);
    });
    // Three children of 100 with a spacing of 10 need 320 along the direction. Without children
    // the max keeps the number of gaps at 0 rather than -1.
    return axis == direction ? sum + spacing_ * static_cast<float>(std::max(CountArranged() - 1, 0)) : largest;
}

// What a child says of itself holds over the layout's rule.
ChildSize LinearLayout::SizingOf(const GameObject& child, Axis axis) const {
    const LayoutElement* element = FindLayoutPart<LayoutElement>(child);
    const SizeFitter* fitter = FindLayoutPart<SizeFitter>(child);
    if (element && element->FixedSize(axis) >= 0) return ChildSize::Preferred;
    if (fitter && Includes(fitter->axes(), axis)) return ChildSize::Preferred;
    return axis == kHorizontal ? childWidth : childHeight;
}

float LinearLayout::NaturalSize(const GameObject& child, Axis axis) const {
    if (SizingOf(child, axis) != ChildSize::Keep) return Layout::PreferredSize(child, axis);
    return LimitedChildSize(child, child.rectTransform().size()[axis], axis);
}

float LinearLayout::FlexOf(const GameObject& child) const {
    const LayoutElement* element = FindLayoutPart<LayoutElement>(child);
    // A flex of its own makes a child share the spare room whatever its sizing, even if that is
    // Keep.
    if (element && element->flex() > 0) return element->flex();
    return SizingOf(child, direction) == ChildSize::Stretch ? 1 : 0;
}

float LinearLayout::BaseLength(const GameObject& child) const {
    // A flexible child starts from 0, or from its minimum, so that flex and not content decides
    // how the room is shared.
    return FlexOf(child) > 0 ? LimitedChildSize(child, 0, direction) : NaturalSize(child, direction);
}

void LinearLayout::ArrangeAlong() {
    // Starting one spacing short leaves two gaps for three children.
    float length = -spacing_;
    float totalFlex = 0;
    ForEachArranged([&](const GameObject& child) {
        length += BaseLength(child) + spacing_;
        totalFlex += FlexOf(child);
    });
    // With 310 inside, a spacing of 10 and two children of flex 1 and 2, length is 10 and spare
    // 300, which gives them 100 and 200.
    const float spare = totalFlex > 0 ? std::max(InnerSize(direction) - length, 0.f) : 0;

    float start = AlignedStart(length + spare, direction);
    ForEachArranged([&](const GameObject& child) {
        const float share = spare > 0 ? spare * FlexOf(child) / totalFlex : 0;
        const float size = LimitedChildSize(child, BaseLength(child) + share, direction);
        Place(child.rectTransform(), direction, start, size);
        start += size + spacing_;
    });
}

void LinearLayout::ArrangeAcross(Axis axis) {
    const bool wraps = axis == kHorizontal && childWidth == ChildSize::Preferred;
    ForEachArranged([&](const GameObject& child) {
        float size = SizingOf(child, axis) == ChildSize::Stretch ? InnerSize(axis) : NaturalSize(child, axis);
        if (wraps) size = std::min(size, InnerSize(axis));
        // Limits come last, so a minimum width of 350 still holds after wrapping has cut a child
        // to the 300 inside.
        size = LimitedChildSize(child, size, axis);
        Place(child.rectTransform(), axis, AlignedStart(size, axis), size);
    });
}
