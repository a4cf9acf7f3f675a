#pragma once

#include "ui/popups/BasePopup.h"

class ButtonWrapper_UI2;
class Label;

// A popup that says something under a title. PopupReferences fills it and wires its buttons.
class MessagePopup : public BasePopup {
public:
    void SetMessage(std::string_view title, std::string_view description);

    DERIVED_FIELDS(BasePopup, Title, Description, titleBanner)

    Ref<Label> Title;
    Ref<Label> Description;

private:
    // Hidden while there is no title.
    Ref<GameObject> titleBanner;
};

// A question with OK and Cancel.
class GenericPopupBehavior : public MessagePopup {
public:
    void SetOkCancel(std::string_view i_ok, std::string_view i_cancel);
    void SetForSingleButton(std::string_view text);
    // One that must be answered is never the battle's, and whoever asked it waits.
    bool IsQuestion() const override { return backButtonDismissedPopup; }

    DERIVED_FIELDS(MessagePopup, ActivateAction, CancelAction, TextOk, TextCancel)

    Ref<ButtonWrapper_UI2> ActivateAction;
    Ref<ButtonWrapper_UI2> CancelAction;
    Ref<Label> TextOk;
    Ref<Label> TextCancel;

protected:
    void CleanUp() override;
};

// A notice with one button.
class InfoPopupBehavior : public MessagePopup {
public:
    DERIVED_FIELDS(MessagePopup, mainButton)

    Ref<ButtonWrapper_UI2> mainButton;

protected:
    void CleanUp() override;
};

// A notice too long for one page.
class InfoPopupWithScrollBehavior : public MessagePopup {
public:
    DERIVED_FIELDS(MessagePopup, mainButton)

    Ref<Button> mainButton;

protected:
    void CleanUp() override;
};

// A wait that only code ends.
class BlockingPopupBehavior : public MessagePopup {
protected:
    void CleanUp() override {}
};

// A wait with one way out.
class BlockingPopupWithButton : public MessagePopup {
public:
    void SetUp(std::string_view i_title, std::string_view i_description, std::string_view i_buttonText,
               Callback i_okAction);

    DERIVED_FIELDS(MessagePopup, ButtonRef)

    Ref<ButtonWrapper_UI2> ButtonRef;

protected:
    void CleanUp() override;
};
