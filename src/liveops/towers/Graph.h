#pragma once

#include <string_view>

#include "liveops/towers/Node.h"

struct TobSaveObject;
struct ToBConnectionsData;
struct ToBNodesData;

namespace TowerEvent {

// The nodes of one run of a tower, in slots by their index, and the one-way paths between them.
class Graph {
public:
    static std::shared_ptr<Graph> ConstructGraph(int64_t instanceId, std::string_view graphName,
                                                 const ToBNodesData& nodesData,
                                                 const ToBConnectionsData& connectionData,
                                                 const std::string& towerActiveId, const std::string& towerName);

    explicit Graph(int64_t instanceId = 0) : InstanceId(instanceId) { slots.resize(nodeCount); }

    // Of two nodes with one index, the first stays.
    void AddNode(int index, std::shared_ptr<NodeDataBase> data, std::string towerActiveId, std::string towerName);
    // Drops the slots after the last node.
    void OnNodesLoaded() { slots.resize(maxIndex + 1); }
    void AddEdge(int srcIndex, int destIndex);

    // Applies the save. One that has no nodes yet gets them, and the missions begin anew.
    void LoadProgressForGraph(TobSaveObject& saveObj);
    void StoreProgress(TobSaveObject& saveObj) const;

    // Of slots, the empty ones included.
    int Count() const { return slots.count(); }
    Node* GetNode(int index) const { return index >= 0 && index < Count() ? slots[index].get() : nullptr; }
    // In the order of their slots.
    List<Node*> Nodes() const;
    Node* GetFirst() const;
    bool IsGraphFinished() const;
    bool CheckLastFloorFinished() const;

    int64_t InstanceId;

private:
    static constexpr int nodeCount = 128;

    int maxIndex = 0;
    List<std::shared_ptr<Node>> slots;
};

}  // namespace TowerEvent
