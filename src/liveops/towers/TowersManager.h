#pragma once

#include "battle/modes/GameMode.h"
#include "core/singletons/LoomSingleton.h"

namespace TowerEvent {
class Graph;
class Node;
}  // namespace TowerEvent

ENUM(TowerState, NotComputed, Disabled, NotScheduled, PendingFuture, Active);

// Pending(towers)
class TowerManagerGeneric {
public:
    TowerState State() const { return TowerState::NotScheduled; }
    TowerEvent::Node* FindNode(std::string_view missionId, const TowerEvent::Graph* graph) const { return nullptr; }

    std::shared_ptr<TowerEvent::Graph> activeGraph;
};

// Pending(towers)
class TowersManager : public LoomSingleton<TowersManager> {
public:
    TowerManagerGeneric* GetTowerManager(GameMode towerType) { return &tower; }

private:
    TowerManagerGeneric tower;
};
