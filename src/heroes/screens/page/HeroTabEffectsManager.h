#pragma once

#include "engine/scene/Component.h"
#include "engine/tween/Tween.h"
#include "ui/widgets/decor/FlyingText.h"

class Animator;
class Label;

// What the hero tab shows after gear has changed: numbers that fly off the slots, and the power counting to its new
// value. It also lets a hero who has been tapped often enough say something.
class HeroTabEffectsManager : public Component {
public:
    void UpdatePowerValue(int64_t currentValue, int64_t upgradeValue);
    void UpdateFlyingText(std::string_view val, GameObject& slot, AnimTypes type, bool positive);
    void UpdateBonusFlyingText(std::string_view val, GameObject& line);
    void UpdateDone();
    // Counts one tap.
    void ShowSpeechBubble(const std::string& heroId);
    void StopEffects();

    FIELDS(powerContainerAnimator, powerValueText, flyingText, bonusFlyingText, flyingTextIncreaseColor,
           flyingTextDecreaseColor, speechBubbleObject, speechBubbleText, timeToShowSpeechBubble)

private:
    void OnDisable() override { StopEffects(); }
    FlyingText& Launch(const Ref<FlyingText>& design, GameObject& from);
    void SpeechBubbleHide();

    Ref<Animator> powerContainerAnimator;
    Ref<Label> powerValueText;
    Ref<FlyingText> flyingText, bonusFlyingText;
    Color flyingTextIncreaseColor, flyingTextDecreaseColor;
    Ref<GameObject> speechBubbleObject;
    Ref<Label> speechBubbleText;
    float timeToShowSpeechBubble = 2;

    int numberOfShooting = 0;
    int numberToShowBubbleSpeech = 10;
    Tween tween, tweenSpeech;
    List<Ref<FlyingText>> flyingTextsList;
};
