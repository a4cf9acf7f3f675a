#pragma once

#include "engine/ui/widgets/Button.h"

class Image;

// A button that, while it is pressed, tints only the images listed; or, when none is, all of itself.
class ButtonEffects : public Button {
public:
    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;

    DERIVED_FIELDS(Button, onPressedColor, onUpColor, objectsToChangeColor)

private:
    void OnCreate() override;

    Color onPressedColor = Color::FromRgb(0xc8c8c8);
    Color onUpColor;
    List<Ref<Image>> objectsToChangeColor;
    Color disabledColor;
    List<Color> objectsToChangeColorDefaultColors;
};
