#pragma once

#include "engine/scene/Component.h"

class Image;
class Label;
class Sprite;

// The look of a switch between two currencies.
class ToggleButtonCustom : public Component {
public:
    void UpdateUseText();
    void UpdatePrimaryCurrencySymbol(const Sprite* sprite);
    // The primary currency is on the left.
    void UpdateToggleButton(bool isLeft);

    FIELDS(useText, toogleButtonTransform, primaryCurrencySymbol, secondaryCurrencySymbol)

private:
    Ref<Label> useText;
    Ref<Transform> toogleButtonTransform;
    Ref<Image> primaryCurrencySymbol;
    Ref<Image> secondaryCurrencySymbol;
};
