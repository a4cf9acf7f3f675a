#pragma once

#include "core/enums/GameMode.h"
#include "ui/popups/BigPopup_Base.h"

class TowerManagerGeneric;
class TowerMenuGeneric;

// A popup of a tower's screen, with one button. The map stands still under it.
class TowerScreenPopup : public BasePopup {
public:
    void SetParameter(TowerMenuGeneric& menu);

    DERIVED_FIELDS(BasePopup, buttonOk)

protected:
    void OnShowAnimationFinished() override;
    void CleanUp() override;
    virtual void OnOk() = 0;

    Ref<TowerMenuGeneric> towerMenuGeneric;

private:
    Ref<Button> buttonOk;
    bool enableMapControls = false;
};

// How to play. Its button leads into the tower.
class TowerInstructionsGeneric : public TowerScreenPopup {
    void OnOk() override;
};

class TowerOfBabylonInstructions : public TowerInstructionsGeneric {};
class TowerOfDoomInstructions : public TowerInstructionsGeneric {};

// Every node is finished. It takes the tower's screen with it, and its button leads to the market.
class TowerFinishedGeneric : public TowerScreenPopup {
public:
    virtual void GoToShop();

    DERIVED_FIELDS(TowerScreenPopup, marketType, bgImage)

private:
    virtual GameMode towerType() const = 0;

    void OnCreate() override;
    void OnOk() override { GoToShop(); }
    void CleanUp() override;

    std::string marketType;
    Ref<Image> bgImage;
};

class TobFinishedPopup : public TowerFinishedGeneric {
    GameMode towerType() const override { return GameMode::ToB; }
};

class TowerOfDoomFinishedPopup : public TowerFinishedGeneric {
    GameMode towerType() const override { return GameMode::ToD; }
};

// What the plate of a tower that cannot be entered says about it.
class BigPopup_TowerStatus : public BigPopup_Base {
public:
    void SetParameter(TowerManagerGeneric& manager);
    void Initialize(Canvas* i_activeCanvas, Callback i_dismissAction) override;

protected:
    virtual GameMode towerType() const = 0;

    Ref<TowerManagerGeneric> towerManager;

private:
    std::string headerTitleText() override;
    std::string descriptionTitleText() override { return "N/A"; }
    std::string description() override;
    std::string bgName() override { return towerType() == GameMode::ToB ? "goal_tob_bg" : "goal_tod_bg"; }
};

// Its button shows the city that opens the tower.
class BigPopup_TowerLockedGeneric : public BigPopup_TowerStatus {
public:
    void Initialize(Canvas* i_activeCanvas, Callback i_dismissAction) override;

private:
    std::string goToButtonText() override { return buttonText; }

    std::string buttonText;
};

class TowerOfBabylonLockedBigPopup : public BigPopup_TowerLockedGeneric {
    GameMode towerType() const override { return GameMode::ToB; }
};

class TowerOfDoomLockedBigPopup : public BigPopup_TowerLockedGeneric {
    GameMode towerType() const override { return GameMode::ToD; }
};

// Its button counts down to the next run, at whose start it closes.
class BigPopup_TowerPendingGeneric : public BigPopup_TowerStatus {
public:
    void Initialize(Canvas* i_activeCanvas, Callback i_dismissAction) override;

private:
    std::string goToButtonText() override;
    Routine RemainingTime();

    std::string remainingTime;
};

class TowerOfBabylonPendingBigPopup : public BigPopup_TowerPendingGeneric {
    GameMode towerType() const override { return GameMode::ToB; }
};

class TowerOfDoomPendingBigPopup : public BigPopup_TowerPendingGeneric {
    GameMode towerType() const override { return GameMode::ToD; }
};
