#pragma once

#include "missions/screens/panels/MapPanel.h"

class Image;
class Label;

// The summary of a mission in progress, with the way back into its battle. It does not refresh while open.
class OngoingMissionMenu : public MapPanel<OngoingMissionMenu> {
public:
    void ShowContent(std::string id);
    void StartMission();
    void HideContent();

    DERIVED_FIELDS(MapPanel, title, missionProgres, missionProgresImg, gold, rewardContent, heroesContent)

private:
    void ShowRewards();

    Ref<Label> title, missionProgres, gold;
    Ref<Image> missionProgresImg;
    // It copies its first entry when it needs more.
    Ref<GameObject> rewardContent;
    Ref<GameObject> heroesContent;
    std::string missionId;
};
