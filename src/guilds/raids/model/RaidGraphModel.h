#pragma once

#include <memory>

#include "engine/base/OrderedMap.h"
#include "engine/time/DateTime.h"
#include "guilds/raids/model/RaidContentRecords.h"

class MiningMission;
class Mission;
class Reward;

// A node of a raid's graph.
struct NodeModelBase {
    virtual ~NodeModelBase() = default;

    virtual Raids::NodeType nodeType() const = 0;
    // Puts its mission or supply run back to the start, and sends the heroes there to rest.
    virtual void ResetNode() const {}
    // Pays and resets it as cleared if it is still started here.
    virtual void PayNode() const {}
    // Pays what has been won there and not collected yet.
    virtual void PayUncollected(DateTime raidEnd) const {}

    int index = 0;
    // The nodes that it leads to.
    OrderedSet<int> indexLink;
};

struct MissionNodeModel : NodeModelBase {
    explicit MissionNodeModel(std::string missionId) : missionId(std::move(missionId)) {}

    Raids::NodeType nodeType() const override { return Raids::NodeType::Mission; }
    void ResetNode() const override;
    void PayNode() const override;
    void PayUncollected(DateTime raidEnd) const override;
    // Null when the game has no such mission.
    Mission* missionModel() const;

    std::string missionId;
};

// A supply run.
struct BarrierNodeModel : NodeModelBase {
    explicit BarrierNodeModel(std::string barrierId) : barrierId(std::move(barrierId)) {}

    Raids::NodeType nodeType() const override { return Raids::NodeType::Barrier; }
    void ResetNode() const override;
    void PayNode() const override;
    void PayUncollected(DateTime raidEnd) const override;
    // Null when the game has no such mine.
    MiningMission* barrierModel() const;

    std::string barrierId;
};

struct RewardNodeModel : NodeModelBase {
    explicit RewardNodeModel(const RaidGridNode& record);

    Raids::NodeType nodeType() const override { return Raids::NodeType::Reward; }

    // Null when its type is unknown.
    std::shared_ptr<Reward> reward;
};

struct EmptyNodeModel : NodeModelBase {
    Raids::NodeType nodeType() const override { return Raids::NodeType::None; }
};

// The nodes of a raid by their index, with the directed links between them.
class RaidGraphModel {
public:
    using Nodes = List<std::unique_ptr<NodeModelBase>>;

    explicit RaidGraphModel(const RaidGrid& grid);

    // Null for an empty slot, and outside the graph.
    const NodeModelBase* GetNode(int index) const { return nodes.HasIndex(index) ? nodes[index].get() : nullptr; }
    const NodeModelBase* GetNodeByIndex(int index) const { return GetNode(index); }
    // Null too for a node of another kind.
    template <class Node>
    const Node* GetNodeAs(int index) const {
        return dynamic_cast<const Node*>(GetNode(index));
    }
    // What is played at a node, or null.
    Mission* MissionAt(int index) const;
    MiningMission* SupplyRunAt(int index) const;

    const Nodes& GetNodes() const { return nodes; }
    // Of slots, not of nodes.
    int Count() const { return nodes.count(); }
    // Every node whose type could be read.
    int GetNumberOfPlayableNodes() const { return numberOfPlayableNode; }
    int maxIndex() const { return maxIndex_; }

    void ResetNodes() const;
    void PayNode(int index) const;
    // For a raid to which nobody can return.
    void PayAndResetNodes(DateTime raidEnd) const;

private:
    void Add(const RaidGridNode& record);

    Nodes nodes;
    int numberOfPlayableNode = 0;
    int maxIndex_ = 0;
};
