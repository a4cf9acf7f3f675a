#pragma once

#include "engine/ui/CanvasElement.h"
#include "engine/ui/layout/LayoutSource.h"
#include "engine/ui/layout/LayoutTypes.h"

// The base of the components that place their object's active children.
class LayoutGroup : public CanvasElement, public LayoutSource {
public:
    // Anchors the child to the top left; `start` counts rightward or downward from there.
    static void Place(RectTransform& child, Axis axis, float start, float size);

    const Padding& padding() const { return padding_; }

    virtual void Arrange(Axis axis) = 0;
    float PreferredWidth() override { return ChildrenExtent(kHorizontal) + padding_.Total(kHorizontal); }
    float PreferredHeight() override { return ChildrenExtent(kVertical) + padding_.Total(kVertical); }

    void OnEnable() override { MarkLayoutDirty(); }
    void OnRectChanged() override { MarkLayoutDirty(); }
    void OnChildrenChanged() override { MarkLayoutDirty(); }
    void OnChildResized() override { MarkLayoutDirty(); }

    FIELDS(padding_, align)

protected:
    explicit LayoutGroup(Alignment alignment) : align(alignment) {}

    // The room that the children need, without the padding.
    virtual float ChildrenExtent(Axis axis) const = 0;

    template <class Visit>
    void ForEachArranged(Visit visit) const {
        for (int i = 0; i < gameObject().childCount(); ++i) {
            if (IsArranged(gameObject().child(i))) visit(gameObject().child(i));
        }
    }
    int CountArranged() const;
    float InnerSize(Axis axis) const { return rectTransform().size()[axis] - padding_.Total(axis); }
    // How far from the left or top edge something of this extent begins.
    float AlignedStart(float extent, Axis axis) const;

    template <class T>
    void Change(T& field, const T& value) {
        field = value;
        MarkLayoutDirty();
    }

private:
    static bool IsArranged(const GameObject& child);

    Padding padding_;
    Alignment align;
};
