#pragma once

#include "guilds/raids/screens/graph/NodeInfo.h"
#include "missions/screens/GenericMissionDetails.h"

// A mission node: the way into it for the player, or how another member is doing there.
class RaidMissionDetailsPopup : public GenericMissionDetails {
public:
    void SetupPopup(std::shared_ptr<Mission> nodeMission, NodeInfo nodeInfo);
    void OkButtonPressed();

    DERIVED_FIELDS(GenericMissionDetails, titleText, placeText, squadImage, squadImageBorder, engagedText)

private:
    void OnShowAnimationFinished() override;
    // Whether there is a run to show, the player's or another's.
    bool IsEngaged() const;
    void ShowNodeImage();
    void RefreshContent();
    void ShowEngagedText(std::string_view text);
    void UpdateMissionProgress();
    void ShowOfflineProgressDescriptions(float pace);

    Ref<Label> titleText, placeText, engagedText;
    Ref<Image> squadImage;
    Ref<GameObject> squadImageBorder;
    NodeInfo node;
};
