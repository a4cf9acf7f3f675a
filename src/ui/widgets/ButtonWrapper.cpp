/*
 * Ties the visibility, look and click of a button to one stored callback, which the listener added
 * in OnCreate runs.
 */
#include "ui/widgets/ButtonWrapper.h"

#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "engine/ui/widgets/Button.h"

REGISTER_COMPONENT(ButtonWrapper)

void ButtonWrapper::OnCreate() {
    SetGraphicElements({ButtonBackgroundRef, ButtonTextRef, ButtonImage});
    ButtonRef->AddListener(this, &ButtonWrapper::OnActionCB);
}

void ButtonWrapper::SetActionCallback(Callback i_onButtonAction) {
    // Read before the move below, after which the parameter no longer tells whether there was an
    // action.
    const bool hasAction = static_cast<bool>(i_onButtonAction);
    ButtonRef->gameObject().SetActive(hasAction);
    ButtonActivateAction = std::move(i_onButtonAction);
    SetButtonStatus(hasAction);
}

void ButtonWrapper::SetButtonText(std::string_view i_text) {
    ButtonTextRef->SetText(i_text);
}

void ButtonWrapper::SetButtonStatus(bool i_active) {
    if (!ButtonBackgroundRef) return;
    if (useMaterialForGreyscale) return ButtonBackgroundRef->SetGreyscale(!i_active);
    // Kept at the first change of look, before any tint, so that enabling can bring the colour
    // back.
    if (!originalColor) originalColor = ButtonBackgroundRef->color();
    ButtonBackgroundRef->SetColor(i_active ? *originalColor : Colors::kGray);
}
