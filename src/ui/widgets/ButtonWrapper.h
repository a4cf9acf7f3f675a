#pragma once

#include <optional>

#include "ui/widgets/MultiGraphicElement.h"

class Button;
class Image;
class Label;

// A button with one action that is set in code, and that is hidden while it has none. The button itself sinks its face,
// sounds its click and hands drags to a list around it.
class ButtonWrapper : public MultiGraphicElement {
public:
    virtual void SetActionCallback(Callback i_onButtonAction);
    virtual void SetButtonText(std::string_view i_text);
    virtual void OnActionCB() { ButtonActivateAction(); }

    DERIVED_FIELDS(MultiGraphicElement, ButtonBackgroundRef, ButtonTextRef, ButtonImage, ButtonRef,
                   useMaterialForGreyscale)

protected:
    void OnCreate() override;

private:
    void SetButtonStatus(bool i_active);

    Ref<Image> ButtonBackgroundRef;
    Ref<Label> ButtonTextRef;
    Ref<Image> ButtonImage;
    Ref<Button> ButtonRef;
    // Whether the disabled look is greyscale, and not a grey tint.
    bool useMaterialForGreyscale = true;
    std::optional<Color> originalColor;
    Callback ButtonActivateAction;
};
