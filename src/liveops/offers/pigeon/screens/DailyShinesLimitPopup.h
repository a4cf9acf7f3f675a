#pragma once

#include "engine/scene/Component.h"

class Label;

// The banner that slides in to say that pigeons drop no more shinies today. It destroys itself once it has left.
class DailyShinesLimitPopup : public Component {
public:
    FIELDS(titleText, descriptionText, content, xLimit, timeToDisappear)

private:
    void OnCreate() override;
    void OnUpdate() override;
    void PlaceAt(float x);

    Ref<Label> titleText, descriptionText;
    Ref<RectTransform> content;
    // Where it waits, off the screen.
    float xLimit = -2000;
    float timeToDisappear = 3;
    float secondsShown = 0;
};
