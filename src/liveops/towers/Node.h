#pragma once

#include <memory>
#include <string>

#include "core/enums/NodeType.h"
#include "engine/base/List.h"

class MiningMission;
class Mission;
class Reward;

namespace TowerEvent {

inline constexpr int kNodesPerFloor = 5;

struct NodeDataBase {
    virtual ~NodeDataBase() = default;

    NodeType type = NodeType::None;
    bool isFirst = false;
};

// A node that heroes are sent to.
struct NodeDataMissionBase : NodeDataBase {
    std::string missionId;
};

struct NodeDataMission : NodeDataMissionBase {
    Mission& mission() const;
    // Frees its heroes and forgets its stages, ready for another run of the tower.
    void Reset() const;
};

struct NodeDataBarrier : NodeDataMissionBase {
    const std::shared_ptr<MiningMission>& mine() const;
    void Reset() const;
};

struct NodeDataReward : NodeDataBase {
    std::shared_ptr<Reward> reward;
};

// One room of a tower: a mission, a barrier or a reward. It is locked until a node that points to it is finished.
class Node {
public:
    // Null when its data is of another kind.
    template <std::derived_from<NodeDataBase> Data>
    const Data* As() const {
        return dynamic_cast<const Data*>(Model.get());
    }
    bool IsFirst() const { return Model->isFirst; }
    bool IsOpen() const { return !Locked && !Finished; }
    int Floor() const { return (Index - 1) / kNodesPerFloor + 1; }

    void UnlockNode() { Locked = false; }
    void UnlockAdjacentNodes();
    // Leaves its successors locked.
    void FinishNode(bool sendNotify);

    int Index = 0;
    std::shared_ptr<NodeDataBase> Model;
    bool Locked = true;
    bool Finished = false;
    std::string activeTowerId;
    std::string towerName;
    // Its successors, each once. The graph owns them.
    List<Node*> link;
};

}  // namespace TowerEvent
