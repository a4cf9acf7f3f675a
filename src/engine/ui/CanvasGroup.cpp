/*
 * Combines nested groups: alphas multiply, so 0.5 inside 0.5 shows at 0.25, while a single group
 * is enough to disable, grey or let taps through.
 */
#include "engine/ui/CanvasGroup.h"

REGISTER_COMPONENT(CanvasGroup)

bool CanvasGroup::AllowsInteraction(const GameObject& object) {
    const CanvasGroup* group = FindEnabled<CanvasGroup>(object);
    if (group && !group->interactable_) return false;
    return !object.parent() || AllowsInteraction(*object.parent());
}

void CanvasGroup::Affect(CanvasState& state) const {
    state.tint.a *= Math::Clamp01(alpha_);
    state.blocksTaps &= contentsBlockTaps;
    state.greyscale |= greyscale_;
}
