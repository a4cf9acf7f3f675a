#include "liveops/towers/Node.h"

#include "core/events/GlobalCallbacks.h"
#include "missions/mines/MiningManager.h"
#include "missions/model/MissionManager.h"

namespace TowerEvent {

Mission& NodeDataMission::mission() const {
    return *MissionManager::instance()->missions.At(missionId);
}

void NodeDataMission::Reset() const {
    mission().ResetTowerAndRaidMission();
    // Or the stages passed in this run would be paid again at the end of the next.
    mission().ResetMissionProgress();
    mission().UnclaimBreadcrumbs();
}

const std::shared_ptr<MiningMission>& NodeDataBarrier::mine() const {
    return MiningManager::instance()->miningMissions.At(missionId);
}

void NodeDataBarrier::Reset() const {
    mine()->ReleaseHeroes();
    mine()->Refresh();
}

void Node::UnlockAdjacentNodes() {
    for (Node* successor : link) successor->UnlockNode();
}

void Node::FinishNode(bool sendNotify) {
    if (std::exchange(Finished, true)) return;
    if (sendNotify) GlobalCallbacks::OnTowerNodeFinished.NotifyAction(this);
}

}  // namespace TowerEvent
