#pragma once

#include "engine/scene/RectTransform.h"

class Graphic;
class Image;
class Label;
class ProgressBar;
class Sprite;

// A marker with a value, placed along an upright bar.
class ProgressCaret : public Component {
public:
    Ref<ProgressBar> progressBarRef() const;
    bool IsActive() const { return isActive; }
    void SetCaretActive(bool i_active);
    // Counts from where the caret is, so a second call moves it too far.
    void UpdateCaret(float i_fillAmount, int displayValue);
    void UpdateCaret(float i_fillAmount, int i_displayValue, const Sprite* i_icon);

    FIELDS(progressValue, caretBackground, caretIcon, progressRect, positionControlRect, additionalGraphics)

private:
    Ref<Label> progressValue;
    Ref<Image> caretBackground;
    Ref<Image> caretIcon;
    Ref<RectTransform> progressRect;
    // Its height is the caret's whole way.
    Ref<RectTransform> positionControlRect;
    List<Ref<Graphic>> additionalGraphics;
    bool isActive = false;
};
