#pragma once

#include "ui/popups/BasePopup.h"

class ButtonWrapper;
class Image;
class Label;
class Mission;
class MissionConditions;
class MissionOfflineIndicator;
class ProgressBar;
class RewardIconClaimStatus;
class Sprite;

// The look of the mission popup in one difficulty.
struct PopupAspect {
    FIELDS(header, titleText, raysSprite, bgSprite, closeButtonSprite)

    Ref<GameObject> header;
    Ref<Label> titleText;
    const Sprite* raysSprite = nullptr;
    const Sprite* bgSprite = nullptr;
    const Sprite* closeButtonSprite = nullptr;
};

// Stands between the map and a battle: what a mission pays, what it demands, who is fighting in it and how far they get
// while the game is closed. Its button leads to the hero picker, or back into the running battle.
class BigPopup_MissionDetails : public BasePopup {
public:
    // The open one, or empty.
    static Ref<BigPopup_MissionDetails> instance() { return instance_; }

    void ShowPopup(std::string_view missionID);
    // The guided form has fixed figures, cannot be left, and goes straight to the battle.
    void ShowFTUEPopup(std::string_view missionID);

    void OkButtonPressed();
    void ShowAllRewards();
    Ref<ButtonWrapper> GetOkButton() const { return actionButton; }
    Ref<Button> GetCloseButton() const { return closeButton; }

    DERIVED_FIELDS(BasePopup, actionButton, expiresInText, finalReward, rewardsTitle, missionConditions,
                   missionProgress, locationImage, offlineIndicatorProgress, offlineIndicatorBlocked,
                   missionHeroesParent, missionHeroes, offlineDescriptionParent, progressText, progressExplain,
                   blockedText, waveTimeTextNormal, waveTimeTextYellow, speedupMarker, yellowTextParent,
                   progressBarImage, normalProgressBar, speedupProgressBar, blockedProgressBar, seeAllRewardsButton,
                   normalModePopupAspect, hardModePopupAspect, raysImage, bgImage)

private:
    enum class OfflineState { Advancing, SpedUp, Blocked, Cleared };

    void OnCreate() override { instance_ = this; }
    void CleanUp() override;
    void PerformClose() override;
    void OnShowAnimationFinished() override;

    void Load(std::string_view missionID, bool guided);
    void SetPopupAspect();
    void ShowLocationImage();
    void ShowFinalRewards();
    void ShowConditions(bool shown);
    void ShowMissionHeroes(bool shown);
    void ShowOfflineProgression();
    void ShowOfflineState(OfflineState state, float pace);
    void UpdateMissionProgress();
    void UpdateOfflineProgress();
    void HideOfflineIndicators();
    Routine RefreshAvailableTimer();
    void RefreshContent();
    void RefreshActionButton();

    void StartNewMissionFTUE();
    void StartNewMission();
    void ContinueMission();

    static inline Ref<BigPopup_MissionDetails> instance_;

    Ref<ButtonWrapper> actionButton;
    Ref<ButtonWrapper> seeAllRewardsButton;
    Ref<Label> expiresInText;
    Ref<RewardIconClaimStatus> finalReward;
    Ref<Label> rewardsTitle;
    Ref<MissionConditions> missionConditions;
    Ref<GameObject> missionHeroesParent;
    List<Ref<Image>> missionHeroes;

    PopupAspect normalModePopupAspect;
    PopupAspect hardModePopupAspect;
    Ref<Image> locationImage, raysImage, bgImage;

    Ref<ProgressBar> missionProgress;
    Ref<Image> progressBarImage;
    const Sprite* normalProgressBar = nullptr;
    const Sprite* speedupProgressBar = nullptr;
    const Sprite* blockedProgressBar = nullptr;
    Ref<MissionOfflineIndicator> offlineIndicatorProgress, offlineIndicatorBlocked;
    Ref<GameObject> offlineDescriptionParent, speedupMarker, yellowTextParent;
    Ref<Label> progressText, progressExplain, blockedText, waveTimeTextNormal, waveTimeTextYellow;

    std::shared_ptr<Mission> mission;
    // The stage that the run stands at, and the one that it can reach while the player is away.
    int levelReached = 0;
    int maxLevelReached = 0;
    bool ftuePopup = false;
    RoutineHandle refreshAvailableTimeRoutine;
};
