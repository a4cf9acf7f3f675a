#pragma once

#include "missions/screens/GenericMissionDetails.h"

// The look of the mission popup in one difficulty.
struct PopupAspect {
    FIELDS(header, titleText, raysSprite, bgSprite, closeButtonSprite)

    Ref<GameObject> header;
    Ref<Label> titleText;
    const Sprite* raysSprite = nullptr;
    const Sprite* bgSprite = nullptr;
    const Sprite* closeButtonSprite = nullptr;
};

// Stands between the map and a battle. Its button leads to the hero picker, or back into the running battle.
class BigPopup_MissionDetails : public GenericMissionDetails {
public:
    // The open one, or empty.
    static Ref<BigPopup_MissionDetails> instance() { return instance_; }

    void ShowPopup(std::string_view missionID);
    // The guided form has fixed figures, cannot be left, and goes straight to the battle.
    void ShowFTUEPopup(std::string_view missionID);

    bool IsOf(const Mission& other) const { return mission.get() == &other; }
    bool IsOfHardMission() const;
    void OkButtonPressed();
    Ref<ButtonWrapper> GetOkButton() const { return actionButton; }
    Ref<Button> GetCloseButton() const { return closeButton; }

    DERIVED_FIELDS(GenericMissionDetails, expiresInText, normalModePopupAspect, hardModePopupAspect, raysImage, bgImage)

private:
    void OnCreate() override { instance_ = this; }
    void PerformClose() override;
    void OnShowAnimationFinished() override;

    void Load(std::string_view missionID, bool guided);
    void SetPopupAspect();
    void ShowLocationImage();
    void ShowFinalRewards();
    bool HasForecast() const;
    void ShowOfflineProgression();
    void UpdateMissionProgress();
    Routine RefreshAvailableTimer();
    void RefreshContent();
    void RefreshActionButton();

    void StartNewMissionFTUE();
    void StartNewMission();
    void ContinueMission();

    static inline Ref<BigPopup_MissionDetails> instance_;

    Ref<Label> expiresInText;
    PopupAspect normalModePopupAspect;
    PopupAspect hardModePopupAspect;
    Ref<Image> raysImage, bgImage;

    bool ftuePopup = false;
    RoutineHandle refreshAvailableTimeRoutine;
};
