#pragma once

#include <array>

#include "engine/scene/Component.h"

// The transform of an object in the canvas: a rectangle tied to its parent's by two anchors, each a fraction of the
// parent's size. Its size is the span of the anchors plus `sizeDelta`, and its local position is that of its pivot.
class RectTransform final : public Transform {
public:
    RectTransform() { isRect_ = true; }

    Vec2 anchorMin() const { return placement.anchorMin; }
    Vec2 anchorMax() const { return placement.anchorMax; }
    Vec2 pivot() const { return placement.pivot; }
    Vec2 sizeDelta() const { return placement.sizeDelta; }
    // From the anchors to the pivot.
    Vec2 anchoredPosition() const { return placement.anchoredPosition; }
    void SetAnchors(Vec2 min, Vec2 max);
    void SetPivot(Vec2 pivot);
    void SetSizeDelta(Vec2 sizeDelta);
    void SetAnchoredPosition(Vec2 position);

    // From each anchor to the matching corner.
    Vec2 offsetMin() const { return anchoredPosition() - sizeDelta() * pivot(); }
    Vec2 offsetMax() const { return offsetMin() + sizeDelta(); }
    void SetOffsets(Vec2 min, Vec2 max);
    void SetOffsetMin(Vec2 offset) { SetOffsets(offset, offsetMax()); }
    void SetOffsetMax(Vec2 offset) { SetOffsets(offsetMin(), offset); }

    // In its own space, whose origin is the pivot.
    const Rect& rect() const { return rect_; }
    Vec2 size() const { return rect_.size(); }
    // Gives it this size whatever its anchors.
    void SetSize(Vec2 size) { SetSizeDelta(size - AnchorSpan()); }
    void SetWidth(float width) { SetSizeDelta({width - AnchorSpan().x, sizeDelta().y}); }
    void SetHeight(float height) { SetSizeDelta({sizeDelta().x, height - AnchorSpan().y}); }

    // Bottom left, top left, top right, bottom right.
    std::array<Vec3, 4> WorldCorners() const;
    // The upright rectangle around the corners.
    Rect WorldBounds() const;

    void SetLocalPosition(Vec3 position) override;
    void CopyFrom(const Transform& other) override;

private:
    struct Placement {
        Vec2 anchorMin{0.5f}, anchorMax{0.5f}, pivot{0.5f}, sizeDelta{100}, anchoredPosition;
    };

    void Link(Transform* parent) override;
    Rect ParentRect() const;
    Vec2 AnchorSpan() const { return (anchorMax() - anchorMin()) * ParentRect().size(); }
    Vec2 AnchorPoint() const;
    void Place();

    Placement placement;
    Rect rect_{-50, -50, 100, 100};
};
