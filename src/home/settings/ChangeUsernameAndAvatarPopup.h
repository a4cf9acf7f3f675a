#pragma once

#include "ui/popups/BasePopup.h"

class ButtonWrapper_UI2;
class Label;
class TextInput;

enum class InvalidError { eProfanity, eTooShort, eTooLong, eValid };

// Lets the player type a name and choose among the unlocked avatars.
class ChangeUsernameAndAvatarPopup : public BasePopup {
public:
    // Judges the name without the blanks around it.
    static InvalidError IsStringValid(std::string_view typed);

    void Initialize(Canvas* i_activeCanvas, Callback i_dismissAction) override;

    DERIVED_FIELDS(BasePopup, titleText, thatsMeButton, avatarParent, usernameInputField)

private:
    void CleanUp() override;

    void InitializeAvatars();
    void UpdateSelection(const std::string& newAvatarId);
    void ThatsMeAction();
    bool OnValidateText();
    void OnValidateAvatarSelection();

    Ref<Label> titleText;
    Ref<ButtonWrapper_UI2> thatsMeButton;
    // Holds at least one cell, from which the others are copied.
    Ref<GameObject> avatarParent;
    Ref<TextInput> usernameInputField;
    std::string selectedAvatarid;
};
