#pragma once

#include "engine/ui/layout/LayoutGroup.h"

// How a row or column sizes its children along one axis: as they are, as they ask, or to fill the room.
ENUM(ChildSize, Keep, Preferred, Stretch);

// Places the children one after another, rightward or downward.
class LinearLayout : public LayoutGroup {
public:
    float spacing() const { return spacing_; }
    void SetSpacing(float spacing) { Change(spacing_, spacing); }

    void Arrange(Axis axis) override;

    DERIVED_FIELDS(LayoutGroup, spacing_, childWidth, childHeight)

protected:
    LinearLayout(Axis direction, Alignment alignment) : LayoutGroup(alignment), direction(direction) {}

    float ChildrenExtent(Axis axis) const override;

private:
    ChildSize SizingOf(const GameObject& child, Axis axis) const;
    float NaturalSize(const GameObject& child, Axis axis) const;
    float FlexOf(const GameObject& child) const;
    // Its length before it gets its share of the spare room.
    float BaseLength(const GameObject& child) const;
    void ArrangeAlong();
    void ArrangeAcross(Axis axis);

    Axis direction;
    float spacing_ = 0;
    ChildSize childWidth = ChildSize::Keep;
    ChildSize childHeight = ChildSize::Keep;
};

class HorizontalLayout : public LinearLayout {
public:
    HorizontalLayout() : LinearLayout(kHorizontal, Alignment::Center) {}
};

class VerticalLayout : public LinearLayout {
public:
    VerticalLayout() : LinearLayout(kVertical, Alignment::Top) {}
};
