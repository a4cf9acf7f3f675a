#pragma once

#include "engine/ui/CanvasElement.h"
#include "engine/ui/layout/LayoutSource.h"
#include "engine/ui/layout/LayoutTypes.h"

// Overrules the size that its object's other components ask of a layout or size fitter.
class LayoutElement : public CanvasElement {
public:
    static bool Ignores(const GameObject& object);

    // Negative when it leaves the size to the other components.
    float FixedSize(Axis axis) const { return axis == kHorizontal ? width : height; }
    float Limit(float size, Axis axis) const;
    // Its share of the room that is left over along a row or column.
    float flex() const { return flex_; }

    void OnEnable() override { MarkParentDirty(); }
    void OnDisable() override { MarkParentDirty(); }

    FIELDS(width, height, minWidth, minHeight, maxWidth, maxHeight, flex_, ignore_)

private:
    static constexpr float kUnlimited = std::numeric_limits<float>::max();

    void MarkParentDirty();

    float width = LayoutSource::kNoPreference;
    float height = LayoutSource::kNoPreference;
    float minWidth = 0;
    float minHeight = 0;
    float maxWidth = kUnlimited;
    float maxHeight = kUnlimited;
    float flex_ = 0;
    bool ignore_ = false;
};
