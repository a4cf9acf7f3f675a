#pragma once

#include "engine/scene/Component.h"
#include "engine/tween/Tween.h"
#include "ui/widgets/decor/FlyingText.h"

class Label;

// What the hero tab shows after gear has changed: numbers that fly off the slots, and the power counting to its new
// value.
class HeroTabEffectsManager : public Component {
public:
    void UpdatePowerValue(int64_t currentValue, int64_t upgradeValue);
    void UpdateFlyingText(std::string_view val, GameObject& slot, AnimTypes type, bool positive);
    void UpdateDone();
    void StopEffects();

    FIELDS(powerValueText, flyingText, flyingTextIncreaseColor, flyingTextDecreaseColor)

private:
    void OnDisable() override { StopEffects(); }

    Ref<Label> powerValueText;
    Ref<FlyingText> flyingText;
    Color flyingTextIncreaseColor, flyingTextDecreaseColor;
    Tween tween;
    List<Ref<FlyingText>> flyingTextsList;
};
