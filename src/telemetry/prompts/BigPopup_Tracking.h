#pragma once

#include "ui/popups/BasePopup.h"

class ButtonWrapper_UI2;

// Asks whether adverts may be tailored to the player, and tells the analytics manager the answer.
class BigPopup_Tracking : public BasePopup {
public:
    void Initialize(Canvas* i_activeCanvas, Callback i_dismissAction) override;

    DERIVED_FIELDS(BasePopup, okButtonRef, notNowButtonRef)

private:
    void OKButtonCB();
    void NotNowButtonCB();
    void CleanUp() override;

    Ref<ButtonWrapper_UI2> okButtonRef, notNowButtonRef;
};
