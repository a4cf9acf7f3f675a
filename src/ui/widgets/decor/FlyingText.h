#pragma once

#include "engine/scene/Component.h"

class Animator;
class Image;
class Label;
class Sprite;

// Which way a flying text goes. Health flies to the left and damage to the right.
enum class AnimTypes { Up, ToLeft, ToRight };

// A gain or a loss that floats away and destroys itself.
class FlyingText : public Component {
public:
    void SetFlyingText(std::string_view val, Color color, AnimTypes type, bool positive);

    FIELDS(animator, flyingText, arrowImage, positiveArrowSprite, negativeArrowSprite)

private:
    void OnDisable() override { Destroy(gameObject()); }

    Ref<Animator> animator;
    Ref<Label> flyingText;
    Ref<Image> arrowImage;
    const Sprite* positiveArrowSprite = nullptr;
    const Sprite* negativeArrowSprite = nullptr;
};
