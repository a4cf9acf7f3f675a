#pragma once

#include "ui/popups/BasePopup.h"

class Label;

// Says what guilds or raids are, and which city opens them.
class LockedGuildRaidPopup : public BasePopup {
public:
    void SetupPopup(bool isGuild);

    DERIVED_FIELDS(BasePopup, titleText, descriptionText, completeCityText)

private:
    void CleanUp() override {}

    Ref<Label> titleText, descriptionText, completeCityText;
};
