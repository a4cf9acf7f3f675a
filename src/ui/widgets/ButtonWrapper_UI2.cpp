/*
 * Runs one stored callback on a click, and keeps a copy of the last one taken away so that
 * RestoreActionCallback can set it again. The same call that sets the action also shows or hides
 * the button object and, if asked, changes the look of the background.
 */
#include "ui/widgets/ButtonWrapper_UI2.h"

#include "core/locale/MetagameTMPExtensions.h"
#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "engine/ui/widgets/Button.h"
#include "ui/sprites/SpriteManager.h"

REGISTER_COMPONENT(ButtonWrapper_UI2)

void ButtonWrapper_UI2::OnCreate() {
    SetGraphicElements({buttonBackgroundRef, buttonTextRef});
    buttonRef->AddListener(this, &ButtonWrapper_UI2::OnActionCB);
}

void ButtonWrapper_UI2::SetActionCallback(Callback i_onButtonAction, bool showDisabled) {
    const bool hasAction = static_cast<bool>(i_onButtonAction);
    // Only a real action is backed up. A second call without an action therefore leaves the
    // earlier backup in place.
    if (!hasAction && ButtonActivateAction) backupButtonActivateAction = ButtonActivateAction;
    buttonRef->gameObject().SetActive(hasAction);
    ButtonActivateAction = std::move(i_onButtonAction);
    if (showDisabled) SetButtonStatus(hasAction);
}

void ButtonWrapper_UI2::RestoreActionCallback(bool showDisabled) {
    // Passes a copy, so the backup survives and can be restored again later.
    if (backupButtonActivateAction) SetActionCallback(backupButtonActivateAction, showDisabled);
}

void ButtonWrapper_UI2::SetButtonText(std::string_view i_text) {
    buttonTextRef->SetText(i_text);
}

void ButtonWrapper_UI2::SetButtonCurrency(std::string_view itemType, const GVNumber& value) {
    if (currencyImage) currencyImage->SetSprite(SpriteManager::instance()->GetGeneralItemSprite(itemType));
    if (currencyAmount) MetagameTMPExtensions::SetGVNumber(*currencyAmount, value, true);
}

void ButtonWrapper_UI2::SetSprite(const Sprite* sprite) {
    buttonBackgroundRef->SetSprite(sprite);
}

void ButtonWrapper_UI2::SetButtonStatus(bool i_active) {
    if (!buttonBackgroundRef) return;
    if (useGreyscaleForDisable) return buttonBackgroundRef->SetGreyscale(!i_active);
    // The first call keeps the sprite before it can be swapped for the disabled one.
    if (!originalSprite) originalSprite = buttonBackgroundRef->sprite();
    SetSprite(i_active ? originalSprite : disableSprite);
}
