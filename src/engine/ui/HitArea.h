#pragma once

#include "engine/ui/CanvasElement.h"

// Blocks taps without being seen: it shields what lies behind, or widens the button above it in the tree.
class HitArea : public CanvasElement {
public:
    bool blocksTaps() const override { return true; }
};
