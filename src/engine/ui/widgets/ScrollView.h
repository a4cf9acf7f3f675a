#pragma once

#include "engine/ui/Mask.h"
#include "engine/ui/events/PointerHandlers.h"
#include "engine/ui/layout/LayoutTypes.h"

// Shows a part of a larger content, which the player drags, flings and turns with the wheel. It clips to its own
// rectangle. Content that is smaller than the view rests where its pivot says.
class ScrollView : public Mask, public DragHandler, public WheelHandler {
public:
    // Raised with the normalised position, in a frame in which the content has moved or changed its size.
    Event<Vec2> valueChanged;

    // Unless set, the first child of the viewport. Null when there is none.
    RectTransform* content() const;
    void SetContent(RectTransform* content);
    // Unless set, the view's own rectangle.
    RectTransform& viewport() const { return viewport_ ? *viewport_ : rectTransform(); }

    Axes axes() const { return axes_; }
    // With None the player cannot move it, though the program still can.
    void SetAxes(Axes axes) { axes_ = axes; }

    // From (0, 0) with the content's lower left corner in view to (1, 1) with its upper right. Content that fits is at
    // (0, 1). The setters stop any motion.
    Vec2 normalizedPosition() const;
    float horizontalPosition() const { return normalizedPosition().x; }
    float verticalPosition() const { return normalizedPosition().y; }
    void SetNormalizedPosition(Vec2 position);
    void SetHorizontalPosition(float position) { ScrollTo(kHorizontal, position); }
    void SetVerticalPosition(float position) { ScrollTo(kVertical, position); }

    // Of the content, in units a second.
    Vec2 velocity() const { return velocity_; }
    void StopMovement() { velocity_ = Vec2(0); }
    bool isDragging() const { return isDragging_; }

    bool blocksTaps() const override { return true; }
    bool AcceptsDrag(const PointerEvent& event) const override;
    void OnPotentialDrag(const PointerEvent& event) override { StopMovement(); }
    void OnBeginDrag(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnEndDrag(const PointerEvent& event) override { isDragging_ = false; }
    bool AcceptsWheel() const override;
    void OnWheel(const PointerEvent& event) override;
    void OnUpdate() override;
    void OnDisable() override;

    FIELDS(content_, viewport_, axes_, elastic, inertia, wheelStep, onScroll)

private:
    // How far the content has been moved from its upper right end, and how far it can be, in the viewport's units.
    struct Travel {
        Vec2 moved{0};
        Vec2 range{0};

        Vec2 Overshoot() const { return moved - glm::clamp(moved, Vec2(0), range); }
        bool operator==(const Travel&) const = default;
    };

    Travel MeasureTravel() const;
    Axis WheelAxis() const { return Includes(axes_, kVertical) ? kVertical : kHorizontal; }
    void ScrollTo(Axis axis, float position);
    void MoveContent(Axis axis, float distance);
    void Coast(Axis axis, float seconds);
    void SpringBack(Axis axis, float overshoot, float seconds);
    void ReportChange();

    Ref<RectTransform> content_;
    Ref<RectTransform> viewport_;
    Axes axes_ = Axes::Vertical;
    bool elastic = true;
    bool inertia = true;
    // Units for one notch; 0 leaves the wheel to others.
    float wheelStep = 160;
    ActionList onScroll;

    Vec2 velocity_{0};
    bool isDragging_ = false;
    Vec2 dragPointer{0};
    // How far the pointer has pulled past an end; the content follows only a part of that.
    Vec2 pull{0};
    Vec2 draggedThisFrame{0};
    std::optional<Travel> reported;
};
