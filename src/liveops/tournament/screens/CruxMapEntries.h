#pragma once

#include "home/SideIconDragBehavior.h"
#include "ui/popups/BigPopup_Base.h"

// The icon beside the map that opens the tournament.
class CruxSideIcon : public SideIconDragBehavior {
public:
    void OnCruxIconPressed();
};

// What the map says of a tournament that cannot be entered.
class BigPopup_Crux : public BigPopup_Base {
protected:
    std::string headerTitleText() override;
    // The template does not show this line.
    std::string descriptionTitleText() override { return "N/A"; }
    std::string description() override;
    std::string bgName() override { return "goal_crux_bg"; }
};

// Counts down to the next tournament, and closes as it starts.
class BigPopup_CruxPending : public BigPopup_Crux {
public:
    void Initialize(Canvas* i_activeCanvas, Callback i_dismissAction) override;

private:
    std::string goToButtonText() override;
    Routine CountDown();

    std::string remainingTime;
};

// Names the city that opens the tournament, and leads there.
class BigPopup_CruxLocked : public BigPopup_Crux {
public:
    void Initialize(Canvas* i_activeCanvas, Callback i_dismissAction) override;

private:
    std::string goToButtonText() override;
    void GoToLockMission();
};

// These two have no behaviour, and nothing in the game opens the popup.
class CRUX : public Component {};

class CRUXPopup : public BasePopup {
protected:
    void CleanUp() override {}
};
