#pragma once

#include <vector>

#include "engine/ui/CanvasElement.h"

// The root of a tree of interface objects. It covers the screen and is scaled so that a layout made for the reference
// size always fits; its world units are pixels. Inside another canvas it only lifts its part of the tree to its own
// sort order and out of any clipping.
class Canvas : public CanvasElement {
public:
    static constexpr Vec2 kReferenceSize{1080, 1920};

    // Pixels to the canvas unit.
    static float scaleFactor();
    // The screen in canvas units.
    static Vec2 size();
    // The enabled canvases, in the order in which they were enabled.
    static const std::vector<Canvas*>& all();
    // Fits every root to the screen and rebuilds the layouts that wait for it.
    static void UpdateAll();

    bool IsRoot() const;
    Canvas& Root();
    // Higher orders are drawn later and hit first.
    int sortOrder() const { return sortOrder_; }
    void SetSortOrder(int sortOrder) { sortOrder_ = sortOrder; }

    void Affect(CanvasState& state) const override;
    void OnEnable() override;
    void OnDisable() override;

    FIELDS(sortOrder_)

private:
    void FitToScreen();

    int sortOrder_ = 0;
};
