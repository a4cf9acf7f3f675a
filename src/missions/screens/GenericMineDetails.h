#pragma once

#include "missions/mines/MiningMission.h"
#include "ui/popups/BasePopup.h"

class ButtonWrapper;
class Image;
class Label;
class MissionConditions;
class RewardIconClaimStatus;

// The base of the popups of mines, barriers and supply runs. It follows the expedition through its four states and
// sells the skips; a kind adds its heading, its start button and its way of collecting.
class GenericMineDetails : public BasePopup {
public:
    virtual void ShowPopup(std::shared_ptr<MiningMission> mine);

    void StartMission();
    void TrySkipTime();
    void TrySkipTimeAd();

    DERIVED_FIELDS(BasePopup, popupTitle, missionTitle, locationImage, actionButton, watchAdButton, claimNowButton,
                   priceText, firstReward, secondReward, rewardsSubtitle, missionConditions, missionHeroesParent,
                   missionHeroes, timerText)

protected:
    void CleanUp() override;
    void PerformClose() override;
    void OnUpdate() override;

    // An override calls this one, and then gives the action button its text and action.
    virtual void ShowNew();
    virtual void UpdateMissionTimer();
    // Multiplies the price of finishing now.
    virtual int GetBlockadeMultiplicator() const { return 1; }
    virtual void AdCallback();
    virtual void ClaimRewards() {}

    void ShowOngoing();
    void ShowWaitingForCollect();
    void ShowRecharging();
    void ShowConditions();
    void ShowMissionHeroes();
    void UpdateSkipPrice();
    void UpdateAdTimer();
    void UpdateRechargeTimer();

    Ref<Label> popupTitle;
    Ref<Label> missionTitle;
    Ref<Image> locationImage;
    Ref<ButtonWrapper> actionButton;
    Ref<ButtonWrapper> watchAdButton;
    Ref<ButtonWrapper> claimNowButton;
    Ref<Label> priceText;
    Ref<RewardIconClaimStatus> firstReward;
    Ref<RewardIconClaimStatus> secondReward;
    Ref<Label> rewardsSubtitle;
    Ref<MissionConditions> missionConditions;
    Ref<GameObject> missionHeroesParent;
    List<Ref<Image>> missionHeroes;
    Ref<Label> timerText;

    std::shared_ptr<MiningMission> mission;

private:
    static constexpr float kRefreshSeconds = 1;

    void ShowPartsFor(MiningMissionState state);

    float refreshTime = kRefreshSeconds;
    MiningMissionState oldMissionState = MiningMissionState::Invalid;
};
