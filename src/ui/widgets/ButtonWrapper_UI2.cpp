#include "ui/widgets/ButtonWrapper_UI2.h"

#include "engine/text/Label.h"
#include "engine/ui/widgets/Button.h"

REGISTER_COMPONENT(ButtonWrapper_UI2)

void ButtonWrapper_UI2::OnCreate() {
    buttonRef->AddListener(this, &ButtonWrapper_UI2::OnActionCB);
}

void ButtonWrapper_UI2::SetActionCallback(Callback i_onButtonAction, bool showDisabled) {
    ButtonActivateAction = std::move(i_onButtonAction);
    buttonRef->gameObject().SetActive(static_cast<bool>(ButtonActivateAction));
}

void ButtonWrapper_UI2::SetButtonText(std::string_view i_text) {
    buttonTextRef->SetText(i_text);
}
