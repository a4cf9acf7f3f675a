#pragma once

#include "engine/base/Math.h"

// Positions are in pixels from the lower left corner of the screen, which is the world space of a canvas.
struct PointerEvent {
    Vec2 position{0};
    // Since the last frame.
    Vec2 delta{0};
    Vec2 pressPosition{0};
    // Notches, positive upward.
    float wheel = 0;
};

// A component hears of the pointer by deriving from any of these. An event goes to the nearest object, from the one
// that was hit upward, that has an enabled handler of its kind, and there to every such handler.

class PressHandler {
public:
    virtual void OnPointerDown(const PointerEvent& event) {}
    // Follows every OnPointerDown: at the release, or earlier when a drag takes the press away.
    virtual void OnPointerUp(const PointerEvent& event) {}
    // The held pointer has left the object, or has come back to it.
    virtual void OnPointerExit(const PointerEvent& event) {}
    virtual void OnPointerEnter(const PointerEvent& event) {}
    // After OnPointerUp, when the release was on the object too.
    virtual void OnPointerClick(const PointerEvent& event) {}
    // False while it swallows presses without acting on them.
    virtual bool AcceptsPress() const { return true; }

protected:
    ~PressHandler() = default;
};

class DragHandler {
public:
    // Asked once the pointer has moved far enough. Declining passes the drag on upward.
    virtual bool AcceptsDrag(const PointerEvent& event) const { return true; }
    // Every press below the object, which may yet become a drag.
    virtual void OnPotentialDrag(const PointerEvent& event) {}
    virtual void OnBeginDrag(const PointerEvent& event) {}
    virtual void OnDrag(const PointerEvent& event) {}
    virtual void OnEndDrag(const PointerEvent& event) {}

protected:
    ~DragHandler() = default;
};

class WheelHandler {
public:
    // Declining passes the turn on upward.
    virtual bool AcceptsWheel() const { return true; }
    virtual void OnWheel(const PointerEvent& event) = 0;

protected:
    ~WheelHandler() = default;
};

// A component that takes the keyboard, from EventSystem::SetFocus until a press elsewhere or another SetFocus.
class FocusHandler {
public:
    virtual void OnFocusLost() = 0;

protected:
    ~FocusHandler() = default;
};
