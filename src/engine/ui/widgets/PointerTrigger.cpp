/*
 * Holds back down and click while the groups above forbid interaction, and runs the template's
 * actions before the listeners for whatever is raised.
 */
#include "engine/ui/widgets/PointerTrigger.h"

#include "engine/ui/CanvasGroup.h"

REGISTER_COMPONENT(PointerTrigger)

bool PointerTrigger::AcceptsPress() const {
    return CanvasGroup::AllowsInteraction(gameObject());
}

void PointerTrigger::OnPointerDown(const PointerEvent& event) {
    if (AcceptsPress()) Raise(onDown, down);
}

void PointerTrigger::OnPointerClick(const PointerEvent& event) {
    if (AcceptsPress()) Raise(onClick, clicked);
}

void PointerTrigger::Raise(const ActionList& actions, const Event<>& listeners) {
    actions();
    listeners();
}
