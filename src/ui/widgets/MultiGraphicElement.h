#pragma once

#include "engine/scene/Component.h"
#include "engine/tween/Curve.h"

class Graphic;

// A widget whose graphics are shown, hidden and faded together. Each kind lists them when it is created.
class MultiGraphicElement : public Component {
public:
    void ToggleVisibility(bool i_visibile);
    // Returns the time that it takes.
    float FadeElements(bool i_visible, float i_timer);

    FIELDS(FadeCurve)

protected:
    // Leaves out those that are not set.
    void SetGraphicElements(std::initializer_list<Graphic*> graphics);

    List<Ref<Graphic>> GraphicElements;

private:
    Routine FadeOutElementsInternal(float seconds);

    Curve FadeCurve{Ease::Linear};
    RoutineHandle FadeOutElementsInternalRoutine;
};
