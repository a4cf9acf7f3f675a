#pragma once

#include "engine/scene/Component.h"

class Button;
class Label;

// Pending(ui)
class ButtonWrapper_UI2 : public Component {
public:
    // Without an action the button is hidden.
    void SetActionCallback(Callback i_onButtonAction, bool showDisabled = true);
    void SetButtonText(std::string_view i_text);

    FIELDS(buttonTextRef, buttonRef)

private:
    void OnCreate() override;
    void OnActionCB() { ButtonActivateAction(); }

    Ref<Label> buttonTextRef;
    Ref<Button> buttonRef;
    Callback ButtonActivateAction;
};
