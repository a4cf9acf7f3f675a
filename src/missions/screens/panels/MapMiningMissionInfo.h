#pragma once

#include "engine/time/TimeSpan.h"
#include "missions/screens/panels/ConditionSlots.h"
#include "missions/screens/panels/MapPanel.h"

class Button;
class MiningMission;
class RewardIcon;

// A compact card of one mine or barrier, with a block for each of its states: new, ongoing, to collect and recharging.
class MapMiningMissionInfo : public MapPanel<MapMiningMissionInfo> {
public:
    // Also redraws the open panel.
    void ShowContent(std::shared_ptr<MiningMission> mine);
    void HideContent();

    void StartNewMission();
    void TrySkipTime();
    void TrySkipTimeAd();
    void ClaimRewards();
    void OnConditionClicked(int conditionIndex);
    void OnRechargingRewardClicked();
    void OnBackPressed() { HideContent(); }

    DERIVED_FIELDS(MapPanel, newMiningMission, continueMiningMission, claimMiningMission, finishedMiningMission,
                   miningMissionIconRef, missionTitle, missionSubtitle, duration, collect, firstReward, secondReward,
                   eligibilityRules, minPowerText, powerReq, startMissionButton, startNowText, returnNowButton,
                   skipAdText, nextAdTimer, nextAdTimerText, heroContent, claimFirstReward, claimSecondReward,
                   grayedRechargingReward, normalRechargingReward, normalRechargingRewardNumber)

private:
    static constexpr float kRefreshSeconds = 1;

    void OnCreate() override;
    void OnUpdate() override;
    void OnTowerFinished();
    void OnAdWatched();

    void ShowBlock(const GameObject& block, std::string_view subtitleKey = "");
    void ShowNew();
    void ShowStartButton();
    void ShowConditions();
    void ShowOngoing();
    void ShowWaitingForCollect();
    void ShowRecharging();
    void ShowTime(TimeSpan time);
    bool IsNodeLocked() const;
    ConditionSlots Slots() const;

    Ref<GameObject> newMiningMission, continueMiningMission, claimMiningMission, finishedMiningMission;
    Ref<Image> miningMissionIconRef;
    Ref<Label> missionTitle, missionSubtitle, duration, collect;

    Ref<RewardIcon> firstReward, secondReward;
    List<Ref<Image>> eligibilityRules;
    Ref<Label> minPowerText, powerReq, startNowText;
    Ref<Button> startMissionButton;

    Ref<GameObject> returnNowButton, skipAdText, nextAdTimer, heroContent;
    Ref<Label> nextAdTimerText;

    Ref<RewardIcon> claimFirstReward, claimSecondReward;

    Ref<Image> grayedRechargingReward, normalRechargingReward;
    Ref<Label> normalRechargingRewardNumber;

    float refreshTime = kRefreshSeconds;
    int powerBonusSlot = 0;
    std::shared_ptr<MiningMission> mission;
};
