/*
 * Switches and fades a list of graphics as one. Fading in activates them first; fading out
 * deactivates them only after the given time.
 */
#include "ui/widgets/MultiGraphicElement.h"

#include "core/util/CoroutineUtils.h"
#include "engine/ui/Graphic.h"

void MultiGraphicElement::SetGraphicElements(std::initializer_list<Graphic*> graphics) {
    GraphicElements.assign(graphics.begin(), graphics.end());
    GraphicElements.RemoveIf([](Ref<Graphic> graphic) { return !graphic; });
}

void MultiGraphicElement::ToggleVisibility(bool i_visibile) {
    for (const Ref<Graphic> graphic : GraphicElements) graphic->gameObject().SetActive(i_visibile);
}

float MultiGraphicElement::FadeElements(bool i_visible, float i_timer) {
    // Stops a pending fade-out, which would otherwise hide the graphics in the middle of a new
    // fade-in.
    FadeOutElementsInternalRoutine.Stop();
    if (i_visible) {
        ToggleVisibility(true);
        for (const Ref<Graphic> graphic : GraphicElements)
            StartRoutine(CoroutineUtils::FadeInGraphic(graphic, FadeCurve, i_timer));
    } else {
        FadeOutElementsInternalRoutine = StartRoutine(FadeOutElementsInternal(i_timer));
    }
    return i_timer;
}

Routine MultiGraphicElement::FadeOutElementsInternal(float seconds) {
    for (const Ref<Graphic> graphic : GraphicElements)
        StartRoutine(CoroutineUtils::FadeOutGraphic(graphic, FadeCurve, seconds));
    // The fades above run side by side, so one wait of the same length covers them all.
    co_await Seconds(seconds);
    ToggleVisibility(false);
}
