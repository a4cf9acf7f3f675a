#pragma once

#include <memory>

class Reward;

namespace TowerEvent {

// Pending(towers)
struct NodeDataBase {
    virtual ~NodeDataBase() = default;
};

// Pending(towers)
struct NodeDataReward : NodeDataBase {
    std::shared_ptr<Reward> reward;
};

// Pending(towers)
class Node {
public:
    int Index = 0;
    int Floor = 0;
    std::shared_ptr<NodeDataBase> Model;
};

}  // namespace TowerEvent
