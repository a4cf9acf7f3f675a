/*
 * Fills the message popups with text and drops their buttons' actions on clean-up. Title and
 * description go through SetMessage on the shared base, button captions of the question popup
 * through ReplaceCaption. PopupReferences opens a popup first and fills it afterwards, so the
 * labels and buttons must already be wired in its template.
 */
#include "ui/popups/MessagePopups.h"

#include "core/util/CommonUtils.h"
#include "engine/text/Label.h"
#include "engine/ui/widgets/Button.h"
#include "ui/widgets/ButtonWrapper_UI2.h"

REGISTER_COMPONENT(GenericPopupBehavior)
REGISTER_COMPONENT(InfoPopupBehavior)
REGISTER_COMPONENT(InfoPopupWithScrollBehavior)
REGISTER_COMPONENT(BlockingPopupBehavior)
REGISTER_COMPONENT(BlockingPopupWithButton)

namespace {

// The localised-text component goes off first, so that it cannot put its own text back over this
// one.
void ReplaceCaption(Label& caption, std::string_view text) {
    CommonUtils::DisableLocalizedTextComponent(caption.gameObject());
    caption.SetText(text);
}

}  // namespace

// An empty title, as the spinners pass, also hides the banner. A template may have no banner.
void MessagePopup::SetMessage(std::string_view title, std::string_view description) {
    Title->SetText(title);
    Description->SetText(description);
    if (titleBanner) titleBanner->SetActive(!title.empty());
}

void GenericPopupBehavior::SetOkCancel(std::string_view i_ok, std::string_view i_cancel) {
    ReplaceCaption(*TextOk, i_ok);
    ReplaceCaption(*TextCancel, i_cancel);
}

void GenericPopupBehavior::SetForSingleButton(std::string_view text) {
    ReplaceCaption(*TextOk, text);
    // The row of buttons centres the one that is left.
    CancelAction->gameObject().SetActive(false);
}

// A callback may hold the popup itself, as the one from AskBefore does, so both are let go here.
void GenericPopupBehavior::CleanUp() {
    ActivateAction->SetActionCallback(nullptr, true);
    CancelAction->SetActionCallback(nullptr, true);
}

void InfoPopupBehavior::CleanUp() {
    mainButton->SetActionCallback(nullptr, true);
}

void InfoPopupWithScrollBehavior::CleanUp() {
    mainButton->RemoveAllListeners();
}

void BlockingPopupWithButton::SetUp(std::string_view i_title, std::string_view i_description,
                                    std::string_view i_buttonText, Callback i_okAction) {
    SetMessage(i_title, i_description);
    ButtonRef->SetActionCallback(std::move(i_okAction), true);
    ButtonRef->SetButtonText(i_buttonText);
}

void BlockingPopupWithButton::CleanUp() {
    ButtonRef->SetActionCallback(nullptr, true);
}
