#pragma once

#include "ui/popups/BasePopup.h"

class Label;

// Asks before the player leaves the guild.
class LeaveGuildPopup : public BasePopup {
public:
    void SetupPopup();
    void YesAction();
    void NoAction() { DisableObject(); }

    DERIVED_FIELDS(BasePopup, titleText, descriptionText)

private:
    void CleanUp() override {}

    Ref<Label> titleText, descriptionText;
};
