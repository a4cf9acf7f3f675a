#pragma once

#include "ui/popups/BasePopup.h"

class Label;
class TextInput;

// Stands in for a provider's sign-in page. It asks for the name of a local account, and for no password.
class SignInDialog : public BasePopup {
public:
    // Given the name in lower case, or nothing when the player cancels.
    using OnAnswer = Delegate<void(std::optional<std::string> account)>;

    static void Show(std::string provider, OnAnswer answered);
    void Accept();

    DERIVED_FIELDS(BasePopup, title, nameField, acceptButton)

private:
    static Routine Open(std::string provider, OnAnswer answered);
    void CleanUp() override { answered(chosen); }
    std::string TypedAccount() const;
    void RefreshButton();

    Ref<Label> title;
    Ref<TextInput> nameField;
    Ref<Button> acceptButton;
    OnAnswer answered;
    std::optional<std::string> chosen;
};
