#pragma once

#include "engine/scene/Component.h"
#include "liveops/towers/Node.h"

class GraphLink;
class Image;
class Label;
class MissionOfflineIndicator;
class RewardIcon;
class TowerManagerGeneric;
class TowerMenuGeneric;

// The widget of one node on a tower's screen. A tap opens its mission or its barrier, or claims its reward.
class TowerEntryGeneric : public Component {
public:
    void Inititialize(std::shared_ptr<TowerEvent::Node> shownNode, TowerManagerGeneric& manager,
                      TowerMenuGeneric& menu);
    void AddLink(const TowerEvent::Node& successor, GraphLink& link);
    void Refresh();

    virtual void OnPressed();
    void ShowOfflineProgressWindow();

    FIELDS(rewardType, reward, barrirerType, missionType, rewardClaimButton, startHere, progressHolder, progressBar,
           progressBarText, heroHeadsHolder, heroHeads, checkmark, padlock, openGlow, offlineIndicator,
           offlineProgressUpdateCheckInterval)

private:
    void OnUpdate() override;

    void RefreshLinks();
    void ShowSquad(const List<std::string>& heroIds);
    void ShowProgress(float fill, std::string_view text);
    // Null unless the node is a mission that a squad is still fighting.
    Mission* RunningMission() const;
    void ShowIdleProgress(Mission& mission);
    Routine RefreshBarrierTime(std::shared_ptr<MiningMission> mine);

    Ref<GameObject> rewardType, barrirerType, missionType;
    Ref<RewardIcon> reward;
    Ref<GameObject> rewardClaimButton, startHere, checkmark, padlock, openGlow;
    Ref<GameObject> progressHolder;
    Ref<Image> progressBar;
    Ref<Label> progressBarText;
    Ref<GameObject> heroHeadsHolder;
    List<Ref<Image>> heroHeads;
    Ref<MissionOfflineIndicator> offlineIndicator;
    // Seconds.
    float offlineProgressUpdateCheckInterval = 30;
    float offlineProgressUpdateCheck = 30;

    std::shared_ptr<TowerEvent::Node> node;
    // By successor.
    List<std::pair<const TowerEvent::Node*, Ref<GraphLink>>> links;
    Ref<TowerManagerGeneric> towerManager;
    Ref<TowerMenuGeneric> towerMenuGeneric;
    RoutineHandle refreshBarrierRoutine;
};

class TowerOfBabylonEntry : public TowerEntryGeneric {};
class TowerOfDoomEntry : public TowerEntryGeneric {};
