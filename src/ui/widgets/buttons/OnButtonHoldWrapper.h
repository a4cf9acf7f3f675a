#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/events/PointerHandlers.h"

// Beside a button: acts once the button has been held for a while, and may go on acting for as long as it is held.
class OnButtonHoldWrapper : public Component, public PressHandler {
public:
    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override { ResetHold(); }

    void ForceReset() { ResetHold(); }
    void ResetHold() { pointerIsDown = false; }
    // The hold goes on, with a whole interval to the next action.
    void ResetLoop() { BeginWait(loopIntervalDuration); }
    void DisableAction() { SetEnabled(false); }

    FIELDS(holdDuration, actionToCall, loopAction, loopIntervalDuration)

    // Raised after the actions of the template.
    Event<> held;

private:
    void OnUpdate() override;
    void OnDisable() override { ResetHold(); }

    void BeginWait(float seconds);

    float holdDuration = 0.4f;
    ActionList actionToCall;
    bool loopAction = false;
    float loopIntervalDuration = 0.1f;
    bool pointerIsDown = false;
    float timePassedSinceHold = 0;
    float timeToAction = 0;
};
