#pragma once

#include "engine/ui/CanvasElement.h"

// Fades, greys or switches off its object and everything below it.
class CanvasGroup : public CanvasElement {
public:
    // Whether no group on or above the object has switched its controls off.
    static bool AllowsInteraction(const GameObject& object);

    float alpha() const { return alpha_; }
    void SetAlpha(float alpha) { alpha_ = alpha; }
    // Controls that are not interactable still swallow the taps on them.
    bool interactable() const { return interactable_; }
    void SetInteractable(bool interactable) { interactable_ = interactable; }
    // False lets taps through to what lies behind.
    void SetBlocksTaps(bool blocksTaps) { contentsBlockTaps = blocksTaps; }
    void SetGreyscale(bool greyscale) { greyscale_ = greyscale; }

    void Affect(CanvasState& state) const override;

    FIELDS(alpha_, interactable_, Keyed("blocksTaps", contentsBlockTaps), greyscale_)

private:
    float alpha_ = 1;
    bool interactable_ = true;
    bool contentsBlockTaps = true;
    bool greyscale_ = false;
};
