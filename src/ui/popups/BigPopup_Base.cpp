#include "ui/popups/BigPopup_Base.h"

#include "core/locale/Locale.h"
#include "engine/text/Label.h"
#include "ui/widgets/ButtonWrapper.h"

REGISTER_COMPONENT(BigPopup_Base)

void BigPopup_Base::Initialize(Canvas* i_activeCanvas, Callback i_dismissAction) {
    BasePopup::Initialize(i_activeCanvas, std::move(i_dismissAction));
    headerTitleRef->SetText(headerTitleText());
    descriptionTitleRef->SetText(descriptionTitleText());
    descriptionRef->SetText(description());
    goToButtonRef->SetButtonText(goToButtonText());
}

void BigPopup_Base::CleanUp() {
    goToButtonRef->SetActionCallback(nullptr);
}

std::string BigPopup_Base::goToButtonText() {
    return Locale::GetString("String_ok");
}
