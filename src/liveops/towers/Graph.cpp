#include "liveops/towers/Graph.h"

#include "core/tables/LiveOpsTables.h"
#include "liveops/towers/TobSaveObject.h"
#include "rewards/model/Reward.h"

namespace TowerEvent {

namespace {

template <class Data>
std::shared_ptr<NodeDataBase> PlayedNode(const std::string& missionId) {
    const auto data = std::make_shared<Data>();
    data->missionId = missionId;
    return data;
}

std::shared_ptr<NodeDataBase> RewardNode(const ToBNodeEntry& row) {
    if (row.Reward_Type == RewardType{}) return nullptr;
    const auto data = std::make_shared<NodeDataReward>();
    data->reward = std::make_shared<Reward>();
    Reward& reward = *data->reward;
    reward.rewardType = row.Reward_Type;
    for (const std::string& tag : {row.Reward_Tag1, row.Reward_Tag2, row.Reward_Tag3, row.Reward_Tag4}) {
        if (!tag.empty()) reward.tags.push_back(tag);
    }
    reward.value = reward.originalValue = static_cast<float>(row.Value);
    reward.InitTag();
    return data;
}

// Null for a row that makes no node.
std::shared_ptr<NodeDataBase> DataOf(const ToBNodeEntry& row) {
    switch (row.Node_Type) {
        case NodeType::Barrier: return PlayedNode<NodeDataBarrier>(row.Barrier_ID);
        case NodeType::Mission: return PlayedNode<NodeDataMission>(row.Mission_ID);
        case NodeType::Reward: return RewardNode(row);
        default: return nullptr;
    }
}

}  // namespace

std::shared_ptr<Graph> Graph::ConstructGraph(int64_t instanceId, std::string_view graphName,
                                             const ToBNodesData& nodesData, const ToBConnectionsData& connectionData,
                                             const std::string& towerActiveId, const std::string& towerName) {
    const auto graph = std::make_shared<Graph>(instanceId);
    for (const ToBNodeEntry& row : nodesData.list) {
        const std::shared_ptr<NodeDataBase> data = row.ID == graphName ? DataOf(row) : nullptr;
        if (!data) continue;
        data->type = row.Node_Type;
        data->isFirst = row.First_Node == 1;
        graph->AddNode(row.Node_Def, data, towerActiveId, towerName);
    }
    graph->OnNodesLoaded();
    for (const ToBConnectionEntry& row : connectionData.list) {
        if (row.ID == graphName) graph->AddEdge(row.Con_Source, row.Con_Dest);
    }
    return graph;
}

void Graph::AddNode(int index, std::shared_ptr<NodeDataBase> data, std::string towerActiveId, std::string towerName) {
    while (index >= Count()) slots.resize(std::max(nodeCount, 2 * Count()));
    maxIndex = std::max(maxIndex, index);
    std::shared_ptr<Node>& slot = slots[index];
    if (!slot) {
        slot = std::make_shared<Node>(Node{.Index = index,
                                           .Model = data,
                                           .activeTowerId = std::move(towerActiveId),
                                           .towerName = std::move(towerName)});
    }
    if (data->isFirst) slot->UnlockNode();
}

void Graph::AddEdge(int srcIndex, int destIndex) {
    Node* source = GetNode(srcIndex);
    Node* destination = GetNode(destIndex);
    if (source && destination && !source->link.Contains(destination)) source->link.push_back(destination);
}

void Graph::LoadProgressForGraph(TobSaveObject& saveObj) {
    if (!saveObj.graphSave) {
        StoreProgress(saveObj);
        for (const Node* node : Nodes()) {
            if (const auto* battle = node->As<NodeDataMission>()) battle->Reset();
        }
        return;
    }
    for (const std::optional<NodeSave>& entry : *saveObj.graphSave) {
        Node* node = entry && entry->finished ? GetNode(entry->nodeIndex) : nullptr;
        if (!node) continue;
        node->FinishNode(false);
        node->UnlockAdjacentNodes();
    }
}

void Graph::StoreProgress(TobSaveObject& saveObj) const {
    List<std::optional<NodeSave>> entries;
    entries.resize(Count());
    for (const Node* node : Nodes()) entries[node->Index] = NodeSave{node->Index, node->Finished};
    saveObj.graphSave = std::move(entries);
}

List<Node*> Graph::Nodes() const {
    List<Node*> nodes;
    for (const std::shared_ptr<Node>& slot : slots) {
        if (slot) nodes.push_back(slot.get());
    }
    return nodes;
}

Node* Graph::GetFirst() const {
    for (Node* node : Nodes()) {
        if (node->IsFirst()) return node;
    }
    return nullptr;
}

bool Graph::IsGraphFinished() const {
    return std::ranges::all_of(Nodes(), &Node::Finished);
}

bool Graph::CheckLastFloorFinished() const {
    for (int index = Count() - kNodesPerFloor; index < Count(); ++index) {
        const Node* node = GetNode(index);
        if (!node || !node->Finished) return false;
    }
    return true;
}

}  // namespace TowerEvent
