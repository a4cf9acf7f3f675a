#pragma once

#include "engine/scene/Component.h"
#include "engine/tween/Curve.h"

class Image;
class Sprite;

// Now and then the events button's icon drops out of view, and each active event's own rises in its place in turn.
class AnimateEventsButton : public Component {
public:
    // Without end. The button runs it.
    Routine AnimateButton();

    FIELDS(iconRef, highlightIconRef, defaultIcon, iconDecendAnimation, iconAcendAnimation, iconDecendTime,
           iconAscendTime, animationCooldownSeconds)

private:
    static constexpr float yMaxHeight = 100;

    Routine ShowInTurn(List<const Sprite*> icons);
    Routine DecendIcon();
    Routine AscendIcon(const Sprite* icon);
    // 0 is at rest, and 1 out of view.
    void Lower(float depth);

    Ref<Image> iconRef, highlightIconRef;
    const Sprite* defaultIcon = nullptr;
    Curve iconDecendAnimation{Ease::Linear}, iconAcendAnimation{Ease::Linear};
    float iconDecendTime = 1;
    float iconAscendTime = 1;
    float animationCooldownSeconds = 20;
};
