#pragma once

#include <optional>

#include "engine/scene/RectTransform.h"

// Scales its object by how far the screen's shape is from a reference, whenever it is enabled.
class ScaleFromAspectRatio : public Component {
public:
    FIELDS(ratioReference, minScaleFactor, maxScaleFactor, keepVerticalSize, scaleOnlyUp, scaleWithWidth)

private:
    void OnEnable() override;
    void OnDisable() override { transform().SetLocalScale(*originalScale); }

    void ScaleWithWidth();
    void ScaleWithHeight();
    // Returns the scale, unless the object is left alone.
    std::optional<float> ScaleBy(float factor);

    float ratioReference = 1.77f;
    float minScaleFactor = 0.8f;
    float maxScaleFactor = 1.3f;
    bool keepVerticalSize = false;
    bool scaleOnlyUp = false;
    bool scaleWithWidth = false;
    bool needsResize = true;
    std::optional<Vec3> originalScale;
    float originalHeight = 0;
};

// Keeps its object as wide as its parent, whatever its anchors. No scene holds it, since their anchors do.
class FitParentWidth : public Component {
    void OnLateUpdate() override;
};

// Beside a GridLayout: widens the cells so that its columns fill the width, whatever shape the window takes.
class GridLayoutToAspectRatio : public Component {
public:
    void ResizeCellSize();

private:
    void OnCreate() override;
    void OnRectChanged() override;

    // As the template has them.
    Vec2 originalCellSize;
    Vec2 originalSpacing;
};

// Follows a share of another object's way up and down, in the units of their canvas, so that a resized window keeps it
// in its place.
class UIParallaxElement : public Component {
public:
    FIELDS(toFollow, damping)

private:
    void OnStart() override;
    void OnLateUpdate() override;

    float FollowedHeight() const;

    Ref<Transform> toFollow;
    float damping = 0.5f;
    float oldHeight = 0;
    Vec2 selfOldPos;
};
