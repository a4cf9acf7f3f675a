#pragma once

#include "engine/scene/Component.h"

class Button;
class Label;

// Pending(ui)
class ButtonWrapper : public Component {
public:
    // Without an action the button is hidden.
    void SetActionCallback(Callback i_onButtonAction);
    void SetButtonText(std::string_view i_text);

    FIELDS(ButtonTextRef, ButtonRef)

private:
    void OnCreate() override;
    void OnActionCB() { ButtonActivateAction(); }

    Ref<Label> ButtonTextRef;
    Ref<Button> ButtonRef;
    Callback ButtonActivateAction;
};
