#pragma once

#include "ui/popups/BigPopup_Base.h"

// Says what the zeppelin will do, and leads to the city that unlocks it.
class BigPopup_AdLocked : public BigPopup_Base {
public:
    void Initialize(Canvas* i_activeCanvas, Callback i_dismissAction) override;

private:
    std::string headerTitleText() override;
    std::string descriptionTitleText() override { return ""; }
    std::string description() override;
    std::string goToButtonText() override;
    std::string bgName() override { return ""; }
    void GoToUnlockMission();
};
