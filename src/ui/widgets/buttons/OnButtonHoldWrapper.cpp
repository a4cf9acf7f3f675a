/*
 * Adds up frame time while the pointer is down and acts when the wait is over. The first wait is
 * `holdDuration`, later ones `loopIntervalDuration`.
 */
#include "ui/widgets/buttons/OnButtonHoldWrapper.h"

REGISTER_COMPONENT(OnButtonHoldWrapper)

void OnButtonHoldWrapper::OnPointerDown(const PointerEvent& event) {
    pointerIsDown = true;
    BeginWait(holdDuration);
}

void OnButtonHoldWrapper::BeginWait(float seconds) {
    timePassedSinceHold = 0;
    timeToAction = seconds;
}

void OnButtonHoldWrapper::OnUpdate() {
    if (!pointerIsDown || (timePassedSinceHold += Time::delta()) < timeToAction) return;
    // Set before the actions run, so that one of them can still end the hold.
    pointerIsDown = loopAction;
    ResetLoop();
    actionToCall();
    held();
}
