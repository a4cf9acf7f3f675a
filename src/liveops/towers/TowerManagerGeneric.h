#pragma once

#include <optional>

#include "engine/scene/Component.h"
#include "liveops/towers/Graph.h"
#include "online/content/ScheduleModel.h"

ENUM(TowerState, NotComputed, Disabled, NotScheduled, PendingFuture, Active);
// The names of art packs.
ENUM(TowerOfDoomType, Circus, Control, Doom, Lighthouse, BKS, Prison, Torre, Winter, Vegas, London, Dojo);

// Runs one of the two towers. It follows the server's schedule, holds the graph and the save of the run that is on,
// and when a run is over pays what the player left in it.
class TowerManagerGeneric : public Component {
public:
    using Graph = TowerEvent::Graph;
    using Node = TowerEvent::Node;
    using Rewards = List<std::shared_ptr<Reward>>;

    // As analytics call it.
    virtual std::string towerName() const = 0;
    // The mission whose lock is the tower's.
    virtual std::string FakeTowerMapEntryMissionId() const { return ""; }

    virtual void InitializeManager(std::shared_ptr<TobSaveObject> save, ScheduleType type);
    // Looks at the schedule again. It stops every routine of the manager, so it is a routine's last call.
    void DelayInit(double delaySeconds);
    // Begins a new save unless there is one of the run that is on.
    void CheckSaveValidity();
    // Brings the save up to date first. Without a graph it is written as it was read.
    std::string SerialiseSave();

    // There is a graph exactly while it is Active.
    TowerState State() const { return state; }
    const std::shared_ptr<Graph>& ActiveGraph() const { return activeGraph; }
    // Of the run that is on.
    DateTime EndDate() const { return endDate; }
    TimeSpan RemainingTime() const { return remainingTime; }
    // Holds from the end of one run to the start of the next.
    bool IsRunOver() const { return remainingTime <= TimeSpan::Zero(); }
    std::string ReaminingSecondsStrFormatted() const;
    std::string GetActiveInstanceId() const { return std::to_string(activeInstanceId); }
    std::string GetTowerArtPack() const;
    // A text key.
    std::string GetTowerTitle() const;
    bool IsUnlocked() const;

    bool RequiresHowToPlay() const;
    void MarkHowToPlayViewed();
    // Whether the player knows of this run, or there is none.
    bool EventPopupShowed() const;
    void SetEventPopupShowed(bool showed);

    bool IsMissionRestricted(std::string_view missionId) const;
    bool IsLastFloorFinished() const { return activeGraph && activeGraph->CheckLastFloorFinished(); }
    bool IsGraphFinished() const { return activeGraph && activeGraph->IsGraphFinished(); }
    int GetNumberOfRows() const;
    // Its index, or 0.
    int GetMostAdvancedFinishedNode() const;
    // How many open nodes have something to collect.
    int GetTowerPendingNodes() const;

    // Looks in the active graph unless it is given another.
    template <std::derived_from<TowerEvent::NodeDataMissionBase> Data>
    Node* FindNode(std::string_view missionId, const Graph* graph = nullptr) const {
        for (Node* node : NodesOf(graph)) {
            if (const Data* data = node->As<Data>(); data && data->missionId == missionId) return node;
        }
        return nullptr;
    }
    // These return whether there is such a node.
    bool FinishMission(std::string_view missionId, Graph* overrideGraph = nullptr);
    bool FinishBarrier(std::string_view missionId, Graph* overrideGraph = nullptr);
    // Pays an open reward node and finishes it.
    Rewards ClaimReward(Node& node);

    // Each pays what the player has left on an open node of its own kind, and returns that.
    static Rewards DeliverUnclaimedReward(const Node& node);
    static Rewards DeliverAndResetMission(const Node& node);
    static Rewards DeliverAndResetBarrier(const Node& node);

    // The start of the next run, while none is on.
    std::optional<DateTime> nextTowerDate;

protected:
    // The profile's field for this tower.
    virtual std::shared_ptr<TobSaveObject>& saveObject() const = 0;

private:
    List<Node*> NodesOf(const Graph* graph = nullptr) const;
    std::shared_ptr<Graph> BuildGraph(int64_t instanceId, std::string_view graphName) const;
    void ResetSaveForCurrentTower();

    Routine DelayInitRoutine(double delaySeconds);
    Routine RetrieveActiveTower();
    void NoteNextRun(const List<ScheduleInstance>& runs);
    void WaitForNextRun();
    void Activate(const ToBOptions& options);
    Routine CheckExpiration();

    // False when the server says that the saved run is not over.
    Task<bool> DeliverPendingRewardsRoutine();
    void PayOutSavedRun(DateTime end);

    TowerState state = TowerState::NotComputed;
    ScheduleType scheduleType = ScheduleType::None;
    std::string activeGraphName;
    int64_t activeInstanceId = 0;
    std::shared_ptr<Graph> activeGraph;
    DateTime endDate;
    TimeSpan remainingTime;
    // Of the current or the next run.
    std::string towerArt, towerTitle;
};

class TowerOfBabylonManager : public TowerManagerGeneric {
public:
    std::string towerName() const override { return "tower_of_babylon"; }
    std::string FakeTowerMapEntryMissionId() const override { return "Miss_ToB1_M1"; }

private:
    std::shared_ptr<TobSaveObject>& saveObject() const override;
};

class TowerOfDoomManager : public TowerManagerGeneric {
public:
    std::string towerName() const override { return "tower_of_doom"; }
    std::string FakeTowerMapEntryMissionId() const override { return "Miss_ToD1_M1"; }

private:
    std::shared_ptr<TobSaveObject>& saveObject() const override;
};
