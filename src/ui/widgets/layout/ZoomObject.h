#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/events/PointerHandlers.h"

class ScrollView;

// Scales a panel inside a scroll view by a pinch, for which the wheel stands in. The view stays where it was.
class ZoomObject : public Component, public WheelHandler {
public:
    // By how many pixels the fingers moved apart. The width of the screen adds 1 to the scale.
    void Pinch(float spread);
    float smallestScale() const { return minScale; }
    void OnWheel(const PointerEvent& event) override;

    FIELDS(minScale, maxScale, defaultScale, scrollRect)

private:
    void OnEnable() override { SetScale(defaultScale); }
    void SetScale(float scale);

    float minScale = 1;
    float maxScale = 1.5f;
    float defaultScale = 1;
    // May be absent.
    Ref<ScrollView> scrollRect;
    float _currentScale = 1;
};
