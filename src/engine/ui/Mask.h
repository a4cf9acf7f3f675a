#pragma once

#include "engine/ui/CanvasElement.h"

// Clips the drawing and the taps of its object and everything below it to the upright box around its rectangle.
class Mask : public CanvasElement {
public:
    void Affect(CanvasState& state) const override;
};
