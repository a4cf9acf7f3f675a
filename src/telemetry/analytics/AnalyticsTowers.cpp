/*
 * Reports a player's progress through two kinds of event tower, told apart by a piece of text in
 * the tower's name. The node methods differ just in the step they describe and share
 * TrackTowerNode, which fills and sends the event. One flag per kind of tower decides whether
 * events go out: OnTowerManagerInitialized opens both, and OnTowerExpired closes the one that
 * matches. Until that initialisation has run, node and completion events depend on the flags'
 * starting values.
 */
#include "core/events/GlobalCallbacks.h"
#include "engine/base/Strings.h"
#include "liveops/towers/Node.h"
#include "telemetry/analytics/AnalyticsEvents.h"
#include "telemetry/analytics/AnalyticsManager.h"

// Holds what differs between the node events. Steps with "node_start" give no `endType`, which
// leaves it default-constructed, as a node that has just begun has no outcome yet.
struct AnalyticsManager::TowerStep {
    std::string_view action;
    std::string_view nodeType;
    AnalyticsEvents::Text endType;
};

namespace {

bool IsTowerOfBabylon(std::string_view name) {
    return Strings::Contains(name, "tower_of_babylon");
}

bool IsTowerOfDoom(std::string_view name) {
    return Strings::Contains(name, "tower_of_doom");
}

AnalyticsEvents::TowerEvent AboutTower(std::string_view action, std::string_view towerId, std::string_view towerName) {
    AnalyticsEvents::TowerEvent event;
    event.towerName = towerName;
    event.tower_id = towerId;
    event.actions = action;
    return event;
}

}  // namespace

// The name is tested for Babylon first, so that flag decides if a name holds both texts. A name
// with neither gives false, and its node and completion events are not sent.
bool AnalyticsManager::CanSendEvents(std::string_view _name) const {
    return IsTowerOfBabylon(_name) ? canSendTobEvents : IsTowerOfDoom(_name) && canSendToDEvents;
}

void AnalyticsManager::OnTowerManagerInitialized() {
    canSendTobEvents = canSendToDEvents = true;
    // Expiry is what closes the flags again, so the handler is registered in the same step that
    // opens them.
    GlobalCallbacks::OnTowerIsAboutToExpireWithParameters.RegisterOnce(this, &AnalyticsManager::OnTowerExpired);
}

void AnalyticsManager::TrackTowerNode(const TowerEvent::Node* node, std::string_view towerId,
                                      std::string_view towerName, const TowerStep& step) const {
    if (!node || !CanSendEvents(towerName)) return;
    AnalyticsEvents::TowerEvent event = AboutTower(step.action, towerId, towerName);
    event.node_def = node->Index;
    event.node_floor = node->Floor();
    event.node_type = step.nodeType;
    event.end_type = step.endType;
    // The economy change depends on the node's own data, not on the step: a node without reward
    // data passes null, whichever method was called.
    const auto* prize = node->As<TowerEvent::NodeDataReward>();
    event.Send(CreateEconomyChange(prize ? prize->reward.get() : nullptr));
}

void AnalyticsManager::TrackTowerMissionStart(const TowerEvent::Node* missionNode, std::string_view activeTowerId,
                                              std::string_view _towerName) {
    TrackTowerNode(missionNode, activeTowerId, _towerName, {"node_start", "mission"});
}

void AnalyticsManager::TrackTowerMissionBail(const TowerEvent::Node* missionNode, std::string_view activeTowerId,
                                             std::string_view _towerName) {
    TrackTowerNode(missionNode, activeTowerId, _towerName, {"node_end", "mission", "bail"});
}

void AnalyticsManager::TrackTowerMissionFinished(const TowerEvent::Node* missionNode, std::string_view activeTowerId,
                                                 std::string_view _towerName) {
    TrackTowerNode(missionNode, activeTowerId, _towerName, {"node_end", "mission", "finish"});
}

void AnalyticsManager::TrackTowerBarrierStart(const TowerEvent::Node* barrierNode, std::string_view activeTowerId,
                                              std::string_view _towerName) {
    TrackTowerNode(barrierNode, activeTowerId, _towerName, {"node_start", "barrier"});
}

void AnalyticsManager::TrackTowerBarrierSkipped(const TowerEvent::Node* barrierNode, std::string_view activeTowerId,
                                                std::string_view _towerName) {
    TrackTowerNode(barrierNode, activeTowerId, _towerName, {"node_end", "barrier", "skip"});
}

void AnalyticsManager::TrackTowerBarrierFinished(const TowerEvent::Node* barrierNode, std::string_view activeTowerId,
                                                 std::string_view _towerName) {
    TrackTowerNode(barrierNode, activeTowerId, _towerName, {"node_end", "barrier", "finish"});
}

// A claim has no start event of its own; it is reported as the finished end of a "reward" node.
void AnalyticsManager::TrackTowerRewardClaim(const TowerEvent::Node* rewardNode, std::string_view activeTowerId,
                                             std::string_view _towerName) {
    TrackTowerNode(rewardNode, activeTowerId, _towerName, {"node_end", "reward", "finish"});
}

// Sends without asking CanSendEvents, so the expiry is reported even if the flag is already closed
// or the name matches neither kind. The flag covers the whole kind, not one tower id: after
// "tower_of_doom_1" expires, "tower_of_doom_2" is silent too until the next initialisation, while
// Babylon towers still report.
void AnalyticsManager::OnTowerExpired(const std::string& activeTowerId, const std::string& _towerName) {
    AboutTower("tower_expired", activeTowerId, _towerName).Send();
    if (IsTowerOfBabylon(_towerName)) {
        canSendTobEvents = false;
    } else if (IsTowerOfDoom(_towerName)) {
        canSendToDEvents = false;
    }
}

void AnalyticsManager::OnTowerCompleted(std::string_view activeTowerId, std::string_view _towerName) {
    if (CanSendEvents(_towerName)) AboutTower("tower_end", activeTowerId, _towerName).Send();
}
