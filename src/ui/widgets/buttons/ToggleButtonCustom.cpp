/*
 * Sets the texts, symbols and direction of a currency switch; it keeps no state, so the caller
 * must pass the side on each change.
 */
#include "ui/widgets/buttons/ToggleButtonCustom.h"

#include "core/locale/Locale.h"
#include "engine/text/Label.h"
#include "engine/ui/Image.h"

REGISTER_COMPONENT(ToggleButtonCustom)

void ToggleButtonCustom::UpdateUseText() {
    useText->SetText(Locale::GetString("String_Use"));
}

void ToggleButtonCustom::UpdatePrimaryCurrencySymbol(const Sprite* sprite) {
    primaryCurrencySymbol->SetSprite(sprite);
}

void ToggleButtonCustom::UpdateToggleButton(bool isLeft) {
    constexpr float kUnusedAlpha = 0.5f;
    // A scale of -1 mirrors the drawing, so one image serves both sides.
    toogleButtonTransform->SetLocalScale({isLeft ? 1 : -1, 1, 1});
    primaryCurrencySymbol->SetAlpha(isLeft ? 1 : kUnusedAlpha);
    secondaryCurrencySymbol->SetAlpha(isLeft ? kUnusedAlpha : 1);
}
