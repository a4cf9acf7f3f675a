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

// The base of the popups of missions and raid nodes. It can draw prizes, conditions, the squad and its progress while
// the game is closed; a kind decides which of these show, and what its button does.
class GenericMissionDetails : public BasePopup {
public:
    void ShowAllRewards();

    DERIVED_FIELDS(BasePopup, actionButton, finalReward, rewardsTitle, missionConditions, missionProgress,
                   locationImage, offlineIndicatorProgress, offlineIndicatorBlocked, missionHeroesParent, missionHeroes,
                   offlineDescriptionParent, progressText, progressExplain, blockedText, waveTimeTextNormal,
                   waveTimeTextYellow, speedupMarker, yellowTextParent, progressBarImage, normalProgressBar,
                   speedupProgressBar, blockedProgressBar, seeAllRewardsButton)

protected:
    enum class OfflineState { Advancing, SpedUp, Blocked, Cleared };

    static OfflineState StateAtPace(float pace);

    void CleanUp() override;
    void PerformClose() override;

    bool IsRunUnderWay() const;
    void ShowFinalReward(std::string_view title, bool claimed);
    void ShowConditions(bool shown);
    void ShowMissionHeroes(bool shown);
    void ShowOfflineState(OfflineState state, float pace);
    void HideOfflineState();
    // The bar is filled to `value`, and its text counts the stages cleared.
    void ShowStages(int value, int cleared);
    // Marks the bar's value, and the stage at which the squad gets stuck.
    void UpdateOfflineProgress(int blockedAt);
    void HideOfflineIndicators();

    Ref<ButtonWrapper> actionButton;
    Ref<Image> locationImage;
    // What is said of a run that gets no further.
    Ref<Label> blockedText, waveTimeTextYellow;

    std::shared_ptr<Mission> mission;
    // The stage that the run stands at, and the one that it can reach while the player is away.
    int levelReached = 0;
    int maxLevelReached = 0;

private:
    Ref<ButtonWrapper> seeAllRewardsButton;
    Ref<RewardIconClaimStatus> finalReward;
    Ref<Label> rewardsTitle;
    Ref<MissionConditions> missionConditions;
    Ref<GameObject> missionHeroesParent;
    List<Ref<Image>> missionHeroes;

    Ref<ProgressBar> missionProgress;
    Ref<Image> progressBarImage;
    const Sprite* normalProgressBar = nullptr;
    const Sprite* speedupProgressBar = nullptr;
    const Sprite* blockedProgressBar = nullptr;
    Ref<MissionOfflineIndicator> offlineIndicatorProgress, offlineIndicatorBlocked;
    Ref<GameObject> offlineDescriptionParent, speedupMarker, yellowTextParent;
    Ref<Label> progressText, progressExplain, waveTimeTextNormal;
};
