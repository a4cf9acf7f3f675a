#pragma once

#include "engine/base/Color.h"
#include "missions/screens/panels/ConditionSlots.h"
#include "missions/screens/panels/MapPanel.h"

class Button;
class Mission;
class RewardIcon;

// A compact card of one mission, whose button starts it or says why it cannot. A running mission is resumed instead.
class MapMissionInfo : public MapPanel<MapMissionInfo> {
public:
    void ShowContent(std::string missionID);
    void HideContent();
    void RefreshContent();
    void StartNewMission();
    void ContinueMission();
    void OnConditionClicked(int conditionIndex);
    void OnBackPressed();

    DERIVED_FIELDS(MapPanel, locationImage, location, missiontitle, progress, checkpoints, actionButton, checkMark,
                   rewardIcon, powerHolder, minPowerText, eligibilityRules, expiresInObj, expiresInText)

private:
    void OnCreate() override;
    void OnTowerFinished();

    void ShowProgress(int stage);
    void ShowReward();
    void ShowConditions() { Slots().Show("condition_", *minPowerText); }
    void RefreshActionButton();
    Routine RefreshAvailableTimer();
    ConditionSlots Slots() const;

    Ref<Image> locationImage, progress;
    Ref<Label> location, missiontitle, checkpoints, minPowerText, expiresInText;
    Ref<Button> actionButton;
    Ref<GameObject> checkMark, powerHolder, expiresInObj;
    Ref<RewardIcon> rewardIcon;
    List<Ref<Image>> eligibilityRules;

    Ref<Label> actionButtonText;
    Color actionButtonBaseColor;
    std::string missionId;
    std::shared_ptr<Mission> mission;
    RoutineHandle refreshAvailableTimeRoutine;
};
