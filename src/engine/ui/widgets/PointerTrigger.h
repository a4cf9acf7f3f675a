/*
 * Pairs each of four pointer events with a list of actions from the template and an event that
 * code can subscribe to.
 */
#pragma once

#include "engine/ui/CanvasElement.h"
#include "engine/ui/events/PointerHandlers.h"

// Passes on the presses within its rectangle, to the actions of a template and to listeners.
class PointerTrigger : public CanvasElement, public PressHandler {
public:
    Event<> down;
    Event<> up;
    Event<> exited;
    Event<> clicked;

    bool blocksTaps() const override { return true; }
    bool AcceptsPress() const override;
    void OnPointerDown(const PointerEvent& event) override;
    // Raised without asking AcceptsPress, so that whoever acted on down still hears of the release
    // if interaction was forbidden in between.
    void OnPointerUp(const PointerEvent& event) override { Raise(onUp, up); }
    void OnPointerExit(const PointerEvent& event) override { Raise(onExit, exited); }
    void OnPointerClick(const PointerEvent& event) override;

    FIELDS(onDown, onUp, onExit, onClick)

private:
    static void Raise(const ActionList& actions, const Event<>& listeners);

    ActionList onDown;
    ActionList onUp;
    ActionList onExit;
    ActionList onClick;
};
