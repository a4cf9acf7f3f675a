#pragma once

#include "engine/scene/Component.h"
#include "guilds/raids/screens/graph/RaidProgressEstimates.h"

class Image;
class Label;
class MiningMission;
class Mission;
class MissionOfflineIndicator;
class Sprite;

// The strip under a node: who is there, and how far they have come.
class RaidMissionProgress : public Component {
public:
    using Report = std::optional<OfflineProgressDatabaseNode>;

    // Shows the member alone, or nothing without one.
    void Initialize(std::string_view playerId);
    // These add the bar, and keep it moving. The player's own progress is read on the device, and another's is
    // estimated from the report.
    void StartRefreshOfflineIndicator(Mission& mission, const Report& report);
    void StartRefreshBarrierTime(const MiningMission& supplyRun, const Report& report);
    // The mission's figures as they are shown.
    OfflineProgressDatabaseNode GetOfflineProgress() const;
    void ShowOfflineProgressWindow();

    FIELDS(playerAvatar, playerNameText, progressHolderImage, progressBar, progressBarText, offlineIndicator,
           localPlayerBg, otherPlayerBg)

private:
    void ShowBar(float fill, std::string_view text);
    void SetProgressBar(int displayLevel, int missionLevels);
    Routine FollowOwnMission();
    Routine FollowEstimate(MissionEstimate estimate, int missionLevels);
    Routine RefreshBarrierTime(std::function<MineOfflineProgress()> times);

    Ref<Image> playerAvatar, progressHolderImage;
    Ref<Label> playerNameText, progressBarText;
    // Its parent is the whole bar.
    Ref<Image> progressBar;
    Ref<MissionOfflineIndicator> offlineIndicator;
    const Sprite* localPlayerBg = nullptr;
    const Sprite* otherPlayerBg = nullptr;

    RoutineHandle refreshing;
    bool isOwn = false;
    // Null unless the player is in a mission here.
    Mission* ownMission = nullptr;
    int levelReached = 0, maxLevelReached = 0;
    float offlineProgressionPace = 0;
};
