#pragma once

#include "engine/scene/RectTransform.h"
#include "missions/screens/MissionConditionItem.h"

class ScrollView;

// The strip of what a mission or a mine asks of its squad (the template "Missions/Conditions"). It scrolls through once
// when it does not fit, and a picker can outline the condition that is not met.
class MissionConditions : public Component {
public:
    void ShowConditions(const List<std::string>& entryRequirments, int minStars, int minPower, int numberOfHeroes);
    // Outlines the first item of that type, and of that tag unless the name is empty.
    void StartPlayingRedOutline(MissionConditionType type, std::string_view requierementName);
    void StopPlayingRedOutline();
    void StopAnimation() { animated = false; }

    FIELDS(conditionHolder, conditionElement)

private:
    void OnUpdate() override;
    void OnDisable() override { StopAnimation(); }

    MissionConditionItem& AddItem();
    void FitRow();

    Ref<RectTransform> conditionHolder;
    Ref<MissionConditionItem> conditionElement;

    List<Ref<MissionConditionItem>> conditionList;
    Ref<ScrollView> scrollRect;
    bool animated = false;
    // The scroll position, from 0 to 1.
    float val = 0;
    float conditionHolderDimmension = 0;
};
