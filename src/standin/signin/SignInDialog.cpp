/*
 * Asks for an account name in a popup and reports it through one callback. Show starts Open, which
 * waits for the popup system, wires up the text field and leaves the callback in the dialog.
 * Accept only stores the name; CleanUp gives the answer.
 */
#include "standin/signin/SignInDialog.h"

#include "core/locale/Locale.h"
#include "engine/base/Strings.h"
#include "engine/scene/Templates.h"
#include "engine/text/Label.h"
#include "engine/text/TextInput.h"
#include "engine/text/Utf8.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/widgets/Button.h"
#include "ui/popups/PopupReferences.h"

REGISTER_COMPONENT(SignInDialog)
REGISTER_ACTIONS(SignInDialog, Accept)

void SignInDialog::Show(std::string provider, OnAnswer answered) {
    Tasks::Launch(Open(std::move(provider), std::move(answered)));
}

Routine SignInDialog::Open(std::string provider, OnAnswer answered) {
    // The game puts up its waiting popup in this frame, and the dialog belongs in front of that.
    co_await NextFrame();
    co_await Until(PopupReferences::exists);
    const auto dialog = PopupReferences::instance()->Open<SignInDialog>(Templates::Load("StandIn/SignIn"));
    dialog->answered = std::move(answered);
    dialog->title->SetText(Locale::GetString("String_standin_signin_title", provider));
    dialog->nameField->onValueChanged.Add(dialog, [dialog](const std::string&) { dialog->RefreshButton(); });
    dialog->nameField->onSubmit.Add(dialog, [dialog](const std::string&) { dialog->Accept(); });
    // No change event has come yet, so the button's first state is set here.
    dialog->RefreshButton();
}

std::string SignInDialog::TypedAccount() const {
    return Utf8::ToLower(Strings::Trim(nameField->text()));
}

void SignInDialog::RefreshButton() {
    acceptButton->SetInteractable(!TypedAccount().empty());
}

void SignInDialog::Accept() {
    // Submitting from the text field does not go through the button, so an empty name must be
    // stopped here too.
    if (TypedAccount().empty()) return;
    // Set before closing, because CleanUp passes on chosen, and an empty one means that the player
    // cancelled.
    chosen = TypedAccount();
    DisableObject();
}
