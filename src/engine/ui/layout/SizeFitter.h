#pragma once

#include "engine/ui/CanvasElement.h"
#include "engine/ui/layout/LayoutTypes.h"

// Keeps its object at the size that its label or layout asks for. It grows away from the pivot.
class SizeFitter : public CanvasElement {
public:
    Axes axes() const { return axes_; }
    void SetAxes(Axes axes);
    void Fit(Axis axis);

    void OnEnable() override { MarkLayoutDirty(); }
    void OnRectChanged() override { MarkLayoutDirty(); }

    FIELDS(axes_)

private:
    Axes axes_ = Axes::Vertical;
};
