#include "engine/ui/Graphic.h"

#include "engine/scene/Time.h"

void Graphic::CrossFadeAlpha(float alpha, float seconds) {
    crossFade = {crossFadedAlpha(), alpha, Time::unscaledNow(), seconds};
}

float Graphic::crossFadedAlpha() const {
    if (crossFade.seconds <= 0) return crossFade.to;
    const auto elapsed = static_cast<float>(Time::unscaledNow() - crossFade.start);
    return Math::Lerp(crossFade.from, crossFade.to, elapsed / crossFade.seconds);
}

Rect Graphic::DrawnBounds() const {
    return rectTransform().rect();
}
