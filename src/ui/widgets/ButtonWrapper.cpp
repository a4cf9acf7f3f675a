#include "ui/widgets/ButtonWrapper.h"

#include "engine/text/Label.h"
#include "engine/ui/widgets/Button.h"

REGISTER_COMPONENT(ButtonWrapper)

void ButtonWrapper::OnCreate() {
    ButtonRef->AddListener(this, &ButtonWrapper::OnActionCB);
}

void ButtonWrapper::SetActionCallback(Callback i_onButtonAction) {
    ButtonActivateAction = std::move(i_onButtonAction);
    ButtonRef->gameObject().SetActive(static_cast<bool>(ButtonActivateAction));
}

void ButtonWrapper::SetButtonText(std::string_view i_text) {
    ButtonTextRef->SetText(i_text);
}
