// A tower's save, and the nodes of the run that is on.

#include "liveops/towers/TowerManagerGeneric.h"

#include "core/tables/LiveOpsTables.h"
#include "core/time/TimerUtility.h"
#include "liveops/towers/TobSaveObject.h"
#include "missions/mines/MiningMission.h"
#include "missions/model/MissionManager.h"
#include "rewards/grant/RewardsManager.h"
#include "state/save/GameStateManager.h"
#include "state/startup/GameLoadingManager.h"
#include "telemetry/analytics/AnalyticsManager.h"

REGISTER_COMPONENT(TowerManagerGeneric)
REGISTER_COMPONENT(TowerOfBabylonManager)
REGISTER_COMPONENT(TowerOfDoomManager)

namespace {

using TowerEvent::NodeDataBarrier;
using TowerEvent::NodeDataMission;
using TowerEvent::NodeDataReward;

bool WaitsForPlayer(const TowerEvent::Node* node) {
    if (!node->IsOpen()) return false;
    if (const auto* barrier = node->As<NodeDataBarrier>()) return barrier->mine()->IsWaitingForCollect();
    if (const auto* battle = node->As<NodeDataMission>()) {
        Mission& mission = battle->mission();
        return mission.started() &&
               mission.GetOfflineProgression(Mission::GetOfflineProgressionOptions::CurrentProgress).levelReached >
                   mission.nbLevels();
    }
    return true;
}

void ClearWayFrom(TowerEvent::Node& node) {
    // First, so that whoever hears of the finish counts the nodes that it opens.
    node.UnlockAdjacentNodes();
    node.FinishNode(true);
    GameStateManager::Instance()->RequestSave();
}

}  // namespace

std::shared_ptr<TobSaveObject>& TowerOfBabylonManager::saveObject() const {
    return GameLoadingManager::instance()->tobSave;
}

std::shared_ptr<TobSaveObject>& TowerOfDoomManager::saveObject() const {
    return GameLoadingManager::instance()->towerOfDoomSave;
}

void TowerManagerGeneric::CheckSaveValidity() {
    const std::shared_ptr<TobSaveObject>& save = saveObject();
    if (!save || !save->graphSave || save->instanceId != activeInstanceId) ResetSaveForCurrentTower();
}

void TowerManagerGeneric::ResetSaveForCurrentTower() {
    saveObject() = std::make_shared<TobSaveObject>();
    saveObject()->instanceId = activeInstanceId;
    saveObject()->graphName = activeGraphName;
    // A barrier may be left from a run that was never paid out, or have been started as one ended.
    for (const Node* node : NodesOf()) {
        if (const auto* barrier = node->As<NodeDataBarrier>()) barrier->Reset();
    }
}

std::string TowerManagerGeneric::SerialiseSave() {
    const std::shared_ptr<TobSaveObject>& save = saveObject();
    if (!save || !save->graphSave) return "";
    if (activeGraph) activeGraph->StoreProgress(*save);
    return ToJson(*save);
}

std::string TowerManagerGeneric::ReaminingSecondsStrFormatted() const {
    return TimerUtility::FormatSeconds(TimerUtility::ConvertToTimestamp(remainingTime), true);
}

std::string TowerManagerGeneric::GetTowerArtPack() const {
    if (!towerArt.empty()) return towerArt;
    return scheduleType == ScheduleType::TowerOfBabylon ? "Babylon" : "Doom";
}

std::string TowerManagerGeneric::GetTowerTitle() const {
    if (!towerTitle.empty()) return towerTitle;
    return scheduleType == ScheduleType::TowerOfBabylon ? "String_ToB" : "String_TowerOfDoom";
}

bool TowerManagerGeneric::IsUnlocked() const {
    const Mission* entry = MissionManager::FindMission(FakeTowerMapEntryMissionId());
    return entry && !entry->locked();
}

bool TowerManagerGeneric::RequiresHowToPlay() const {
    return saveObject() && saveObject()->showHowToPlay;
}

void TowerManagerGeneric::MarkHowToPlayViewed() {
    if (saveObject()) saveObject()->showHowToPlay = false;
}

bool TowerManagerGeneric::EventPopupShowed() const {
    return state != TowerState::Active || (saveObject() && saveObject()->eventPopupShowed);
}

void TowerManagerGeneric::SetEventPopupShowed(bool showed) {
    if (saveObject() && std::exchange(saveObject()->eventPopupShowed, showed) != showed)
        GameStateManager::Instance()->RequestSave(false);
}

List<TowerEvent::Node*> TowerManagerGeneric::NodesOf(const Graph* graph) const {
    if (!graph) graph = activeGraph.get();
    return graph ? graph->Nodes() : List<Node*>();
}

std::shared_ptr<TowerEvent::Graph> TowerManagerGeneric::BuildGraph(int64_t instanceId,
                                                                   std::string_view graphName) const {
    return Graph::ConstructGraph(instanceId, graphName, ToBNodesData::Get(), ToBConnectionsData::Get(),
                                 std::to_string(instanceId), towerName());
}

bool TowerManagerGeneric::IsMissionRestricted(std::string_view missionId) const {
    const Node* node = FindNode<TowerEvent::NodeDataMissionBase>(missionId);
    return node && node->Locked;
}

int TowerManagerGeneric::GetNumberOfRows() const {
    const List<Node*> nodes = NodesOf();
    return nodes.empty() ? 0 : nodes.back()->Floor();
}

int TowerManagerGeneric::GetMostAdvancedFinishedNode() const {
    int highest = 0;
    for (const Node* node : NodesOf()) {
        if (node->Finished) highest = node->Index;
    }
    return highest;
}

int TowerManagerGeneric::GetTowerPendingNodes() const {
    return static_cast<int>(std::ranges::count_if(NodesOf(), WaitsForPlayer));
}

bool TowerManagerGeneric::FinishMission(std::string_view missionId, Graph* overrideGraph) {
    Node* node = FindNode<NodeDataMission>(missionId, overrideGraph);
    if (!node) return false;
    ClearWayFrom(*node);
    AnalyticsManager::instance()->TrackTowerMissionFinished(node, GetActiveInstanceId(), towerName());
    return true;
}

bool TowerManagerGeneric::FinishBarrier(std::string_view missionId, Graph* overrideGraph) {
    Node* node = FindNode<NodeDataBarrier>(missionId, overrideGraph);
    if (!node) return false;
    ClearWayFrom(*node);
    AnalyticsManager::instance()->TrackTowerBarrierFinished(node, GetActiveInstanceId(), towerName());
    return true;
}

TowerManagerGeneric::Rewards TowerManagerGeneric::ClaimReward(Node& node) {
    const Rewards paid = DeliverUnclaimedReward(node);
    if (paid.empty()) return paid;
    AnalyticsManager::instance()->TrackTowerRewardClaim(&node, GetActiveInstanceId(), towerName());
    ClearWayFrom(node);
    return paid;
}

TowerManagerGeneric::Rewards TowerManagerGeneric::DeliverUnclaimedReward(const Node& node) {
    const auto* prize = node.As<NodeDataReward>();
    if (!prize || !node.IsOpen()) return {};
    RewardsManager::instance()->CollectReward(*prize->reward, false, SummonType::Feature_Hero);
    return {prize->reward};
}

TowerManagerGeneric::Rewards TowerManagerGeneric::DeliverAndResetMission(const Node& node) {
    const auto* battle = node.As<NodeDataMission>();
    if (!battle) return {};
    const Rewards paid = node.IsOpen() ? battle->mission().CollectAllBreadcrumbsLeft(false) : Rewards();
    battle->Reset();
    return paid;
}

TowerManagerGeneric::Rewards TowerManagerGeneric::DeliverAndResetBarrier(const Node& node) {
    const auto* barrier = node.As<NodeDataBarrier>();
    if (!barrier) return {};
    const Rewards paid = WaitsForPlayer(&node) ? barrier->mine()->ClaimRewards() : Rewards();
    barrier->Reset();
    return paid;
}
