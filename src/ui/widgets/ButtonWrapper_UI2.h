#pragma once

#include "ui/widgets/MultiGraphicElement.h"

class Button;
class GVNumber;
class Image;
class Label;
class Sprite;

// As ButtonWrapper, with a price and the memory of the action that was taken away. Where `buttonRef` is a child laid
// over the picture, a wrapper without an action stays in view, in its disabled look.
class ButtonWrapper_UI2 : public MultiGraphicElement {
public:
    // The look changes only with `showDisabled`.
    virtual void SetActionCallback(Callback i_onButtonAction, bool showDisabled = true);
    virtual void RestoreActionCallback(bool showDisabled = true);
    virtual void SetButtonText(std::string_view i_text);
    virtual void SetButtonCurrency(std::string_view itemType, const GVNumber& value);
    virtual void OnActionCB() { ButtonActivateAction(); }
    void SetSprite(const Sprite* sprite);

    DERIVED_FIELDS(MultiGraphicElement, buttonBackgroundRef, buttonTextRef, buttonRef, useGreyscaleForDisable,
                   disableSprite, currencyImage, currencyAmount)

protected:
    void OnCreate() override;

private:
    void SetButtonStatus(bool i_active);

    Ref<Image> buttonBackgroundRef;
    Ref<Label> buttonTextRef;
    Ref<Button> buttonRef;
    bool useGreyscaleForDisable = true;
    const Sprite* disableSprite = nullptr;
    Ref<Image> currencyImage;
    Ref<Label> currencyAmount;
    const Sprite* originalSprite = nullptr;
    Callback ButtonActivateAction;
    Callback backupButtonActivateAction;
};
