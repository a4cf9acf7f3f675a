#include "engine/ui/Mask.h"

REGISTER_COMPONENT(Mask)

void Mask::Affect(CanvasState& state) const {
    state.clip = state.clip.Intersection(rectTransform().WorldBounds());
}
